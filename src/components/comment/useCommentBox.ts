import { reactive, toRef, watch } from 'vue'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import type { CommentBox } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { useSending } from '../form/useSending'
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
  const { isSending, send } = useSending()

  watch(
    () => box.commentText,
    (text) => {
      if (text) box.disabled = false
    },
  )

  async function judgeComment(): Promise<void> {
    if (isSending.value || box.disabled || !mayBeSent(box.commentText)) return
    await send(
      () => store.dispatch('judgeComment', box),
      texts.componentsStrings.commitCommentFailed,
    )
  }

  return {
    box,
    isSending,
    judgeComment,
    onFocus: () => void (box.isCommit = true),
    onBlur: () => void (box.isCommit = false),
  }
}
