/*
 * Reads the state of a study record from its codes and picks the one time worth showing, with its
 * label.
 */
import { dateMinute } from '@/commons/format/time'
import { texts } from '@/i18n'
import type { StudyRecord } from '@/store/profile/recordTypes'

const PUSHED = 1
/**
 * Two codes count as done; a record without a status counts as 0 and is not.
 */
const isDone = (status = 0) => status === 2 || status === 4

export const isRequired = ({ isRequired: required }: StudyRecord) => required === 1
export const isGivenUp = ({ finishStatus }: StudyRecord) => finishStatus === 3
export const isFinished = ({ finishStatus }: StudyRecord) => isDone(finishStatus)

/** The moment that says most of a study record, in words. */
export function studyTime(record: StudyRecord): string {
  const { finishStatus = 0, finishTime, lastAccessTime, registerTime, type } = record
  const { myCourse } = texts.profileStrings
  const words = (label: string, time: typeof finishTime) => `${label}: ${dateMinute(time)}`
  // A finished record without a finish time falls through to its last access, then to its
  // registration.
  if (isDone(finishStatus) && finishTime) return words(myCourse.finishLearningTime, finishTime)
  // Status 0 skips the last access, even if one is known.
  if (finishStatus && lastAccessTime) return words(myCourse.lastLearningTime, lastAccessTime)
  if (!registerTime) return ''
  const label = type === PUSHED ? myCourse.pushLearningTime : myCourse.registeredLearningTime
  return words(label, registerTime)
}
