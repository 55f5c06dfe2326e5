/*
 * Runs the form in which a member writes a discussion of a post, or changes one. The text lives in
 * a kept form; when changing, `read` fetches the stored discussion and remembers it, because
 * `post` needs the id of its question. `send` waits for the uploads, checks the length, lets the
 * kept form call `post`, and tells the outcome and goes back only after success.
 */
import { ref } from 'vue'
import { type Markup, asMarkup } from '@/commons/html/plainText'
import { toast } from '@/commons/screen/feedback'
import { stored } from '@/components/editor/markup'
import { useKeptForm } from '@/components/form/useKeptForm'
import { areUploaded } from '@/components/pictures/useUploads'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { type Discussion, audit } from '@/store/ask/records'
import type { Published } from '@/store/ask/publishActions'
import { store } from '@/store/store'
import { checkWords } from './checked'
import { isBlank, isTooLong, sameAsKept, wordsOf } from './editorText'

export const MOST = 5000

/** A new discussion of a post, or one that is changed. */
export function useDiscussionForm({ id, isEdit }: { id: string; isEdit: boolean }) {
  const goBack = useGoBack()
  const pending = ref(0)
  let discussion: Discussion | undefined

  // Sets `discussion` on the side. The kept text wins only where it has the same words and as many
  // pictures as the fetched one.
  async function read(kept: { content?: Markup }): Promise<{ content: Markup }> {
    discussion = await store.dispatch('getReplyDatas', { id })
    // Replies are plain text.
    const content = stored(discussion.content) || asMarkup(discussion.contentText ?? '')
    return { content: sameAsKept(kept.content, content) }
  }
  // `id` is the post's when adding and the discussion's own when editing, so the first part keeps
  // equal ids apart: `discuss/add/7` and `discuss/edit/7`.
  const object = [isEdit ? 'edit' : 'add', id]
  const draft = `discuss/${object.join('/')}`
  const kept = useKeptForm(
    'ask-discuss',
    () => object,
    { content: stored('') },
    isEdit ? { read } : {},
  )

  async function post(content: Markup, isWanted: () => boolean): Promise<Published | Discussion> {
    const contentText = wordsOf(content)
    await checkWords(contentText)
    if (!isEdit) {
      return store.dispatch('askSendMessage', { questionId: id, content, contentText, isWanted })
    }
    const questionId = discussion?.question?.id ?? ''
    return store.dispatch('editDiscuss', { id, questionId, content, contentText })
  }

  async function send(): Promise<void> {
    if (!(await areUploaded(draft))) return undefined
    const strings = texts.askStrings
    // A picture may be all there is to say.
    const { content } = kept.form
    if (isBlank(content)) return toast(strings.askWriteAritclTips17)
    if (isTooLong(content, MOST)) return toast(strings.askWriteAritclTips19)
    // Set within the callback, as `kept.send` is only asked whether it succeeded, not what the
    // server answered.
    let isWaiting = false
    const isSent = await kept.send(
      async (written, isWanted) => {
        const { auditStatus } = await post(written.content, isWanted)
        isWaiting = auditStatus === audit.waiting
      },
      isEdit ? strings.askTips4 : strings.askContentError2,
    )
    if (!isSent) return undefined
    const [waits, isThere] = isEdit
      ? [strings.askTips2, strings.askTips3]
      : [strings.askDetailsReplySuccessful1, strings.askDetailsReplySuccessful2]
    void toast(isWaiting ? waits : isThere)
    // A changed discussion, or one that still waits for its audit, is not announced to the store
    // as released.
    if (!isEdit && !isWaiting) {
      const item = { id, isDiscuss: false }
      await store.dispatch('setAskReleaseStatus', { edit: 'release', item })
    }
    goBack()
    return undefined
  }

  return { ...kept, draft, pending, send }
}
