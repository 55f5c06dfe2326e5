import { onBeforeUnmount, reactive, watch } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import type { EnteredLive } from '@/store/activity/gensee'
import type {
  LiveCard,
  LiveRecord,
  LiveResourceItem,
  LiveSessionDetail,
  LiveSessionStatus,
} from '@/store/activity/genseeTypes'
import { latest } from '@/store/latest'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'

/** Sessions are recorded in parts; nobody records more of them. */
const ALL = 100

const FIRST_PAUSE = 20_000
const LONGEST_PAUSE = 20 * 60_000

/** What a live room shows of its session. Outside viewers get what is open to everybody. */
export function useLiveSession({ id, isSpectator }: EnteredLive) {
  const session = reactive({
    gensee: undefined as LiveSessionDetail | undefined,
    statusLoad: 'loadingDetail' as LoadStatus,
    demand: [] as LiveRecord[],
    studentBusiness: [] as LiveResourceItem[],
    gReviews: [] as LiveCard[],
    relGensees: [] as LiveCard[],
    bTopics: [] as { id: Id; name: string }[],
    hasScore: false,
    /** Asks anew how the session stands. */
    read,
    load,
  })

  async function read(): Promise<void> {
    const isWanted = latest(session)
    const detail = await store.dispatch('getGenseeDetailDatas', { id })
    const status = Number(detail.status) as LiveSessionStatus
    if (isWanted()) session.gensee = { ...detail, status }
  }

  async function load(): Promise<void> {
    session.statusLoad = 'loadingDetail'
    try {
      await read()
      if (!isSpectator) readMore()
    } catch (failure) {
      session.statusLoad = statusAfter(failure)
      void toastFailure(failure)
    }
  }

  /** Each shows itself when it arrives. One that doesn't come takes nothing else away. */
  function fill<T>(asked: Promise<T>, show: (answer: T) => void): void {
    asked.then(show).catch(() => {})
  }
  const fillList = <T>(asked: Promise<T[]>, show: (list: T[]) => void) =>
    fill(asked, (list) => Array.isArray(list) && show(list))

  function readMore(): void {
    const { topics } = session.gensee!
    fillList(store.dispatch('getStudentBusiness', id), (list) => (session.studentBusiness = list))
    fillList(store.dispatch('genseeReview', id), (list) => (session.gReviews = list))
    fillList(store.dispatch('relativeGensees', id), (list) => (session.relGensees = list))
    fill(store.dispatch('getScore', id), (given) => (session.hasScore ||= Number(given?.score) > 0))
    if (topics) {
      fillList(store.dispatch('getTags', `ids?ids=${topics}`), (list) => (session.bTopics = list))
    }
  }

  let asking: ReturnType<typeof setTimeout> | undefined
  let isOver = false

  async function readRecords(pause: number): Promise<void> {
    clearTimeout(asking)
    const page = store.dispatch('getDemandDatas', { id, page: 1, pageSize: ALL })
    const found = await page.catch(() => undefined)
    if (isOver) return
    if (found) session.demand = listOf(found)
    // They are made ready some time after the end.
    if (session.gensee?.status !== 3 || session.demand.length || pause > LONGEST_PAUSE) return
    asking = setTimeout(readRecords, pause * (1 + Math.random() / 2), pause * 2)
  }
  watch(
    () => session.gensee?.status,
    () => void readRecords(FIRST_PAUSE),
  )
  onBeforeUnmount(() => {
    isOver = true
    clearTimeout(asking)
  })
  onNetworkReturn(() => {
    if (session.gensee) read().catch(() => {})
    else void load()
  })
  void load()

  return session
}

export type LiveSessionView = ReturnType<typeof useLiveSession>
