import { lecturerAPI } from '@/api/profile/lecturer'
import { type Markup, asMarkup } from '@/commons/html/plainText'
import { type Fields, http } from '@/commons/network/http'
import type { Id, Page } from '../records'
import type { Context } from '../types'

export interface Lecturer {
  id: Id
  headPortraitPath?: string | null
  member?: { fullName?: string } | null
  lectureLevel?: { name?: string } | null
  /** The description without its formats. */
  content?: string | null
  contentRich?: string | null
  /** Class hours taught, in hundredths. */
  totalCourseTime?: number | null
  /** In hundredths. */
  averSatisfaction?: number | null
}

interface Named {
  name?: string
}

/** A lesson that the lecturer gives in a class. */
export interface LectureActivityRow {
  id: Id
  /** The fee in hundredths of a yuan. */
  cost?: number | null
  classActivity?: {
    businessName?: string
    /** In hundredths. */
    satisfaction?: number | null
    startTime?: number | null
  } | null
  classInfo?: {
    id?: Id
    className?: string
    /** 1 draft, 2 planned, 3 enrolling, 4 to begin, 5 running, 6 to be closed, 7 closed, 8 revoked. */
    status?: number
    organization?: Named | null
    implementOrganization?: Named | null
  } | null
  classRoomInfo?: { classroomAddress?: string | null } | null
}

export async function getProfileLecturerInfo(_: Context): Promise<Lecturer> {
  const info = await http.get<Lecturer>(lecturerAPI().lecturer.getInfo)
  // A description that was written elsewhere may have no formats.
  return { ...info, contentRich: info.contentRich || asMarkup(info.content ?? '') }
}

export const getLecturerInfo = getProfileLecturerInfo

export const getProfileLecturerActivity = (
  _: Context,
  query: Fields,
): Promise<Page<LectureActivityRow>> => http.get(lecturerAPI().lecturer.activity, query)

export const getProfileLecturerHistory = (
  _: Context,
  query: Fields,
): Promise<Page<LectureActivityRow>> => http.get(lecturerAPI().lecturer.history, query)

export const setProfileLecturerInfo = (
  _: Context,
  form: { id: Id; content: string; contentRich: Markup },
): Promise<unknown> => http.post(lecturerAPI().lecturer.edit, form)
