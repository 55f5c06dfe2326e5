import { computed, reactive, watch } from 'vue'
import { useRouter } from 'vue-router'
import type { Fields } from '@/commons/network/http'
import { usePagedList } from '@/components/list/usePagedList'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { latest } from '@/store/latest'
import { type Id, type Page, sameId } from '@/store/records'
import { store } from '@/store/store'
import type { CourseCard } from '@/store/study/types'

interface Options<Card> {
  ask: (params: Fields) => Promise<Page<Card>>
  /** Hands the cards to the store, which changes them in place. */
  share: (cards: Card[]) => void
  update: (edit: { id: Id; next: (card: CourseCard) => void }) => void
  open: (card: Card) => unknown
}

/** Courses or subjects by pages. The home tab and the screen of its own can both be alive. */
export function useStudyList<Card extends CourseCard>({ ask, share, update, open }: Options<Card>) {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  let filter: Fields = {}
  /** Courses whose state may have changed since the list came. */
  const outdated = new Set<string>()

  const { items, status, isLoading, isLast, loadTop, loadMore, restart } = usePagedList<Card>({
    pageSize: 20,
    ask: (wanted) => ask({ ...wanted, ...filter }),
  })

  const isInFront = () => route.value === currentRoute.value
  const shareOwn = () => isInFront() && share(items.value)
  watch(items, shareOwn, { flush: 'sync' })

  /** Of what was studied, and where the list doesn't tell it. */
  async function readStates(): Promise<void> {
    const isUnknown = ({ id, finishStatus }: Card) =>
      typeof finishStatus !== 'number' || outdated.has(String(id))
    const ids = items.value.filter(isUnknown).map(({ id }) => id)
    if (!ids.length || !isInFront()) return
    const isWanted = latest(outdated)
    const records = await store.dispatch('getCourseListProgress', ids)
    // The store holds the cards of the list in front; this one asks again once it is there.
    if (!isWanted() || !isInFront()) return
    for (const id of ids) {
      const record = records.find((one) => sameId(one.courseId ?? one.id, id))
      update({ id, next: (card) => void (card.finishStatus = record?.finishStatus ?? 0) })
      outdated.delete(String(id))
    }
  }
  onReturn(shareOwn)
  // The last minutes of a course are counted after the member has come back from it: then it asks once more.
  watch(
    () => store.state.study.lastCounted,
    ({ courseId = '' }) => outdated.add(String(courseId)),
  )
  useAside(readStates, {
    of: () => (items.value.length ? items.value : undefined),
    afterBack: true,
  })

  restart()

  return {
    // The very records that the store changes in place.
    cards: computed(() => reactive(items.value) as Card[]),
    loading: isLoading,
    loadMoreNot: isLast,
    statusLoad: status,
    loadTop,
    loadMore,
    getList(wanted: Fields) {
      filter = wanted
      restart()
    },
    toCard(card: Card) {
      outdated.add(String(card.id))
      void open(card)
    },
  }
}
