/*
 * Turns figures that arrive as text into numbers, so that exam records can be compared by number.
 * Keys are matched by name at any depth.
 */
import { HttpFailure } from '@/commons/network/http'
import type { ExamUserRecord } from './examTypes'

/** Back ends write some figures as texts. */
const FIGURES = new Set(
  (
    'status type score order questionNum totalScore isSubjective duration passScore passStatus sourceType ' +
    'showAnswerRule paperShowRule isShowAnswerImmed isAllowSwitch allowSwitchTimes ' +
    'isPermitViewCode currentTime endTime lastSubmitTime lastCacheTime ' +
    'clientType startTime submitTime applicantStartTime applicantEndTime needApplicant ' +
    'applicantNeedAudit needFillOutInfo examedTimes allowExamTimes isRepeat isReset paperViewRule ' +
    'sendToCenter hasCert isOverByPassExam isSetAccessSecret isSetPersonalCode credit'
  ).split(' '),
)
export const withFigures = <T>(reply: T): T =>
  JSON.parse(JSON.stringify(reply), (key, value: unknown) => {
    // "-12.5" becomes -12.5, while "" and "1e3" stay text. An id stays as it came, since its key
    // isn't listed.
    const isFigure = FIGURES.has(key) && typeof value === 'string' && /^-?[\d.]+$/.test(value)
    return isFigure ? Number(value) : value
  }) as T

/** What the back end knows of the member and an exam. */
export function toExam(reply: unknown): ExamUserRecord {
  // Null, {} and [] all fail here, before an empty record could pass for an exam.
  if (!reply || typeof reply !== 'object' || !Object.keys(reply).length) throw new HttpFailure(0)
  return withFigures(reply)
}
