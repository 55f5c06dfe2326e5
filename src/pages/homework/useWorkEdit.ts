import { computed, onBeforeUnmount, ref } from 'vue'
import { memberKnown } from '@/commons/session/memberKnown'
import { toast } from '@/commons/screen/feedback'
import { HttpFailure } from '@/commons/network/http'
import { offlineReady } from '@/commons/network/offlineReady'
import { rootVm } from '@/commons/session/setVm'
import { useSending } from '@/components/form/useSending'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { StudyTask, StudyTaskProgress, SubmittedWork } from '@/store/home/messageTypes'
import { store } from '@/store/store'
import type { StoredFile } from '@/store/sys/fileActions'
import { useKeptForm } from './useKeptForm'
import { filesOf } from './workFiles'

export interface WrittenWork {
  title: string
  /** Markup. */
  content: string
  files: { id: string; filename: string }[]
}

const MOST_FILES = 3

const isBlank = (html: string) => !/<img\b/i.test(html) && !html.replace(/<[^>]*>|&nbsp;|\s/g, '')

/** The form with which a member hands in homework, or changes it while it waits for its review. */
export function useWorkEdit(taskId: string) {
  const goBack = useGoBack()
  const status = ref<LoadStatus | ''>('loadingDetail')
  const { isSending, send: sendOnce } = useSending()
  const kept = useKeptForm<WrittenWork>('homework', taskId, { title: '', content: '', files: [] })
  const { form } = kept
  const room = computed(() => MOST_FILES - form.value.files.length)
  /** Pictures that are not uploaded yet. */
  const pending = ref(0)
  let task: StudyTask
  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))

  const findProgress = (): Promise<StudyTaskProgress> => {
    const memberId = rootVm.global.currentUser?.id ?? ''
    return store.dispatch('messageStudyTaskStudentOther', { taskId, memberId })
  }

  /** Nothing can be written before it is known what was handed in: sending would replace it. */
  async function load(): Promise<void> {
    status.value = 'loadingDetail'
    await memberKnown()
    try {
      const [found, progress] = await Promise.all([
        store.dispatch('messageStudyTask', taskId),
        findProgress(),
      ])
      task = found
      const files = await filesOf(progress)
      await kept.open({
        title: progress.title ?? '',
        content: progress.content ?? '',
        files: files.map(({ id = '', filename = '' }) => ({ id, filename })),
      })
      status.value = ''
    } catch {
      status.value = 'loadError'
    }
  }
  void load()
  void offlineReady()

  /** By the server's clock: a phone's may be wrong. */
  async function untimely(): Promise<string> {
    const { startTime, endTime } = task
    if (!startTime && !endTime) return ''
    const { homeWorkTips3, homeWorkTips4, homeWorkTips8 } = texts.homeStrings
    const now = await store.dispatch('messageServiceTime').catch(() => undefined)
    if (!now) return homeWorkTips4
    if (startTime && now < startTime) return homeWorkTips3
    return endTime && now > endTime ? homeWorkTips8 : ''
  }

  async function handIn(work: SubmittedWork): Promise<void> {
    try {
      await store.dispatch('submitWork', work)
    } catch (failure) {
      const isLost = failure instanceof HttpFailure && failure.status === 0
      if (!isLost || !(await hasArrived(work))) throw failure
    }
  }

  /** Only the answer may have got lost. */
  async function hasArrived({ title, content, attachmentId }: SubmittedWork): Promise<boolean> {
    const found = await findProgress().catch((): StudyTaskProgress => ({}))
    return (
      found.finishStatus === 3 &&
      found.title === title &&
      found.content === content &&
      (found.attachmentId ?? '') === attachmentId
    )
  }

  async function send(): Promise<void> {
    const { homeLimit1, homeLimit2, homeSubmitErrorText, homeSubmitSuccess } = texts.homeStrings
    const { title, content, files } = form.value
    if (!title.trim()) return toast(homeLimit1)
    if (isBlank(content)) return toast(homeLimit2)
    if (pending.value) return toast(texts.componentsStrings.media.notUploaded)

    const written = { title, content, files: [...files] }
    const attachmentId = files.map(({ id }) => id).join(',')
    let refusal = ''
    const isSent = await sendOnce(async () => {
      refusal = await untimely()
      if (!refusal) await handIn({ taskId, title, content, attachmentId })
    }, homeSubmitErrorText)
    if (!isSent) return undefined
    if (refusal) return toast(refusal)
    await kept.confirm(written)
    void toast(homeSubmitSuccess)
    if (!isLeft) goBack()
  }

  function addFile(added: StoredFile[]): void {
    form.value.files.push(...added.map(({ id, filename = '' }) => ({ id, filename })))
  }

  const removeFile = (place: number) => void form.value.files.splice(place, 1)

  return { ...kept, status, load, isSending, send, room, pending, addFile, removeFile }
}
