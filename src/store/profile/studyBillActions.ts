import { studyBillAPI } from '@/api/profile/studyBill'
import { type Fields, http } from '@/commons/network/http'
import type { Listed } from '../records'
import type { Context } from '../types'

/** A point of a chart. */
export interface Measured {
  name: string
  value: number
}

export interface StudyBill {
  /** The year that it covers. */
  year?: number
  personInfo?: { memberName?: string; firstLoginDate?: string; companyName?: string } | null
  totaLearningTime?: {
    /** In hours. */
    studyTotalTime?: number
    /** Per cent of the colleagues who studied less. */
    beatRate?: number
  } | null
  /** Hours by subject. */
  learningRadar?: Listed<Measured>
  learningTrajectory?: {
    courseTotal?: number
    courseDoneTotal?: number
    /** These are hours. */
    avgStudyTime?: number
    longestStudyTime?: number
    continueStudyDay?: number
    /** Hours, January to December. */
    monthStudyTime?: Listed<number>
  } | null
  /** The strongest first. */
  interestPreference?: Listed<string>
  /** Hours by time of day. */
  learningPeriod?: Listed<Measured>
  learningTags?: Listed<{ label: string; value: string }>
}

interface RuleConfig {
  key: string
  value?: string | null
}

export const getStudyBill = (_: Context, query: Fields): Promise<StudyBill> =>
  http.get(studyBillAPI().studyBill, query)

export const getLogo = (_: Context, query: Fields): Promise<RuleConfig> =>
  http.get(studyBillAPI().logo, query)

export const getBillSkin = (_: Context, query: Fields): Promise<RuleConfig> =>
  http.get(studyBillAPI().billSkin, query)
