import { instantOf } from '@/commons/format/time'
import type { IntegralDetail } from '@/store/profile/pointsActions'
import { type Id, listOf } from '@/store/records'
import { patiently } from '@/store/patience'
import { store } from '@/store/store'

/** Tells a change of points from the others: not every back end gives it an id. */
export const changeKey = ({ id, createTime, score, ruleName }: IntegralDetail): Id =>
  id ?? [createTime, score, ruleName].join()

/** The newest changes of the member's points: they tell what was paid although no answer came. */
const rows = async (isWanted?: () => boolean) =>
  listOf(
    await patiently(
      () => store.dispatch('getIntegralExchangeList', { pageNum: 1, pageSize: 10 }),
      isWanted,
    ),
  )

/** `isWanted`: whether the member still waits, on a busy server. */
export const knownChanges = async (isWanted?: () => boolean): Promise<string[]> =>
  (await rows(isWanted)).map((row) => String(changeKey(row)))

/** A change by so many points that wasn't among the known ones, and came no later than `until`. */
export const newChange = async (
  known: string[],
  score: number,
  until = Infinity,
  isWanted?: () => boolean,
): Promise<IntegralDetail | undefined> =>
  (await rows(isWanted)).find(
    (one) =>
      one.score === score &&
      !known.includes(String(changeKey(one))) &&
      (instantOf(one.createTime) ?? 0) <= until,
  )
