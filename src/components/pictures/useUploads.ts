import { onBeforeUnmount, reactive, ref } from 'vue'
import { isCancelled } from '@/commons/plugin/isCancelled'
import { signedInMember } from '@/commons/session/signedInMember'
import { failureText, messageBox, toast } from '@/commons/screen/feedback'
import { HttpFailure, isFinal, SessionOver } from '@/commons/network/http'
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

interface Job {
  send: Send
  abort: AbortController
  place: unknown
}

/** Where pictures belong that may arrive after others. */
export interface Turn {
  /** Whether the stored file with that id was chosen after them. */
  isLater: (id: Id) => boolean
  /** What the host noted as they were chosen. */
  place: unknown
}

let keys = 0
const memberId = () => signedInMember()?.id

interface Capture {
  none?: () => void
  place?: unknown
  isPortrait?: boolean
}

type Taken = (files: StoredFile[], turn: Turn) => unknown

/** So long after the member's first touch back on the page a portrait is still shown as on its way, in ms. */
const ANSWERED = 5000

type Uploads = ReturnType<typeof createUploads>

/** What still goes on for drafts whose screens were left. */
const left = new Map<string, Uploads>()
/** Those of the drafts that are open. */
const shown = new Map<string, Uploads>()

/** A list with what has arrived, in the order of choice. */
export function inTurn<T>(list: T[], news: T[], isLater: (one: T) => boolean): T[] {
  const next = list.findIndex(isLater)
  const end = next < 0 ? list.length : next
  return [...list.slice(0, end), ...news, ...list.slice(end)]
}

/**
 * Sends pictures one after the other: in their order, and each with the whole line. Those of a `draft` go on
 * when its screen is left, and are found there again: `taken` must work without the screen then.
 */
export function useUploads(taken: Taken, draft = '') {
  const name = (owner = memberId()) => `${owner}/${draft}`
  const own = left.get(name()) ?? createUploads()
  left.delete(name())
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
    if (draft && uploads.value.length) left.set(name(own.owner()), own)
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
  const jobs = new Map<number, Job>()
  /** By the ids of the stored files. */
  const arrived = new Map<Id, number>()
  let isGoing = false
  let first = memberId()
  /** Whose they are, whoever is signed in now. A link may open their form before its member is known. */
  const owner = () => (first ??= memberId())
  /** The same id may come as a number and as a text; visitors have none. */
  const isOwners = () => String(owner()) === String(memberId())

  function show(
    upload: Pick<Upload, 'name' | 'picture' | 'state'>,
    job: Pick<Job, 'send' | 'place'>,
  ) {
    const shown = reactive<Upload>({ key: ++keys, progress: 0, reason: '', ...upload })
    jobs.set(shown.key, { abort: new AbortController(), ...job })
    uploads.value.push(shown)
    return shown
  }

  function add(name: string, picture: string, send: Send, place?: unknown): void {
    show({ name, picture, state: 'waiting' }, { send, place })
    void goOn()
  }

  /**
   * The phone's own screens choose pictures and send them. Some say nothing of a choice that was given up: what they
   * hold waits until they answer, or the member removes it. `none` is called when they had nothing.
   */
  async function capture(
    take: () => Promise<StoredFile[]>,
    { none = () => {}, place, isPortrait }: Capture = {},
  ): Promise<void> {
    const name = texts.componentsStrings.media.waitsForPhone
    const upload = show({ name, picture: '', state: 'held' }, { send: take, place })
    const job = jobs.get(upload.key)!
    const { abort } = job
    // Nobody sends a portrait, and so nobody is asked about one that never comes.
    const back = () => void setTimeout(drop, ANSWERED, upload)
    if (isPortrait) window.addEventListener('pointerdown', back, { once: true, capture: true })
    const files = await take().catch((reason: unknown) => {
      if (!abort.signal.aborted && !isCancelled(reason))
        void toast(texts.componentsStrings.componentsUploadError)
      return []
    })
    if (abort.signal.aborted) return
    if (!files.length) none()
    handOver(upload, job, files)
  }

  const addFiles = (
    files: File[],
    {
      isInPost = false,
      isPortrait = false,
      isAnyFile = false,
      place = (): unknown => undefined,
    } = {},
  ) => {
    const kind = { isInPost, isPortrait, isAnyFile }
    for (const file of files) {
      const send: Send = async (progressed, signal) => [
        await store.dispatch('uploadFile', { file, progressed, signal, ...kind }),
      ]
      add(file.name, URL.createObjectURL(file), send, place())
    }
  }

  async function goOn(): Promise<void> {
    if (isGoing) return
    isGoing = true
    for (;;) {
      const next = uploads.value.find(({ state }) => state === 'waiting')
      if (!next) break
      if (isOwners()) await transfer(next)
      else next.state = 'failed'
    }
    isGoing = false
  }

  async function transfer(upload: Upload): Promise<void> {
    const job = jobs.get(upload.key)!
    const { send, abort } = job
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
      if (!abort.signal.aborted) handOver(upload, job, files)
    } catch (failure) {
      if (abort.signal.aborted) return
      // It was asked for in a session that is over, and its member is back already.
      if (failure instanceof SessionOver && isOwners()) return retry(upload)
      upload.reason = (await failureText(failure)) || texts.componentsStrings.componentsUploadError
      upload.state = isFinal(failure) ? 'refused' : 'failed'
    }
  }

  function handOver(upload: Upload, job: Job, files: StoredFile[]): void {
    // Their session has ended: the pictures wait for their return.
    if (files.length && !isOwners()) {
      job.send = async () => files
      upload.state = 'failed'
      return
    }
    drop(upload)
    for (const { id } of files) arrived.set(id, upload.key)
    const isLater = (id: Id) => (arrived.get(id) ?? 0) > upload.key
    if (files.length) own.taken(files, { isLater, place: job.place })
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

  const taken: Taken = () => {}
  const own = { uploads, owner, add, addFiles, capture, retry, remove, taken }
  return own
}
