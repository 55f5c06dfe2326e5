/*
 * Keeps the detail of one live session and the lists that hang on it, as one reactive object for
 * the views. `load` reads with a loading status and a message on failure; `read` renews the detail
 * and leaves failures to its caller. A new detail changes the keys under which the lists are asked
 * for, and a changed status starts the wait for recordings. Numbered questions keep a late answer
 * from replacing a newer one.
 */
import { computed, onBeforeUnmount, reactive, ref, watch } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { askForMissing, useAside } from '@/components/status/useAside'
import type { EnteredLive } from '@/store/activity/gensee'
import type { LiveSessionDetail } from '@/store/activity/genseeTypes'
import { allPages } from '@/store/allPages'
import { store } from '@/store/store'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'

const FIRST_PAUSE = 20_000
const LONGEST_PAUSE = 20 * 60_000

/** What a live room shows of its session. Outside viewers get what is open to everybody. */
export function useLiveSession({ id, isSpectator }: EnteredLive) {
  const gensee = ref<LiveSessionDetail>()
  const status = () => gensee.value?.status
  // Turns false into undefined, so that a spectator gives the same key as a session that isn't
  // known yet.
  const isForMember = () => (gensee.value && !isSpectator) || undefined

  function topicIds(): string {
    const topics = gensee.value?.topics ?? ''
    // A text is passed on as it is; a list such as `[{ topicId: 3 }, { id: 7 }]` becomes "3,7".
    return typeof topics === 'string' ? topics : topics.map((one) => one.topicId ?? one.id).join()
  }

  /** A list that belongs to the session; none is shown as long as it isn't known. */
  function listed<T>(ask: () => Promise<T[]>, of: () => unknown = isForMember) {
    const { answer } = useAside(ask, { of })
    return computed(() => answer.value ?? [])
  }

  const records = useAside(
    () => allPages((wanted) => store.dispatch('getDemandDatas', { id, ...wanted })),
    { of: status },
  )
  const { answer: hasScore } = useAside(
    async () => Boolean((await store.dispatch('getScore', id))?.score),
    { of: isForMember },
  )

  const session = reactive({
    gensee,
    statusLoad: 'loadingDetail' as LoadStatus,
    demand: computed(() => records.answer.value ?? []),
    studentBusiness: listed(() => store.dispatch('getStudentBusiness', id)),
    gReviews: listed(() => store.dispatch('genseeReview', id)),
    relGensees: listed(() => store.dispatch('relativeGensees', id)),
    bTopics: listed(
      () => store.dispatch('getTags', `ids?ids=${topicIds()}`),
      () => (isForMember() && topicIds()) || undefined,
    ),
    hasScore,
    /** The member rates it. */
    isRating: false,
    /** Asks anew how the session stands. */
    read,
    readRecords: records.load,
    load,
  })

  // The number of the last question, and of the question whose answer is on screen. If question 2
  // is answered first, `shown` is 2 and the answer to 1 is dropped; in the usual order both are
  // shown in turn.
  let asked = 0
  let shown = 0

  async function read(timeout?: number): Promise<void> {
    const own = ++asked
    const isFirst = !gensee.value
    const detail = await store.dispatch('getGenseeDetailDatas', { id, timeout, isFirst })
    // What is older than the screen says nothing. A newer question may still be open.
    if (own < shown) return
    shown = own
    gensee.value = detail
    askForMissing()
  }

  async function load(): Promise<void> {
    session.statusLoad = 'loadingDetail'
    try {
      await read()
    } catch (failure) {
      session.statusLoad = statusAfter(failure)
      void toastFailure(failure)
    }
  }

  let asking: ReturnType<typeof setTimeout> | undefined
  let isOver = false

  /** Recordings are made ready some time after the end. */
  function awaitRecords(pause = FIRST_PAUSE): void {
    clearTimeout(asking)
    // The pause doubles from 20 s: 40, 80, 160, 320, 640. The next, 1280 s, is over the limit of
    // 1200 s and ends the looking.
    if (isOver || status() !== 3 || pause > LONGEST_PAUSE) return
    const look = async () => {
      if (records.answer.value?.length) return
      await records.load()
      awaitRecords(pause * 2)
    }
    // Stretched by up to half, so 20 s becomes 20 to 30 s and viewers of one session don't all ask
    // together.
    asking = setTimeout(look, pause * (1 + Math.random() / 2))
  }
  // The wrapper matters: `watch` hands its callback the new status, which would otherwise be taken
  // for the pause.
  watch(status, () => awaitRecords())
  onBeforeUnmount(() => {
    // Clearing the timer can't stop a look that is already waiting for its answer; this flag keeps
    // it from setting another timer.
    isOver = true
    clearTimeout(asking)
  })
  onNetworkReturn(() => {
    // With a detail on screen a failed renewal stays quiet; without one the status and the message
    // are needed.
    if (session.gensee) read().catch(() => {})
    else void load()
  })
  // Stands at the end because `read` counts up `asked` at once, which must have been declared by
  // then.
  void load()

  return session
}

export type LiveSessionView = ReturnType<typeof useLiveSession>
