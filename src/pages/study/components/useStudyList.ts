import { computed, reactive, watch } from 'vue'
import { useRouter } from 'vue-router'
import type { Fields } from '@/commons/network/http'
import { usePagedList } from '@/components/list/usePagedList'
import { useAside } from '@/components/status/useAside'
import { onReturn, onVisit } from '@/components/view/onReturn'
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
  /** Behind the list, any course may be begun, completed or given up: by a link, by the member's own lists. */
  let isOutdated = false

  const { items, status, isLoading, isLast, loadTop, loadMore, restart } = usePagedList<Card>({
    pageSize: 20,
    ask: (wanted) => ask({ ...wanted, ...filter }),
  })

  const isInFront = () => route.value === currentRoute.value
  const shareOwn = () => isInFront() && share(items.value)
  watch(items, shareOwn, { flush: 'sync' })

  /** Anew, or where the list doesn't tell them. */
  async function readStates(): Promise<void> {
    // A return is told here first, or below.
    await Promise.resolve()
    const isUnknown = ({ finishStatus }: Card) => isOutdated || typeof finishStatus !== 'number'
    const ids = items.value.filter(isUnknown).map(({ id }) => id)
    if (!ids.length || !isInFront()) return
    const isWanted = latest(readStates)
    const records = await store.dispatch('getCourseListProgress', ids)
    // The store holds the cards of the list in front; this one asks again once it is there.
    if (!isWanted() || !isInFront()) return
    for (const id of ids) {
      const record = records.find((one) => sameId(one.courseId ?? one.id, id))
      update({ id, next: (card) => void (card.finishStatus = record?.finishStatus ?? 0) })
    }
    isOutdated = false
  }
  onReturn(shareOwn)
  // On any other way here the list itself comes anew.
  onVisit((way) => (isOutdated ||= way === 'back'))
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
    toCard: open,
  }
}
