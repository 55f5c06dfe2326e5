import { computed, ref } from 'vue'
import { rootVm } from '@/commons/setVm'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import type { CommentRecord } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { useSending } from '../form/useSending'
import type { Discussed } from './replyRoute'
import { mayBeSent } from './writtenText'

/** A reply being written: to the comment's author, until another member is chosen. */
export function useReply(comment: () => CommentRecord | undefined, discussed: Discussed) {
  const commentText = ref('')
  const isFocus = ref(false)
  const { isSending, send } = useSending()
  const addressee = ref<{ memberId: Id; memberName: string }>()

  const placeText = computed(() => {
    const { componentsReply, componentsSaySomeThing } = texts.componentsStrings
    return addressee.value
      ? `${componentsReply} ${addressee.value.memberName}`
      : componentsSaySomeThing
  })

  /** Resolves with whether the reply was sent. */
  async function commitReply(): Promise<boolean> {
    const open = comment()
    if (!open || isSending.value || !mayBeSent(commentText.value)) return false
    const { memberId, memberName } = addressee.value ?? open
    const reply = {
      content: commentText.value,
      commentId: open.id,
      toMemberId: memberId,
      objectId: discussed.businessId,
      objectType: discussed.businessType,
      title: discussed.title,
      toMemberName: memberName,
      commentIndex: store.state.comment.commentIndex,
      currentUser: rootVm.global.currentUser,
    }
    let isSent = false
    await send(async () => {
      isSent = await store.dispatch('judgeReply', reply)
    }, texts.componentsStrings.commitCommentFailed)
    if (isSent) {
      commentText.value = ''
      isFocus.value = false
    }
    return isSent
  }

  /** Who leaves without a word no longer addresses that member. */
  function onBlur(): void {
    isFocus.value = false
    if (!commentText.value) addressee.value = undefined
  }

  return { commentText, isFocus, isSending, addressee, placeText, commitReply, onBlur }
}
