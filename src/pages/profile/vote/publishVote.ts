import type { Markup } from '@/commons/html/plainText'
import type { WrittenVote } from '@/store/profile/vote/voteActions'
import { type Id, listOf } from '@/store/records'
import { newIn, sentOnce } from '@/store/sentOnce'
import { store } from '@/store/store'

const votesOf = async (classId: Id) =>
  listOf(await store.dispatch('getVoteList', { classId, page: 1, pageSize: 50 }))

/** Another vote may have the same name and end: only one that wasn't there before is this one. */
export const publishVote = (
  classId: Id,
  written: WrittenVote<Markup>,
  isWanted: () => boolean,
): Promise<unknown> =>
  sentOnce({
    about: ['vote', classId],
    content: written,
    ...newIn(
      () => votesOf(classId),
      (one, { name }: WrittenVote<Markup>) => one.name === name,
    ),
    post: async (requestId) => {
      await store.dispatch('createVote', { ...written, classId, requestId })
      return {}
    },
    isWanted,
  })
