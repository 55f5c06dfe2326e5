import { onBeforeUnmount, reactive, ref } from 'vue'
import { isCancelled } from '@/commons/plugin/isCancelled'
import { signedInMember } from '@/commons/session/signedInMember'
import { failureText, toast } from '@/commons/screen/feedback'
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
  state: 'waiting' | 'going' | 'failed' | 'refused'
  /** Why it failed. */
  reason: string
}

type Send = (progressed: (share: number) => void, signal: AbortSignal) => Promise<StoredFile[]>

let keys = 0
const memberId = () => signedInMember()?.id

type Taken = (files: StoredFile[]) => unknown

/** So long after the member's first touch back on the page the shell may still tell what they chose, in ms. */
const ANSWERED = 5000

/** What still goes on for drafts whose screens were left. */
const left = new Map<string, ReturnType<typeof createUploads>>()

/**
 * Sends pictures one after the other: in their order, and each with the whole line. Those of a `draft` go on
 * when its screen is left, and are found there again: `taken` must work without the screen then.
 */
export function useUploads(taken: Taken, draft = '') {
  const place = () => `${memberId()}/${draft}`
  const own = left.get(place()) ?? createUploads()
  left.delete(place())
  own.taken = taken

  const { uploads, add, addFiles, capture, retry, remove } = own
  const retryFailed = () => {
    for (const upload of uploads.value) if (upload.state === 'failed') retry(upload)
  }
  retryFailed()
  onNetworkReturn(retryFailed)
  onBeforeUnmount(() => {
    if (draft && uploads.value.length) left.set(place(), own)
    else uploads.value.forEach(remove)
  })
  return { uploads, add, addFiles, capture, retry, remove }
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
   * The phone's own screens choose pictures and send them. Whoever steps back there has chosen none, and the
   * shell calls that a failure or says nothing: then the place of the pictures goes by itself. What comes later
   * is taken all the same, unless the member has removed it.
   */
  async function capture(take: () => Promise<StoredFile[]>): Promise<void> {
    const upload = show('', '', 'going', take)
    const { abort, owner } = jobs.get(upload.key)!
    const back = () => void setTimeout(drop, ANSWERED, upload)
    window.addEventListener('pointerdown', back, { once: true, capture: true })
    try {
      const files = await take()
      if (files.length && !abort.signal.aborted && owner === memberId()) own.taken(files)
    } catch (reason) {
      if (!abort.signal.aborted && !isCancelled(reason))
        void toast(texts.componentsStrings.componentsUploadError)
    } finally {
      window.removeEventListener('pointerdown', back, true)
      drop(upload)
    }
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
