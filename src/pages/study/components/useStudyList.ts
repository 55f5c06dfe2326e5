import { computed, reactive, watch } from 'vue'
import { useRouter } from 'vue-router'
import type { Fields } from '@/commons/network/http'
import { usePagedList } from '@/components/list/usePagedList'
import { onReturn } from '@/components/view/onReturn'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import type { Id, Page } from '@/store/records'
import { store } from '@/store/store'
import type { CourseCard } from '@/store/study/types'

interface Options<Card> {
  ask: (params: Fields) => Promise<Page<Card>>
  /** Hands the cards to the store, which changes them in place. */
  share: (cards: Card[]) => void
  update: (edit: { id: Id; next: (card: CourseCard) => void }) => void
  open: (card: Card) => unknown
}

/** What was published meanwhile moves the last ones of a page to the next. */
function once<Card extends CourseCard>(cards: Card[]): Card[] {
  const ids = new Set<Id>()
  return cards.filter(({ id }) => !ids.has(id) && ids.add(id))
}

/** Courses or subjects by pages. The home tab and the screen of its own can both be alive. */
export function useStudyList<Card extends CourseCard>({ ask, share, update, open }: Options<Card>) {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  let filter: Fields = {}
  let opened: Id | undefined

  const { items, status, isLoading, isLast, loadTop, loadMore, restart } = usePagedList<Card>({
    pageSize: 20,
    ask: (wanted) => ask({ ...wanted, ...filter }),
  })

  function shareOwn() {
    if (route.value === currentRoute.value) share(items.value)
  }
  watch(items, shareOwn, { flush: 'sync' })

  async function refreshOpened(id: Id) {
    const [progress] = await store.dispatch('getCourseListProgress', [id])
    if (!progress) return
    update({ id, next: (card) => void (card.finishStatus = Number(progress.finishStatus)) })
  }
  onReturn(() => {
    shareOwn()
    // The former state is no worse than none.
    if (opened !== undefined) refreshOpened(opened).catch(() => {})
    opened = undefined
  })

  restart()

  return {
    // The very records that the store changes in place.
    cards: computed(() => once(reactive(items.value) as Card[])),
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
      opened = card.id
      void open(card)
    },
  }
}
