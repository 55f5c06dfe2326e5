import { type Ref, ref } from 'vue'
import { getDownloadPath } from '@/commons/download/files'
import { simpleDownload } from '@/commons/download/simpleDownload'
import { rootVm } from '@/commons/session/setVm'
import { getPercent } from './percent'

export interface BookTransfer {
  percent: Ref<number>
  /** Resolves with the path on the device. */
  done: Promise<string>
}

const running = new Map<string, BookTransfer>()

/** Brings a document to the device. Whoever asks again meanwhile joins the transfer that runs. */
export function bookTransfer(url: string, size = 0): BookTransfer {
  const known = running.get(url)
  if (known) return known
  const percent = ref(0)
  const book = { url, userId: rootVm.global.currentUser?.id ?? '' }
  const progress = ({ loaded, total }: { loaded: number; total: number }) => {
    percent.value = getPercent(loaded, total || size)
  }
  const done = simpleDownload({ ...book, size, progress })
    .then(() => getDownloadPath(book))
    .finally(() => running.delete(url))
  // The number is there instead of the app-wide loader, and the member may go elsewhere.
  rootVm.loaded = false
  const transfer = { percent, done }
  running.set(url, transfer)
  return transfer
}
