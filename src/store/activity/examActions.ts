import api from '@/api/activity'
import { toast } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { masked } from '../masked'
import type { Id } from '../records'
import type { Context } from '../types'
import type { ExamState } from './exam'

type ExamContext = Context<ExamState>

interface SigningUp {
  id: Id
  /** Called when it went well. */
  handler?: (() => void) | undefined
}

/** Signs the member up for the exam `id`. */
export async function exam_sigUp(context: ExamContext, { id, handler }: SigningUp): Promise<void> {
  const organizationId = rootVm.global.currentUser?.organization?.id
  try {
    await masked(context, () => http.post(api.exam_signUp, { examId: id, organizationId }))
  } catch (failure) {
    return sayFailure(failure)
  }
  const { basicSigupSeccess, basicSigupSeccessNeedAudit } = texts.activityStrings.exam
  void toast(context.state.isApplicantNeedAudit ? basicSigupSeccessNeedAudit : basicSigupSeccess)
  handler?.()
}

/** Withdraws the sign-up `id`. */
export async function cancel_exam_sigUp(
  context: ExamContext,
  { id, handler }: SigningUp,
): Promise<void> {
  try {
    await masked(context, () => http.put(`${api.cancelSign}/${id}`))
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
  try {
    const { type } = await masked(context, () =>
      http.post<{ type: number }>(api.checkCode, { ...codes }),
    )
    if (type === 1) return true
    const refusals: Record<number, string> = texts.activityStrings.exam.storeExamChckCodeError
    await toast(refusals[type] ?? '')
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
