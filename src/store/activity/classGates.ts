/*
 * Store actions that decide whether a member gets into what a class offers. A questionnaire passes
 * its time check first, then its notes are fetched and, if there are any, confirmed before
 * `before_research` is dispatched. A section is judged from its own data and the class status kept
 * in session storage, and the caller gets true or false.
 */
import classAPI from '@/api/class'
import { dateMinute, instantOf } from '@/commons/format/time'
import { http } from '@/commons/network/http'
import { messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { parsedJson } from '@/platform/json'
import { texts } from '@/i18n'
import { latest } from '../latest'
import type { Id } from '../records'
import { staying } from '../staying'
import { timeFor } from '../timeFor'
import type { ClassActivityItem, ClassSection } from '../train/types'
import type { Context } from '../types'

interface Enrolment {
  memberId: Id
  registerReason: string
  classId: Id
}

/** Enrols whoever has scanned the code of a class. */
export async function class_student(
  _: unknown,
  { memberId, registerReason, classId }: Enrolment,
): Promise<void> {
  const { qrcode, sigupSuccess } = texts.trainStrings.reslist
  const form = { memberId, registerReason: registerReason || qrcode, classId }
  // Not awaited: the action resolves before the server has answered, and the outcome shows only as
  // a toast.
  void http.post(classAPI.classStudent, form).then(() => toast(sigupSuccess), toastFailure)
}

export const before_classes = ({ dispatch }: Context, enrolment: Enrolment): Promise<void> =>
  dispatch('class_student', enrolment)

interface ClassResearch {
  data: Pick<
    ClassActivityItem,
    'businessId' | 'startTime' | 'endTime' | 'classStudentActivityProgress'
  >
  classId: Id
}

/** The way into a questionnaire of a class: only in its time, and past its notes. */
export async function beforeTranResearch(
  { dispatch }: Context,
  request: ClassResearch,
): Promise<void> {
  const { startTime, endTime } = request.data
  const { restime, resover } = texts.trainStrings.reslist
  const [start, end] = [instantOf(startTime), instantOf(endTime)]
  // Without both ends there is no time check, and the questionnaire goes straight on to its notes.
  if (start && end) {
    // Taken before the wait, so that it can tell afterwards whether to drop the result silently.
    const isHere = staying()
    const now = await timeFor(start, end)
    if (!isHere()) return undefined
    // Both ends belong to the open time: at exactly `start` or `end` the questionnaire still
    // opens.
    if (now > end) return toast(resover)
    if (now < start) {
      return toast(restime.replace('{0}', `${dateMinute(start)}~${dateMinute(end)}`))
    }
  }
  return dispatch('beforeTranResearchDetail', request)
}

export async function beforeTranResearchDetail(
  { dispatch }: Context,
  { data, classId }: ClassResearch,
): Promise<void> {
  const id = data.businessId
  const isLatest = latest('class questionnaire')
  const isHere = staying()
  const url = classAPI.before_research + encodeURIComponent(id)
  // The names shift here: the questionnaire's `businessId` travels as `id`, and `businessId`
  // carries the class, or '0' where there is none.
  const enter = () => dispatch('before_research', { id, businessId: classId || '0' })
  let notes: string | null | undefined
  try {
    notes = (await http.get<{ questionaryDetail?: string | null }>(url)).questionaryDetail
  } catch (failure) {
    if (isLatest() && isHere()) await sayFailure(failure)
    return
  }
  if (!isLatest() || !isHere()) return
  if (!notes) return enter()
  const { common, reslist, cancelText } = texts.trainStrings
  // This changes only the label of the button; confirming dispatches the same action either way.
  const isDone = data.classStudentActivityProgress?.finishStatus === 1
  const answer = await messageBox({
    title: common.msgTitle,
    message: notes,
    html: true,
    confirm: isDone ? reslist.view : reslist.goanswer,
    cancel: cancelText,
  })
  if (answer === 'confirm') await enter()
}

const CLOSED = 7

/** A section of a class that is closed opens only for whoever has finished it. */
export async function beforeTranGoToSubAct(
  _: unknown,
  { key, handle }: { key: ClassSection; handle?: () => unknown },
): Promise<boolean> {
  // This kind is turned away before the class status is looked at, even if it is finished.
  if (key.importType === 1) {
    await toast(texts.trainStrings.assignmentAct)
    return false
  }
  const open = parsedJson(sessionStorage.getItem('CLASSINFO_DATA') ?? '') as {
    status?: number
  } | null
  const isFinished = key.classStudentActivityProgress?.finishStatus === 1
  // With no stored class `open` is null, which doesn't count as closed, so the section opens.
  if (open?.status === CLOSED && !isFinished) {
    // The box only informs: false is returned without waiting for its answer.
    void messageBox({
      message: texts.trainStrings.reslist.classover,
      cancel: texts.trainStrings.cancelText,
      confirm: texts.activityStrings.exam.yesBtn,
    })
    return false
  }
  handle?.()
  return true
}
