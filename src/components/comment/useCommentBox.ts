/*
 * Holds the state of a comment bar, keeps its text as a draft per object and sends it. The box's
 * ids and title follow the props, so one bar can move on to another object while a comment is
 * still under way.
 */
import { reactive, toRef, watch } from 'vue'
import { texts } from '@/i18n'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { CommentBox } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { useSending } from '../form/useSending'
import { useDraft } from './useDraft'
import { mayBeSent } from './writtenText'

/** What a comment bar holds and does, whatever it looks like. */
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
  const draft = useDraft<string>(
    'comment',
    () => [props.businessType, props.businessId],
    () => box.commentText || undefined,
    (kept = '') => (box.commentText = kept),
  )

  watch(
    () => box.commentText,
    (text) => {
      if (text) box.disabled = false
    },
  )

  async function judgeComment(): Promise<void> {
    if (isSending.value || box.disabled || !mayBeSent(box.commentText)) return
    // Taken before the wait, so it stays the draft of the object this text was written for.
    const kept = draft()
    // A copy goes to the action, and what the action leaves in it is read afterwards; the live box
    // may have changed by then.
    const posted = { ...box, isWanted: staying() }
    const sent = box.commentText
    await send(
      () => store.dispatch('judgeComment', posted),
      texts.componentsStrings.commitCommentFailed,
    )
    const { commentText, disabled, isCommit, businessId } = posted
    // An emptied text is the sign that the comment went out; otherwise the draft is kept.
    if (!commentText) kept.confirm(sent)
    // The box may belong to another object by now.
    if (businessId !== props.businessId) return
    Object.assign(box, { commentText, disabled })
    // Meanwhile the keyboard may have been put away.
    if (!isCommit) box.isCommit = false
  }

  return {
    box,
    isSending,
    judgeComment,
    onFocus: () => void (box.isCommit = true),
    onBlur: () => void (box.isCommit = false),
  }
}
