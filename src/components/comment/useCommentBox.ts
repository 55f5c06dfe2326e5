import { reactive, ref, toRef, watch } from 'vue'
import { store } from '@/store/store'
import type { CommentBox } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { mayBeSent } from './writtenText'

/** What a comment bar holds and does, whatever it looks like. The store writes the outcome into `box`. */
export function useCommentBox(props: {
  businessId: Id
  businessType: Id
  title?: string | null | undefined
}) {
  const box: CommentBox = reactive({
    commentText: '',
    isCommit: false,
    disabled: false,
    businessId: toRef(() => props.businessId),
    businessType: toRef(() => props.businessType),
    title: toRef(() => props.title ?? ''),
  })
  const isSending = ref(false)

  watch(
    () => box.commentText,
    (text) => {
      if (text) box.disabled = false
    },
  )

  async function judgeComment(): Promise<void> {
    if (isSending.value || box.disabled || !mayBeSent(box.commentText)) return
    isSending.value = true
    try {
      await store.dispatch('judgeComment', box)
    } finally {
      isSending.value = false
    }
  }

  return {
    box,
    isSending,
    judgeComment,
    onFocus: () => void (box.isCommit = true),
    onBlur: () => void (box.isCommit = false),
  }
}
