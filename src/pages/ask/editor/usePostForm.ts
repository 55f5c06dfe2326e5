/*
 * Carries a post from draft to publication for whichever editor passes its settings in. Fields
 * live in one kept form and tags in another, both named after the same draft; for an existing post
 * `read` fills the fields and hands its topics to the tags. `submit` checks, waits for uploads and
 * sends through `post`, then forgets the tags and leaves. Since the member may leave during any of
 * these waits, `isLeft` is asked again after them.
 */
import { onBeforeUnmount, ref, watch } from 'vue'
import type { HttpFailure } from '@/commons/network/http'
import type { Markup } from '@/commons/html/plainText'
import { KnownReason, failureText, messageBox, toast } from '@/commons/screen/feedback'
import { picturesOf, stored } from '@/components/editor/markup'
import { useKeptForm } from '@/components/form/useKeptForm'
import { areUploaded } from '@/components/pictures/useUploads'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { type Post, type Topic, audit, topicsOf } from '@/store/ask/records'
import type { NewPost, PostForm, Published } from '@/store/ask/publishActions'
import type { Id } from '@/store/records'
import { listOf } from '@/store/records'
import { checkWords } from './checked'
import { isBlank, isTooLong, sameAsKept, wordsOf } from './editorText'
import { useTags } from './useTags'

/**
 * What the form keeps of a post. Its tags are not among it: `useTags` keeps those.
 */
export interface Written {
  title: string
  content: Markup
  img: string
  videoId: string
  videoPath: string
  videoCoverPath: string
}

interface Editor {
  /** Names what is written. */
  draft: Id[]
  /** Of a post that is changed. */
  read?: () => Promise<Post>
  /**
   * Laid over the empty fields, for an editor that begins with something filled in.
   */
  start?: Partial<Written>
  titleMissing: () => string
  /** May only have a title. */
  needsContent: boolean
  /**
   * Counted in code points without line breaks: "ab", a new line and "c" make 3.
   */
  most: number
  send: (form: NewPost) => Promise<Published>
  /**
   * Awaited before the way back, and may itself lead to another screen.
   */
  done: (published: Published) => Promise<void> | void
}

const TITLE_KNOWN = 70120

/** What the editors of posts share: the draft with its tags, the checks and the way out. */
export function usePostForm(editor: Editor) {
  const goBack = useGoBack()
  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))
  /** Pictures and videos on their way. */
  const pending = ref(0)
  // Stays undefined until `read` has the post, which `useTags` takes for "not known yet".
  let topics: Pick<Topic, 'id' | 'name'>[] | undefined

  const empty: Written = {
    title: '',
    content: stored(''),
    img: '',
    videoId: '',
    videoPath: '',
    videoCoverPath: '',
    ...editor.start,
  }
  async function read(kept: Partial<Written>): Promise<Written> {
    const post = await editor.read!()
    topics = topicsOf(post.questionTopics)
    const content = stored(post.content)
    return {
      title: post.title ?? '',
      content: sameAsKept(kept.content, content),
      // Only a cover of its own stays: a picture of the text may leave with the text.
      img: picturesOf(content).includes(post.img ?? '') ? '' : (post.img ?? ''),
      videoId: post.videoId ?? '',
      videoPath: post.videoPath ?? '',
      videoCoverPath: post.videoCoverPath ?? '',
    }
  }
  const kept = useKeptForm<Written>(
    'ask-post',
    () => editor.draft,
    empty,
    editor.read ? { read } : {},
  )
  const { form } = kept
  const draft = editor.draft.join('/')
  // The getter is passed only for an existing post. With it, `wanted()` gives undefined until the
  // topics are known; without it, an untouched draft has an empty list at once.
  const tags = useTags(draft, editor.read && (() => topics))

  // An empty status means that the form is ready. Until then the topics may be missing, so the
  // tags wait.
  watch(kept.status, () => kept.status.value || tags.open(), { immediate: true })

  // Gives the first message that applies, or an empty string. Where content isn't needed, only the
  // length counts.
  function problem(): string {
    const strings = texts.askStrings
    const isEmpty = isBlank(form.content) && !form.videoPath
    if (editor.needsContent && isEmpty) return strings.askWriteAritclTips8
    return isTooLong(form.content, editor.most) ? strings.askWriteAritclTips19 : ''
  }

  async function post(written: Written, isWanted: () => boolean): Promise<Published> {
    const contentTxt = wordsOf(written.content)
    await checkWords(written.title, contentTxt)
    // Those of the post may only have come now. Another editor may be open instead.
    if (!isLeft) tags.open()
    // The first picture of the text becomes the cover where none was chosen. Tags with the ids 3
    // and 8 go out as "3,8".
    const sent: PostForm = {
      ...written,
      title: written.title.trim(),
      contentTxt,
      img: written.img || (picturesOf(written.content)[0] ?? ''),
      topicIds: listOf(tags.wanted())
        .map(({ id }) => id)
        .join(','),
    }
    // Only a new post takes `isWanted` along; a changed one is sent without it.
    return editor.send(editor.read ? sent : { ...sent, isWanted })
  }

  async function submit(): Promise<void> {
    if (!form.title.trim()) return toast(editor.titleMissing())
    // The cover and the video upload under keys of their own beside the draft's, so all three are
    // waited for.
    if (!(await areUploaded(draft, `cover/${draft}`, `video/${draft}`))) return undefined
    // A video may be all there is to say.
    const found = problem()
    if (found) return toast(found)
    // Asked after the wait for uploads: of two taps during that wait, the second one stops here.
    if (kept.isSending.value) return undefined
    let published: Published | undefined
    const isSent = await kept.send(async (written, isWanted) => {
      try {
        published = await post(written, isWanted)
      } catch (failure) {
        // This one code gets a message box. The error thrown after it keeps the sending a failed
        // one, and `published` stays undefined, so nothing below runs.
        if (Number((failure as HttpFailure).body?.errorCode) !== TITLE_KNOWN) throw failure
        const message = await failureText(failure)
        void messageBox({ title: texts.askStrings.askTipsTitle, message })
        throw new KnownReason()
      }
    }, texts.askStrings.askContentError2)
    if (!isSent || !published) return undefined
    tags.forget()
    // Noted before `done`, which may change the screen itself. Going back is right only if the
    // editor was there before and still is after; otherwise it would close a screen the member has
    // moved on to.
    const stays = !isLeft
    await editor.done(published)
    if (stays && !isLeft) goBack()
    return undefined
  }

  // The order matters: `forget` empties the chosen tags, and only then can `open` bring back those
  // the post itself has.
  function discard(): void {
    kept.discard()
    tags.forget()
    tags.open()
  }

  return { ...kept, discard, draft, tags, pending, submit, isLeft: () => isLeft }
}

/** Whether it can be read at once, or after a review. */
export const sayPublished = ({ auditStatus }: Published): Promise<void> =>
  toast(
    auditStatus === audit.waiting
      ? texts.profileStrings.myAsk.ShareSuccess
      : texts.profileStrings.profileReleaseSuccess,
  )

export const sayEdited = ({ auditStatus }: Published): Promise<void> =>
  toast(auditStatus === audit.waiting ? texts.askStrings.askTips2 : texts.askStrings.askTips3)
