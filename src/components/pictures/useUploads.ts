import { onBeforeUnmount, reactive, ref } from 'vue'
import { signedInMember } from '@/commons/session/signedInMember'
import { failureText } from '@/commons/screen/feedback'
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

  const { uploads, add, addFiles, retry, remove } = own
  const retryFailed = () => {
    for (const upload of uploads.value) {
      // What the phone's own album or camera holds has no name yet: they open at a tap alone.
      if (upload.state === 'failed' && upload.name) retry(upload)
    }
  }
  retryFailed()
  onNetworkReturn(retryFailed)
  onBeforeUnmount(() => {
    if (draft && uploads.value.length) left.set(place(), own)
    else uploads.value.forEach(remove)
  })
  return { uploads, add, addFiles, retry, remove }
}

function createUploads() {
  const uploads = ref<Upload[]>([])
  const jobs = new Map<number, { send: Send; abort: AbortController; owner: Id | undefined }>()
  let isGoing = false

  function add(name: string, picture: string, send: Send): void {
    const upload = reactive<Upload>({
      key: ++keys,
      name,
      picture,
      progress: 0,
      state: 'waiting',
      reason: '',
    })
    jobs.set(upload.key, { send, abort: new AbortController(), owner: memberId() })
    uploads.value.push(upload)
    void goOn()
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
    // The phone may never answer for a picture that wasn't chosen.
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

  function remove({ key, picture }: Upload): void {
    jobs.get(key)?.abort.abort()
    jobs.delete(key)
    URL.revokeObjectURL(picture)
    uploads.value = uploads.value.filter((one) => one.key !== key)
  }

  const own = { uploads, add, addFiles, retry, remove, taken: (() => {}) as Taken }
  return own
}
