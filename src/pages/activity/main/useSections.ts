/*
 * Loads the first activities of four kinds side by side and keeps each kind in a section of its
 * own, so that one can fail without emptying the others. `load` asks for one status and remembers
 * it for later refreshes. The computed values sum up the sections for the screen, and answers to
 * an outdated `load` are dropped.
 */
import { computed, reactive } from 'vue'
import { isRefusal } from '@/commons/network/http'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import type { ListedClass, ListedExam, ListedResearch } from '@/store/activity/activityLists'
import type { LiveSession } from '@/store/activity/genseeTypes'
import { askForMissing } from '@/components/status/useAside'
import { onOutdated } from '@/components/view/onReturn'
import { latest } from '@/store/latest'
import { listOf } from '@/store/records'
import { store } from '@/store/store'

/** Of each kind but the live sessions. */
const LISTNUM = 5

/**
 * `hasFailed` speaks of the last answer alone: rows from an earlier one may still be there beside
 * it.
 */
interface Section<T> {
  items: T[]
  hasFailed: boolean
}
const section = <T>(): Section<T> => ({ items: [], hasFailed: false })

/** The first activities of every kind, in progress, to come or over. */
export function useSections() {
  const sections = reactive({
    live: section<LiveSession>(),
    class: section<ListedClass>(),
    exam: section<ListedExam>(),
    questionnaire: section<ListedResearch>(),
  })
  // These are the reactive sections themselves, not copies, so changes made through `all` reach
  // the screen.
  const all = Object.values(sections)
  const reading = reactive({ isLoading: false, status: 0 })

  const actsDataSize = computed(() => all.reduce((sum, { items }) => sum + items.length, 0))
  const hasFailed = computed(() => all.some((one) => one.hasFailed))
  // 'notDatas' comes with filled sections too; whether there are rows is told by `actsDataSize`.
  // If exams fail while the others bring 5, 2 and 0 rows, the size is 7 and the status
  // 'loadError'.
  const statusLoad = computed((): LoadStatus => {
    if (reading.isLoading) return 'loading'
    return hasFailed.value ? 'loadError' : 'notDatas'
  })

  async function load(status = reading.status): Promise<void> {
    askForMissing()
    const isLatest = latest(sections)
    // Has to precede the assignment below, which makes both statuses equal. A refresh of the same
    // status keeps its rows on show while loading.
    if (status !== reading.status) for (const one of all) one.items = []
    Object.assign(reading, { status, isLoading: true })

    async function fill<T>(place: Section<T>, asked: Promise<T[]>): Promise<void> {
      // Who refuses has none of its kind for this member.
      const found = await asked.catch((failure) => (isRefusal(failure) ? [] : undefined))
      // A later `load` has begun, perhaps for another status, and this answer would overwrite its
      // rows.
      if (!isLatest()) return
      // What is shown outlives a failed refresh.
      if (found) place.items = found
      place.hasFailed = !found
    }
    const wanted = { pageNum: 1, size: LISTNUM, status }
    // Asked for by status alone, without page or size, hence not bound to `LISTNUM`.
    const lives = store.dispatch('getGenseeAction', status).then(listOf)
    await Promise.all([
      fill(sections.live as Section<LiveSession>, lives),
      fill(sections.class as Section<ListedClass>, store.dispatch('getClassRows', wanted)),
      fill(sections.exam as Section<ListedExam>, store.dispatch('getExamDataListAction', wanted)),
      fill(
        sections.questionnaire as Section<ListedResearch>,
        store.dispatch('getResearchDataListAction', wanted),
      ),
    ])
    // An overtaken call leaves the flag alone, as the later one is still loading.
    if (isLatest()) reading.isLoading = false
  }

  // Called without arguments, so it reads the status loaded last.
  onOutdated(() => load())

  return { sections, reading, actsDataSize, hasFailed, statusLoad, load }
}
