import { type UseStore, createStore, del, get, promisifyRequest, set } from 'idb-keyval'
import { loadTexts, texts } from '@/i18n'
import { keep, kept } from '@/platform/storage'
import { toast } from '../screen/feedback'
import { mirrorSoon } from './mirror'
import { memberKnown } from '../session/memberKnown'
import { rootVm } from '../session/setVm'

/**
 * What a member types or answers stays on the device, by member and object, until the server has
 * confirmed it: through a killed app, an ended session and another member on the same phone. A draft
 * belongs to whom it was opened for, whoever signs in meanwhile.
 */

/** Stored before the next event: for answers. It shares the few megabytes of local storage. */
export interface QuickDraft<T> {
  /** Only after `memberKnown` on a screen that the page may have started with. */
  read: () => T | undefined
  /** Answers whether it is stored; a full storage is told to the member. */
  write: (value: T) => boolean
  /** Forgets what the server has, but nothing that was changed while it travelled. */
  confirm: (sent: T) => void
  remove: () => void
}

/** For long texts and pictures. */
export interface LongDraft<T> {
  read: () => Promise<T | undefined>
  write: (value: T) => Promise<boolean>
  confirm: (sent: T) => Promise<void>
  remove: () => Promise<void>
}

export function quickDraft<T>(kind: string, ...object: (string | number)[]): QuickDraft<T> {
  const key = keyOf(kind, object)
  const remove = () => {
    localStorage.removeItem(key())
    mirrorSoon()
  }
  return {
    read: () => kept<T>(key()),
    write(value) {
      const isStored = keep(key(), JSON.stringify(value))
      if (isStored) mirrorSoon()
      return told(isStored)
    },
    confirm(sent) {
      if (localStorage.getItem(key()) === JSON.stringify(sent)) remove()
    },
    remove,
  }
}

let database: UseStore | undefined

/** Texts on their way to the database, by key. A page that closes can't wait for it. */
const unsettled = new Map<string, string>()
const rescued = (key: string) => `${key}/rescued`

window.addEventListener('pagehide', () => {
  for (const [key, text] of unsettled) keep(rescued(key), text)
})

/** The database has the text, or nobody needs it any more. */
function settle(key: string, text = unsettled.get(key)): void {
  if (unsettled.get(key) !== text) return
  unsettled.delete(key)
  localStorage.removeItem(rescued(key))
}

export function longDraft<T>(kind: string, ...object: (string | number)[]): LongDraft<T> {
  const key = keyOf(kind, object)
  const store = (database ??= createStore('drafts', 'drafts'))
  let waiting: string | undefined
  let writing: Promise<boolean> | undefined

  /** A text with pictures takes longer to store than a letter to type: what was overtaken is left out. */
  async function writeWaiting(): Promise<boolean> {
    let isStored = true
    while (waiting !== undefined) {
      const text = waiting
      waiting = undefined
      isStored = await set(key(), text, store).then(
        () => true,
        () => false,
      )
      if (isStored) settle(key(), text)
    }
    writing = undefined
    return told(isStored)
  }

  function put(text: string): Promise<boolean> {
    waiting = text
    unsettled.set(key(), text)
    return (writing ??= writeWaiting())
  }

  return {
    async read() {
      await memberKnown()
      const late = writing ? null : localStorage.getItem(rescued(key()))
      if (late !== null) await put(late)
      const text = waiting ?? late ?? (await get<string>(key(), store).catch(() => undefined))
      return text === undefined ? undefined : (JSON.parse(text) as T)
    },
    write: (value) => put(JSON.stringify(value)),
    async confirm(sent) {
      const text = JSON.stringify(sent)
      if (waiting === text) await writing
      // In one go, so that no newer text is stored in between.
      const forget = (drafts: IDBObjectStore) => {
        const stored = drafts.get(key())
        stored.addEventListener('success', () => {
          if (stored.result === text) drafts.delete(key())
        })
        return promisifyRequest(drafts.transaction)
      }
      await store('readwrite', forget).catch(() => {})
    },
    async remove() {
      waiting = undefined
      settle(key())
      await del(key(), store).catch(() => {})
    },
  }
}

/** Until the session is read: nobody may find what was written for nobody. */
const unknown = String(Date.now())

function keyOf(kind: string, object: (string | number)[]): () => string {
  let owner: string | undefined
  return () => {
    owner ??= rootVm.global.currentUser?.id
    return ['draft', owner ?? unknown, kind, ...object].join('/')
  }
}

let isFull = false

/** Once, not at every letter. */
function told(isStored: boolean): boolean {
  const isNews = !isStored && !isFull
  isFull = !isStored
  if (isNews) {
    void loadTexts()
      .then(() => toast(texts.sharedStrings.storageFull, 4000))
      .catch(() => {})
  }
  return isStored
}
