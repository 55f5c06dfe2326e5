import { showsResult } from '@/components/match/rules'
import { texts } from '@/i18n'
import type { CompetitionProcess, ProcessWorks } from '@/store/match/types'
import type { Id } from '@/store/records'

/** A page of works, by their names and by what a drawer filters them by. */
export interface SearchedWorks {
  page: number
  pageSize: number
  name: string
  /** Nothing before the first choice. */
  status: Id | undefined
}

/** How a works stands in a stage, in a word and its colour. */
export function getStatusText(
  works: ProcessWorks | null | undefined,
  stage: CompetitionProcess | null | undefined,
  isOver: unknown,
  hasPrize: boolean,
): { val: string; clr: string } {
  const { reviewMap, prizeMap, resultMap } = texts.matchStrings
  const review = works?.review ?? 1
  if (review === 2) return { val: reviewMap[2], clr: 'var(--c-danger)' }
  if (review !== 1) return { val: reviewMap[review], clr: 'var(--c-warn)' }
  if (!showsResult(stage, isOver)) return { val: prizeMap[0], clr: 'var(--c-accent)' }
  if (stage?.isLast) {
    return hasPrize
      ? { val: prizeMap[1], clr: 'var(--c-good)' }
      : { val: prizeMap[2], clr: 'var(--c-text-3)' }
  }
  const result = works?.result ?? 0
  return { val: resultMap[result], clr: result === 1 ? 'var(--c-good)' : 'var(--c-text-3)' }
}

/** What happens in a stage now. */
export function saichengStatue(stage: CompetitionProcess, now = Date.now()): string {
  const { notStart, woeksCollect, worksReview, underway, end } = texts.matchStrings
  const { isFinish, status, startTime, worksCommitBegin, worksCommitEnd, resultPublish } = stage
  if (isFinish || status === 3) return end
  if (status === 1 || (startTime && startTime > now)) return notStart
  if (!worksCommitBegin || !worksCommitEnd || now < worksCommitBegin) return underway
  if (now <= worksCommitEnd) return woeksCollect
  return !resultPublish || now < resultPublish ? worksReview : underway
}
