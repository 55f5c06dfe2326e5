/*
 * Ties one attempt of an exam to the store's actions: it sends answers, reads them back and asks
 * whether the record was handed in. The counts and the forced flag are read anew at each submit,
 * so they fit the moment of sending.
 */
import type { BackEnd } from '@/store/activity/answers/attempt'
import type { Attempt } from '@/store/activity/answers/book'
import type { AnswerCounts } from '@/store/activity/examPaperCounts'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import type { ServerTimes } from './clock'

interface Paper extends Attempt {
  counts: () => AnswerCounts
  /** The hand-in is nobody's own wish. */
  isForced: () => boolean
  /** An administrator moved the end. */
  onMoved: (times: ServerTimes) => void
}

export const examBackEnd = ({ examId, recordId, ...paper }: Paper): BackEnd => ({
  async submit({ kind, answers, at }) {
    const isHandIn = kind === 'handIn'
    const reply = await store.dispatch('submit_answers', {
      examId,
      examRecordId: recordId,
      submitType: isHandIn ? 'Hand' : 'Auto',
      submitDetailType: !isHandIn || paper.isForced() ? 1 : undefined,
      lastCacheTime: kind === 'first' ? undefined : Math.round(at),
      noAnswerCount: paper.counts().unAnswerNum,
      answeredCount: paper.counts().answerNum,
      answers,
    })
    const { status, currentTime, endTime } = reply
    // The clock hears of the moved end before the caller gets the reply; without both times there
    // is nothing to align to.
    if (status === 3 && currentTime && endTime) paper.onMoved({ currentTime, endTime })
    return reply
  },
  answers: () => store.dispatch('getAnswerRecord', examId),
  isHandedIn: () => isHandedIn({ examId, recordId }),
})

export async function isHandedIn({ examId, recordId }: Attempt): Promise<boolean> {
  const { examRecord } = await store.dispatch('getExamBasicAction', examId)
  // A submit time counts only on this very record, as the exam may meanwhile name another attempt.
  return sameId(examRecord?.id ?? undefined, recordId) && Boolean(examRecord?.submitTime)
}
