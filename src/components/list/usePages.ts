import { ref } from 'vue'
import { HttpFailure, isMute } from '@/commons/network/http'
import { toastFailure, toastLoadFailure } from '@/commons/screen/feedback'
import { type LoadStatus, refusalText, statusAfter } from '@/commons/screen/loadStatus'
import { latest } from '@/store/latest'
import { type Listed, newRows, readPage } from '@/store/records'
import { renewing } from '../form/overtaking'
import { askForMissing } from '../status/useAside'
import { keepFresh } from '../view/keepFresh'

export interface Wanted {
  page: number
  pageSize: number
}

export interface Counting<T> {
  /** `start` is for servers that count rows instead of pages: so many have they sent. */
  ask: (wanted: Wanted, start: number) => Promise<Listed<T>>
  countsByStart?: boolean | undefined
  /** What makes a row the same one on another page; its id, or without one all it says. */
  keyOf?: ((row: T) => unknown) | undefined
  /** Tells rows that stay here although the server's list has lost them: an ended follow among the followed. */
  hasLeft?: ((row: T) => boolean) | undefined
}

interface Pages<T> extends Counting<T> {
  pageSize: number
  rows: () => readonly T[]
  /** Puts rows in place of those there are, or behind them. */
  fill: (rows: T[], isFirst: boolean) => void
  /** Told of a failure while the list has an answer to show. */
  failed?: ((failure: unknown) => unknown) | undefined
}

/** How every list comes by pages, wherever its rows are kept, and anew when its screen is opened anew. */
export function usePages<T>(options: Pages<T>) {
  const pages = createPages(options)
  keepFresh(pages, pages.renew)
  return pages
}

/** The same for a list that several screens share: each of them keeps it fresh. */
export function createPages<T>({
  pageSize,
  ask,
  countsByStart = false,
  keyOf,
  hasLeft = () => false,
  rows,
  fill,
  failed = toastLoadFailure,
}: Pages<T>) {
  const status = ref<LoadStatus>('loading')
  /** There has been an answer; the list may be empty. */
  const isLoaded = ref(false)
  const isLoading = ref(false)
  const isLast = ref(false)
  /** The last page that is shown. */
  let page = 0
  /** Rows that the server has sent. */
  let sent = 0
  /** Rows that it has deleted since. */
  let deleted = 0
  /** What `lost` was when it was asked last: its answer allows for those. */
  let lostBefore = 0

  const lost = () => deleted + rows().filter(hasLeft).length
  /** So many of the next rows stand on pages by now that were asked for already. */
  const movedUp = () => Math.max(lost() - lostBefore, 0)

  async function read(wanted: Wanted, start = (wanted.page - 1) * wanted.pageSize) {
    return readPage(await ask(wanted, start), { ...wanted, start })
  }

  /** All pages up to the last one that is shown, at once. */
  async function readShown(last: number, isWanted: () => boolean) {
    const first = await read({ page: 1, pageSize: last * pageSize })
    if (last === 1) return { ...first, page: last }
    let found = { ...first, isLast: first.isWhole }
    // A server may send fewer rows than were asked for: the others come by pages as large as it gives them.
    const size = Math.max(found.next, pageSize)
    let page = Math.floor(found.next / size) + 1
    for (; (page - 1) * size < last * pageSize && !found.isLast && isWanted(); page += 1) {
      const wanted = { page, pageSize: size }
      const more = await read(wanted, countsByStart ? found.next : undefined)
      found = { ...more, items: [...found.items, ...newRows(found.items, more.items, keyOf)] }
    }
    return { ...found, page: Math.max(last, Math.floor(found.next / pageSize)) }
  }

  /** One page, or from the first on all up to it. `isAgain`: the member has just changed something. */
  async function load(last: number, isFirst: boolean, isAgain = false): Promise<void> {
    const isWanted = latest(pages)
    const before = isFirst ? deleted : lost()
    isLoading.value = true
    if (!rows().length) status.value = 'loading'
    try {
      const found = isFirst
        ? await renewing(
            readShown(last, isWanted).catch((failure: unknown) => {
              // The member may have changed one of the rows that stand there: worth a second try.
              const isSilent = failure instanceof HttpFailure && failure.status === 0
              if (!isLoaded.value || !isSilent || !isWanted()) throw failure
              return readShown(last, isWanted)
            }),
            () => isLoaded.value && isWanted() && load(last, true, true),
          )
        : {
            page: last,
            ...(await read({ page: last, pageSize }, countsByStart ? sent - movedUp() : undefined)),
          }
      if (!isWanted()) return
      page = found.page
      sent = found.next
      lostBefore = before + found.items.filter(hasLeft).length
      isLast.value = found.isLast
      status.value = 'notDatas'
      fill(isFirst ? found.items : newRows(rows(), found.items, keyOf), isFirst)
      isLoaded.value = true
    } catch (failure) {
      if (!isWanted()) return
      status.value = statusAfter(failure)
      // A list that is empty now begins at its beginning.
      if (!rows().length) page = 0
      // The member may have deleted what it belongs to.
      if (isAgain && status.value === 'gone') return
      if (isLoaded.value) failed(failure)
      // What stands in place of the list says that it failed, and mostly why.
      else if (!refusalText(status.value) && failure instanceof HttpFailure && !isMute(failure))
        void toastFailure(failure)
    } finally {
      if (isWanted()) isLoading.value = false
    }
  }

  const pages = {
    status,
    isLoaded,
    isLoading,
    isLast,
    loadTop(): Promise<void> {
      askForMissing()
      return load(1, true)
    },
    /** Nothing follows a first page that never came: that one is asked for by a button. */
    async loadMore(): Promise<void> {
      const next = Math.max(page - Math.ceil(movedUp() / pageSize), 0) + 1
      if (page) await load(next, false)
    },
    /** Brings what is shown up to date, without taking the member from their place in it. */
    refresh: () => load(Math.max(page, 1), true),
    /** The server has deleted a row, which has left the list. */
    removed: () => void deleted++,
    /** For another question: nothing of the former answer stays. */
    restart(): void {
      fill([], true)
      page = 0
      isLoaded.value = false
      isLast.value = false
      void load(1, true)
    },
    /** Brings it up to date: from its top, or where the member is reading. */
    renew(fromTop: boolean): void {
      const isFirstUnderWay = isLoading.value && !isLoaded.value
      const wasAsked = status.value !== 'loading'
      if (wasAsked && !isFirstUnderWay) void (fromTop ? pages.loadTop() : pages.refresh())
    },
  }
  return pages
}
