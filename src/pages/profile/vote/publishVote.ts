import { dateMinute } from '@/commons/format/time'
import { type HttpFailure, SessionOver } from '@/commons/network/http'
import { isUnanswered } from '@/store/answered'
import type { WrittenVote } from '@/store/profile/vote/voteActions'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'

async function isPublished(classId: Id, { name, endTime }: WrittenVote): Promise<boolean> {
  const page = await store.dispatch('getVoteList', { classId, page: 1, pageSize: 50 })
  return listOf(page).some(
    (one) => one.name === name && dateMinute(one.endTime) === dateMinute(endTime),
  )
}

/** An earlier attempt, or this one, may have arrived although its answer got lost. */
export async function publishVote(classId: Id, written: WrittenVote): Promise<void> {
  if (await isPublished(classId, written)) return
  try {
    await store.dispatch('createVote', { ...written, classId })
  } catch (failure) {
    const isLost = !(failure instanceof SessionOver) && isUnanswered(failure as HttpFailure)
    if (!isLost || !(await isPublished(classId, written).catch(() => false))) throw failure
  }
}
