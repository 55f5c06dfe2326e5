import { onBeforeUnmount, reactive, ref } from 'vue'
import { isCancelled } from '@/commons/plugin/isCancelled'
import { signedInMember } from '@/commons/session/signedInMember'
import { failureText, messageBox, toast } from '@/commons/screen/feedback'
import { HttpFailure, isNotNow, isUnanswered, SessionOver } from '@/commons/network/http'
import { texts } from '@/i18n'
import { createPatience } from '@/store/patience'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { StoredFile } from '@/store/sys/fileActions'
import { onNetworkReturn } from '../view/onNetworkReturn'

/** A picture on its way to the back end. */
export interface Upload {
  key: number
  name: string
  /** Address of what the member has chosen; none while the phone's own screens hold it. */
  picture: string
  /** From 0 to 1. */
  progress: number
  /** `held`: the phone's own screens have it, and may never say that nothing was chosen. */
  state: 'waiting' | 'going' | 'failed' | 'refused' | 'held'
  /** Why it failed. */
  reason: string
}

type Send = (progressed: (share: number) => void, signal: AbortSignal) => Promise<StoredFile[]>

let keys = 0
const memberId = () => signedInMember()?.id

type Taken = (files: StoredFile[]) => unknown

type Uploads = ReturnType<typeof createUploads>

/** What still goes on for drafts whose screens were left. */
const left = new Map<string, Uploads>()
/** Those of the drafts that are open. */
const shown = new Map<string, Uploads>()

/**
 * Sends pictures one after the other: in their order, and each with the whole line. Those of a `draft` go on
 * when its screen is left, and are found there again: `taken` must work without the screen then.
 */
export function useUploads(taken: Taken, draft = '') {
  const place = () => `${memberId()}/${draft}`
  const own = left.get(place()) ?? createUploads()
  left.delete(place())
  own.taken = taken
  shown.set(draft, own)

  const { uploads, add, addFiles, capture, retry, remove } = own
  const retryFailed = () => {
    for (const upload of uploads.value) if (upload.state === 'failed') retry(upload)
  }
  retryFailed()
  onNetworkReturn(retryFailed)
  onBeforeUnmount(() => {
    if (shown.get(draft) === own) shown.delete(draft)
    if (draft && uploads.value.length) left.set(place(), own)
    else uploads.value.forEach(remove)
  })
  return { uploads, add, addFiles, capture, retry, remove }
}

/**
 * Whether these open drafts have all that was chosen for them; the member is told what is missing. Only what the phone
 * holds can be left out here: nobody knows whether it will come.
 */
export async function areUploaded(...drafts: string[]): Promise<boolean> {
  const missing = drafts.flatMap((draft) => {
    const own = shown.get(draft)
    return own ? own.uploads.value.map((upload) => ({ own, upload })) : []
  })
  if (!missing.length) return true
  const { notUploaded, heldByPhone, wait, leaveOut } = texts.componentsStrings.media
  if (missing.some(({ upload }) => upload.state !== 'held')) {
    void toast(notUploaded)
    return false
  }
  const answer = await messageBox({
    message: heldByPhone,
    confirm: leaveOut,
    cancel: wait,
    main: 'cancel',
  })
  if (answer !== 'confirm') return false
  for (const { own, upload } of missing) own.remove(upload)
  return true
}

function createUploads() {
  const uploads = ref<Upload[]>([])
  const jobs = new Map<number, { send: Send; abort: AbortController; owner: Id | undefined }>()
  let isGoing = false

  function show(name: string, picture: string, state: Upload['state'], send: Send): Upload {
    const upload = reactive<Upload>({ key: ++keys, name, picture, progress: 0, state, reason: '' })
    jobs.set(upload.key, { send, abort: new AbortController(), owner: memberId() })
    uploads.value.push(upload)
    return upload
  }

  function add(name: string, picture: string, send: Send): void {
    show(name, picture, 'waiting', send)
    void goOn()
  }

  /**
   * The phone's own screens choose pictures and send them. Some say nothing of a choice that was given up: what they
   * hold waits until they answer, or the member removes it. `none` is called when they had nothing.
   */
  async function capture(take: () => Promise<StoredFile[]>, none = () => {}): Promise<void> {
    const upload = show(texts.componentsStrings.media.waitsForPhone, '', 'held', take)
    const { abort, owner } = jobs.get(upload.key)!
    const files = await take().catch((reason: unknown) => {
      if (!abort.signal.aborted && !isCancelled(reason))
        void toast(texts.componentsStrings.componentsUploadError)
      return []
    })
    if (abort.signal.aborted) return
    if (!files.length) none()
    else if (owner === memberId()) own.taken(files)
    drop(upload)
  }

  const addFiles = (files: File[], isInPost = false) => {
    for (const file of files) {
      add(file.name, URL.createObjectURL(file), async (progressed, signal) => [
        await store.dispatch('uploadFile', { file, progressed, signal, isInPost }),
      ])
    }
  }

  async function goOn(): Promise<void> {
    if (isGoing) return
    isGoing = true
    for (;;) {
      const next = uploads.value.find(({ state }) => state === 'waiting')
      if (!next) break
      if (jobs.get(next.key)!.owner === memberId()) await transfer(next)
      else remove(next)
    }
    isGoing = false
  }

  async function transfer(upload: Upload): Promise<void> {
    const { send, abort, owner } = jobs.get(upload.key)!
    const isWorthWaiting = createPatience(() => !abort.signal.aborted)
    async function sent(): Promise<StoredFile[]> {
      Object.assign(upload, { state: 'going', progress: 0 })
      try {
        return await send((share) => (upload.progress = share), abort.signal)
      } catch (failure) {
        if (failure instanceof HttpFailure && (await isWorthWaiting(failure))) return sent()
        throw failure
      }
    }
    // A picture that was removed holds up no other.
    const given = new Promise<StoredFile[]>((resolve) => {
      abort.signal.addEventListener('abort', () => resolve([]))
    })
    try {
      const files = await Promise.race([sent(), given])
      if (abort.signal.aborted) return
      remove(upload)
      if (files.length && owner === memberId()) own.taken(files)
    } catch (failure) {
      if (abort.signal.aborted) return
      if (failure instanceof SessionOver) return remove(upload)
      const isRefused =
        failure instanceof HttpFailure && !isUnanswered(failure) && !isNotNow(failure)
      upload.reason = (await failureText(failure)) || texts.componentsStrings.componentsUploadError
      upload.state = isRefused ? 'refused' : 'failed'
    }
  }

  function retry(upload: Upload): void {
    upload.state = 'waiting'
    void goOn()
  }

  function remove(upload: Upload): void {
    jobs.get(upload.key)?.abort.abort()
    drop(upload)
  }

  function drop({ key, picture }: Upload): void {
    jobs.delete(key)
    URL.revokeObjectURL(picture)
    uploads.value = uploads.value.filter((one) => one.key !== key)
  }

  const own = { uploads, add, addFiles, capture, retry, remove, taken: (() => {}) as Taken }
  return own
}
