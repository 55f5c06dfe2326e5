import { STATE } from '@/components/button/state'
import { showsResult } from '@/components/match/rules'
import { texts } from '@/i18n'
import type { CompetitionProcess, ProcessWorks } from '@/store/match/types'
import type { Id } from '@/store/records'

/** A page of works, by their names and by what a drawer filters them by. */
export interface SearchedWorks {
  page: number
  pageSize: number
  name: string
  status: Id
}

const { running: GREEN, refused: RED, waiting: ORANGE, over: GREY } = STATE

/** How an entry stands in a stage, in a word and its colour. */
export function getStatusText(
  works: ProcessWorks | null | undefined,
  stage: CompetitionProcess | null | undefined,
  isOver: unknown,
  hasPrize: boolean,
): { val: string; clr: number } {
  const { reviewMap, prizeMap, resultMap } = texts.matchStrings
  const review = works?.review ?? 1
  if (review === 2) return { val: reviewMap[2], clr: RED }
  if (review !== 1) return { val: reviewMap[review], clr: review ? GREY : ORANGE }
  if (!showsResult(stage, isOver)) return { val: prizeMap[0], clr: GREEN }
  if (stage?.isLast) {
    return hasPrize ? { val: prizeMap[1], clr: GREEN } : { val: prizeMap[2], clr: GREY }
  }
  const result = works?.result ?? 0
  return { val: resultMap[result], clr: result === 2 ? GREY : GREEN }
}

/** What happens in a stage now, in a word and its colour. */
export function saichengStatue(
  stage: CompetitionProcess,
  now = Date.now(),
): { val: string; clr: number } {
  const { notStart, woeksCollect, worksReview, underway, end } = texts.matchStrings
  const { isFinish, status, startTime, worksCommitBegin, worksCommitEnd, resultPublish } = stage
  if (isFinish || status === 3) return { val: end, clr: GREY }
  if (status === 1 || (startTime && startTime > now)) return { val: notStart, clr: ORANGE }
  const word = () => {
    if (!worksCommitBegin || !worksCommitEnd || now < worksCommitBegin) return underway
    if (now <= worksCommitEnd) return woeksCollect
    return !resultPublish || now < resultPublish ? worksReview : underway
  }
  return { val: word(), clr: GREEN }
}
