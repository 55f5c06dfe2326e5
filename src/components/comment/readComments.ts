import type { Filed } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

/** Has the store read a page of comments. It tells of a failure itself, but not where its own code got lost. */
export const readComments = (wanted: Filed & { businessId: Id; reload?: boolean }): Promise<void> =>
  store.dispatch('getCommentList', wanted).catch(() => store.commit('COMMENT_LOAD_FAILED', true))
