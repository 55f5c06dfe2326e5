import { HttpFailure } from '@/commons/network/http'
import { type Id, sameId } from '../../records'
import {
  checkOverExamTime,
  getAnswerRecord,
  getExamBasicAction,
  submit_answers,
} from '../examPaperActions'
import type { BackEnd } from './attempt'

const OVER = 5

/** The back end as one attempt at an exam sees it. */
export const examBackEnd = (examId: () => Id, recordId: Id): BackEnd => ({
  submit: ({ kind, isForced, answers, answeredCount, noAnswerCount, at }) =>
    submit_answers(undefined, {
      examId: examId(),
      examRecordId: recordId,
      submitType: kind === 'handIn' ? 'Hand' : 'Auto',
      submitDetailType: kind !== 'handIn' || isForced ? 1 : undefined,
      lastCacheTime: kind === 'first' ? undefined : Math.round(at),
      noAnswerCount,
      answeredCount,
      answers,
    }),

  answers: () => getAnswerRecord(undefined, examId()),

  async standing() {
    const { examRecord } = await getExamBasicAction(undefined, examId())
    const { id, status, submitTime, isReset } = examRecord ?? {}
    if (!sameId(id ?? undefined, recordId) || isReset === 1) return 'over'
    return submitTime || (status ?? 0) >= OVER ? 'handedIn' : 'open'
  },

  async times() {
    const told = await checkOverExamTime(undefined, examId()).catch(() => undefined)
    if (told?.currentTime && told.endTime)
      return { currentTime: told.currentTime, endTime: told.endTime }
    const { examRecord } = await getExamBasicAction(undefined, examId())
    if (!examRecord?.currentTime) throw new HttpFailure(0)
    return { currentTime: examRecord.currentTime }
  },
})
