import { computed, onBeforeUnmount, ref } from 'vue'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { store } from '@/store/store'
import { type Id, sameId } from '@/store/records'
import { onOutdated } from '../view/onReturn'
import { readComments } from './readComments'
import type { Discussed } from './replyRoute'

/**
 * The comment that an address names, found by its id. After a start on this very page the store knows
 * no comments yet: those of the object are read until the one is among them.
 */
export function useOpenComment({
  commentId,
  businessId,
  businessType,
  ext,
}: Discussed & { commentId: Id }) {
  const about = { businessId, ...(ext !== undefined && { businessType, ext }) }
  const comment = computed(() =>
    store.state.comment.commentList.find(({ id }) => sameId(id, commentId)),
  )
  const status = ref<LoadStatus | ''>('')
  let isGone = false
  onBeforeUnmount(() => (isGone = true))

  async function readUntilFound(): Promise<LoadStatus | ''> {
    for (let known = 0, reload = true; ; reload = false) {
      await readComments({ ...about, reload })
      if (comment.value || isGone) return ''
      const { loadFailed, commentList } = store.state.comment
      if (loadFailed) return 'loadError'
      if (commentList.length === known) return 'noResources'
      known = commentList.length
    }
  }

  async function find(): Promise<void> {
    if (!comment.value) {
      status.value = 'loadingDetail'
      status.value = await readUntilFound()
    }
    if (comment.value) await store.dispatch('getCommentInfo', commentId)
  }

  onOutdated(() => comment.value && store.dispatch('renewComments', commentId).catch(() => {}))

  return { comment, status, find }
}
