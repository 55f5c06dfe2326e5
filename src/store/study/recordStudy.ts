import { toastFailure } from '@/commons/screen/feedback'
import { type HttpFailure, LateAnswer } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import type { Id } from '../records'
import type { Context } from '../types'
import { sameCourse, sameSubject } from './opening'
import { mergeCounted } from './chapters'
import type { StudyState } from './store'
import type { SectionProgress } from './types'

/** A stretch of study of one section, by the member who began it. */
export interface StudyReport {
  memberId: string
  courseId: Id
  sectionId: Id
  resourceId: Id
  logId?: Id | undefined
  /** A video or a sound file; anything else counts as a document. */
  isRecording: boolean
  /** Seconds since the last report. */
  studyTime: number
  /** Seconds of a recording, pages of a document. */
  lessonLocation: number | string
  resourceTotalTime: number
  /** When the stretch began, in ms. */
  createTime: number
  /** Goes to the device's records at once: nobody may be there to wait for an answer. */
  isKept?: boolean
}

const isSignedIn = (context: Context, memberId: string) =>
  context.rootState.login.isLogin && rootVm.global.currentUser?.id === memberId

/** Without an answer, without a session or with a busy back end the time may not have been counted. */
const isLost = ({ status }: HttpFailure) =>
  !status || [401, 408, 429].includes(status) || status >= 500

/**
 * Hands a stretch of study to the back end. What can't be handed over waits on the device until its
 * member is online. Resolves with the section's progress where the back end told it.
 */
export async function recordStudy(
  context: Context<StudyState>,
  report: StudyReport,
): Promise<Partial<SectionProgress> | undefined> {
  if (report.isKept || !isSignedIn(context, report.memberId)) return keep(context, report)
  const { dispatch } = context
  const { courseId, sectionId, logId, studyTime, lessonLocation, resourceTotalTime } = report
  const form = { courseId, sectionId, logId, studyTime, lessonLocation, resourceTotalTime }
  try {
    const answer = await dispatch(
      report.isRecording ? 'commitVideoProgress' : 'commitDocProgress',
      form,
    )
    void sendKept(context, report)
    return answer
  } catch (failure) {
    if (failure instanceof LateAnswer) return undefined
    // A page that closes cuts off its posts, which arrive all the same. It has no next turn.
    await new Promise((resolve) => setTimeout(resolve))
    if (isLost(failure as HttpFailure)) return keep(context, report)
    void toastFailure(failure)
    return undefined
  }
}

/** Brings all code that a report needs. A closing page waits for nothing, not even for code it has. */
export const readyToRecord = ({ dispatch }: Context): Promise<void> => dispatch('readyToPost')

async function keep(context: Context, report: StudyReport): Promise<undefined> {
  const { memberId, courseId, sectionId, resourceId, lessonLocation } = report
  await OffCSDao.addStudyTime(recordOf(report), memberId)
  // Opened again, the section goes on where the member was.
  if (rootVm.global.currentUser?.id !== memberId) return
  if (sameCourse(courseId)()) await mergeCounted(context, courseId, { resourceId, lessonLocation })
  else
    await context.dispatch('countSubjectItem', { courseId, sectionId, counted: { lessonLocation } })
}

const recordOf = ({ sectionId, courseId, resourceId, ...rest }: StudyReport) => ({
  id: String(sectionId),
  courseId: String(courseId),
  resourceId: String(resourceId),
  lessonLocation: rest.lessonLocation,
  resourceTotalTime: rest.resourceTotalTime,
  studyTime: rest.studyTime,
  createTime: rest.createTime,
})

/** The line is there again: what waits goes too, but must not take the member back to an earlier place. */
async function sendKept({ dispatch, rootState }: Context, report: StudyReport): Promise<void> {
  const record = recordOf(report)
  const { rows } = await OffCSDao.selectOffcsInfo(record, report.memberId)
  const isWaiting = Boolean(rows[0]?.studyTime)
  if (isWaiting) await OffCSDao.addStudyTime({ ...record, studyTime: 0 }, report.memberId)
  await dispatch('uploadOfflineInfo')
  // It may have completed the section.
  if (!isWaiting) return
  if (sameCourse(report.courseId)()) await dispatch('updateCourseProgress', true)
  else if (sameSubject(report.courseId)()) {
    const { subjectInfo } = rootState.study
    await dispatch('updateSubjectChapters', { subjectInfo, subjectId: report.courseId })
  }
}
