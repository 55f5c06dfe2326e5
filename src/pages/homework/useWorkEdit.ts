/*
 * Keeps the form of a homework on its way from the server to the member and back. useKeptForm gets
 * read as its source, which merges what is handed in with what was kept. send checks the fields,
 * waits for the uploads, and then submits within kept.send. Both share task and before: read sets
 * them, and send needs them for the time limits and the progress id, so a read has to come first.
 */
import { computed, ref } from 'vue'
import type { Markup } from '@/commons/html/plainText'
import { HeldBack, toast } from '@/commons/screen/feedback'
import { offlineReady } from '@/commons/network/offlineReady'
import { knownMemberId } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { stored } from '@/components/editor/markup'
import { useKeptForm } from '@/components/form/useKeptForm'
import { type Turn, areUploaded, inTurn } from '@/components/pictures/useUploads'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { StudyTask, StudyTaskProgress, SubmittedWork } from '@/store/home/messageTypes'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import type { StoredFile } from '@/store/sys/fileActions'
import { ownWorks } from './ownWork'
import { isSameWork, words } from './sameWork'
import { untimely } from './untimely'
import { filesOf } from './workFiles'

export interface WrittenWork {
  title: string
  content: Markup
  files: { id: string; filename: string }[]
}

const MOST_FILES = 3

/**
 * A picture alone counts as content, while "<p>&nbsp;</p>" is blank.
 */
const isBlank = (html: string) => !/<img\b/i.test(html) && !html.replace(/<[^>]*>|&nbsp;|\s/g, '')

/** The form with which a member hands in homework, or changes it while it waits for its review. */
export function useWorkEdit(taskId: string) {
  const goBack = useGoBack()
  /** Pictures that are not uploaded yet. */
  const pending = ref(0)
  let task: StudyTask | undefined
  let before: StudyTaskProgress = {}

  const findProgress = async (): Promise<StudyTaskProgress> =>
    store.dispatch('messageStudyTaskStudentOther', { taskId, memberId: await knownMemberId() })

  /** What is handed in: another device may have been here. */
  async function read(kept: Partial<WrittenWork>): Promise<WrittenWork> {
    // The task is asked for once and then reused; the progress is fetched anew on each read.
    const [found, stands] = await Promise.all([
      task ?? store.dispatch('messageStudyTask', taskId),
      findProgress(),
    ])
    task = found
    const progress = (before = ownWorks.laid(taskId, stands))
    const title = progress.title ?? ''
    const content = stored(progress.content)
    const files = await filesOf(progress)
    // Where kept and stored text differ only in outer spaces of the title, or in markup and spaces
    // of the content, the kept form is returned, so that such a difference doesn't look like a
    // change. A kept "Essay " against a stored "Essay" stays "Essay ".
    return {
      title: kept.title?.trim() === title.trim() ? kept.title : title,
      content: words(kept.content) === words(content) ? (kept.content ?? content) : content,
      files: files.map(({ id = '', filename = '' }) => ({ id, filename })),
    }
  }
  const empty: WrittenWork = { title: '', content: stored(''), files: [] }
  const kept = useKeptForm<WrittenWork>('homework', () => [taskId], empty, { read })
  const { form } = kept
  const draft = `homework/${taskId}`
  // With two files in the form, room is 1.
  const room = computed(() => MOST_FILES - form.files.length)
  void offlineReady()

  // Asks the server whether this very work now waits for review: status 3 and the same title,
  // words and attachments.
  async function hasArrived(work: SubmittedWork): Promise<boolean> {
    const found = await findProgress()
    return found.finishStatus === 3 && isSameWork(found, work)
  }

  async function send(): Promise<void> {
    const { homeLimit1, homeLimit2, homeSubmitErrorText, homeSubmitSuccess } = texts.homeStrings
    if (!form.title.trim()) return toast(homeLimit1)
    if (isBlank(form.content)) return toast(homeLimit2)
    if (!(await areUploaded(draft))) return undefined

    const isSent = await kept.send(async ({ title, content, files }) => {
      // If the server's time can't be had, the work is held back with a message of its own instead
      // of being sent unchecked.
      const refusal = await untimely(task!).catch(() => texts.homeStrings.homeWorkTips4)
      if (refusal) throw new HeldBack(refusal)
      // Files 7 and 9 travel as "7,9", the form that filesOf splits again.
      const attachmentId = files.map(({ id }) => id).join(',')
      const work = { taskId, title, content, attachmentId }
      await settled(
        () => store.dispatch('submitWork', work),
        () => hasArrived(work),
      )
      const commitMemberName = rootVm.global.currentUser?.fullName ?? ''
      // The details screen looks up own work by progress id or by task id, so it is noted under
      // both. Before the first submission there may be no progress id, and that one is skipped.
      for (const id of [taskId, before.id])
        if (id)
          ownWorks.note(id, { title, content, attachmentId, finishStatus: 3, commitMemberName })
    }, homeSubmitErrorText)
    // Unless the work was sent, the member stays on the form.
    if (!isSent) return undefined
    void toast(homeSubmitSuccess)
    goBack()
  }

  function addFile(added: StoredFile[], { isLater }: Turn): void {
    // Only id and name go into the form; a record without a name gets an empty one.
    const news = added.map(({ id, filename = '' }) => ({ id, filename }))
    kept.change(({ files }) => ({ files: inTurn(files, news, ({ id }) => isLater(id)) }))
  }

  const removeFile = (place: number) => void form.files.splice(place, 1)

  return { ...kept, draft, send, room, pending, addFile, removeFile }
}
