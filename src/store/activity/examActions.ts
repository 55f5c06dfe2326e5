/*
 * Sends the member's dealings with one exam to the back end: signing up, withdrawing, trying the
 * entry codes, taking a paper off the marking list and asking about a repeat. Signing up and
 * withdrawing each give `settled` a request along with a check on the member's record, and go on
 * to the toast and the handler only if that succeeds. They and the code check tell the member of a
 * failure themselves, whereas the last two calls leave it to their caller.
 */
import api from '@/api/activity'
import { addressOf } from '../addressOf'
import { toast } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { askAmongMany } from '../askAmongMany'
import { masked } from '../masked'
import { CROWDED, patiently } from '../patience'
import type { Id } from '../records'
import { settled } from '../settled'
import { staying } from '../staying'
import type { Context } from '../types'
import type { ExamState } from './exam'
import { examHelp } from './examHelp'
import { noteWithdrawal } from './ownExam'

type ExamContext = Context<ExamState>

interface SigningUp {
  id: Id
  /** Called when it went well. */
  handler?: (() => void) | undefined
}

const REJECTED = 3

/**
 * Reads the exam's record afresh. A sign-up without an id or with status 4 counts as none, and a
 * refused one (3) doesn't count either, so statuses 1 and 2 both give true.
 */
async function isSignedUp({ dispatch }: ExamContext, examId: Id): Promise<boolean> {
  const exam = await dispatch('getExamBasicAction', examId)
  return !examHelp.needSignUp(exam) && exam.signUp?.status !== REJECTED
}

/** Signs the member up for the exam `id`. */
export async function exam_sigUp(context: ExamContext, { id, handler }: SigningUp): Promise<void> {
  const organizationId = rootVm.global.currentUser?.organization?.id
  try {
    const send = () => context.dispatch('submitSiginDataAction', { examId: id, organizationId })
    await masked(context, () => settled(send, () => isSignedUp(context, id)))
  } catch (failure) {
    // Returning here skips the toast and the handler. The promise still resolves, so a caller
    // learns of success through `handler` alone.
    return sayFailure(failure)
  }
  const { basicSigupSeccess, basicSigupSeccessNeedAudit } = texts.activityStrings.exam
  void toast(context.state.isApplicantNeedAudit ? basicSigupSeccessNeedAudit : basicSigupSeccess)
  handler?.()
}

/** Withdraws the sign-up `id` for an exam. */
export async function cancel_exam_sigUp(
  context: ExamContext,
  { id, examId, handler }: SigningUp & { examId: Id },
): Promise<void> {
  try {
    const send = () => http.put(addressOf(api.cancelSign, id))
    // The sign-up check turned round: a sign-up that was refused meanwhile also counts as
    // withdrawn.
    const isWithdrawn = async () => !(await isSignedUp(context, examId))
    await masked(context, () => settled(send, isWithdrawn))
    // Must stay behind the awaited call: a withdrawal that failed jumps to the catch and is never
    // noted.
    noteWithdrawal(examId)
  } catch (failure) {
    return sayFailure(failure)
  }
  void toast(texts.activityStrings.exam.storeExamCancelSigupSucc)
  handler?.()
}

export interface ExamCodes {
  examId: Id
  accessSecret: string
  personalCode: string
  /** 0: the personal code isn't asked for. */
  needCheckPersonalCode: 0 | 1
}

/** True when the codes open the paper; otherwise the member has read why not. */
export async function check_exam_code(context: ExamContext, codes: ExamCodes): Promise<boolean> {
  const isHere = staying()
  const isTyped = context.state.examPwdPopupVisible
  // The answer matters only while the member stays and the code popup is as it was at the start.
  // Closing the popup during a typed check ends the wish, as does opening it during a check made
  // without it.
  const isWanted = () => isHere() && context.state.examPwdPopupVisible === isTyped
  try {
    const ask = () => askAmongMany<{ type: number }>(api.checkCode, { ...codes })
    const { type } = await masked(context, () => patiently(ask, isWanted, CROWDED))
    if (type === 1) return true
    const refusals: Record<number, string> = texts.activityStrings.exam.storeExamChckCodeError
    // A type without a text of its own falls back to the general error text, then to an empty one.
    await toast(refusals[type] ?? texts.errorCodeStrings['2'] ?? '')
  } catch (failure) {
    await sayFailure(failure)
  }
  return false
}

/** Takes a paper off the list of those that wait for the member's marks. */
export const removeMarkAction = (_: ExamContext, targetId: Id): Promise<unknown> =>
  http.post(`${api.remove_mark}?targetId=${encodeURIComponent(targetId)}`)

export const checkRepeatExam = (_: ExamContext, examId: Id): Promise<{ canRepeat?: boolean }> =>
  http.post(api.checkRepeatExam, { examId })
