/*
 * Holds the state of a reply while a member writes it, and sends it. The text and the addressee
 * belong together: a draft under the comment's id saves and restores both as one. Sending checks
 * the text, puts the payload together from the comment, the discussed object and the store, and
 * dispatches it; the text goes away only once that succeeded.
 */
import { computed, ref } from 'vue'
import { asMarkup } from '@/commons/html/plainText'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { CommentRecord } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { useSending } from '../form/useSending'
import type { Discussed } from './replyRoute'
import { useDraft } from './useDraft'
import { mayBeSent } from './writtenText'

interface Addressee {
  memberId: Id
  memberName: string
}

/** A reply being written: to the comment's author, until another member is chosen. */
export function useReply(
  comment: () => CommentRecord | undefined,
  discussed: Discussed & { commentId: Id },
) {
  const commentText = ref('')
  const isFocus = ref(false)
  const { isSending, send } = useSending()
  const addressee = ref<Addressee>()
  // An addressee without words makes no draft: an empty text gives undefined here.
  const written = () =>
    commentText.value ? { text: commentText.value, addressee: addressee.value } : undefined
  const draft = useDraft(
    'reply',
    () => [discussed.commentId],
    written,
    (kept) => {
      // Without a kept draft both fields are emptied, so nothing of another comment's reply stays
      // in them.
      addressee.value = kept?.addressee
      commentText.value = kept?.text ?? ''
    },
  )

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
    // With nobody chosen, the comment itself supplies the id and name of its author.
    const { memberId, memberName } = addressee.value ?? open
    const reply = {
      content: asMarkup(commentText.value),
      commentText: commentText.value,
      commentId: open.id,
      toMemberId: memberId,
      objectId: discussed.businessId,
      objectType: discussed.businessType,
      title: discussed.title,
      ...(discussed.ext !== undefined && { ext: discussed.ext }),
      toMemberName: memberName,
      commentIndex: store.state.comment.commentIndex,
      currentUser: rootVm.global.currentUser,
      isWanted: staying(),
    }
    // Both are taken before the request, so that what is confirmed is the text that was sent, even
    // if the fields change meanwhile. `written()` has a value here, since a blank text was turned
    // away above.
    const [sent, kept] = [written()!, draft()]
    let isSent = false
    await send(async () => {
      isSent = await store.dispatch('judgeReply', reply)
    }, texts.componentsStrings.commitCommentFailed)
    // After a failure the text and the focus stay, and the member can send again.
    if (isSent) {
      kept.confirm(sent)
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
