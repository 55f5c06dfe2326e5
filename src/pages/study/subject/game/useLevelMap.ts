import { ref, shallowRef, watch } from 'vue'
import { useRouter } from 'vue-router'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'
import { onReturn } from '@/components/view/onReturn'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { latest } from '@/store/latest'
import { sameId } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { SubjectChapter, SubjectItem } from '@/store/study/types'
import { openSubjectItem } from '../openSubjectItem'
import { isReached, levelMap } from './levels'

/** The levels of the subject that the route names, and what opens behind them. */
export function useLevelMap() {
  const router = useRouter()
  const route = useOwnRoute()
  const subjectId = String(route.value.params.id)
  const chaptersList = shallowRef<SubjectChapter[]>()
  const statusLoad = ref<LoadStatus>('loading')
  /** The item that is played over the map. Back closes it, and a reload keeps it. */
  const played = shallowRef<SubjectItem>()

  async function load(): Promise<void> {
    const isWanted = latest(chaptersList)
    if (!chaptersList.value) statusLoad.value = 'loading'
    try {
      const chapters = await store.dispatch('getSubjectProgress', subjectId)
      if (isWanted()) chaptersList.value = chapters
      statusLoad.value = 'notDatas'
    } catch (failure) {
      if (isWanted()) statusLoad.value = statusAfter(failure)
    }
  }
  void load()

  async function showPlayed(): Promise<void> {
    const isWanted = latest(played)
    const { item: id } = route.value.query
    const chapters = chaptersList.value ?? []
    const found = chapters
      .flatMap((one) => one.courseChapterSections)
      .find((item) => sameId(item.id, String(id)) && isReached(levelMap(chapters), item))
    const isClosed = played.value && !found
    if (isClosed) void load()
    if (sameId(found?.id, played.value?.id)) return
    // An address may lead to an item without a tap on it. Why it stays closed, the member has been told.
    const isOpen =
      !found ||
      (await register().then(
        () => true,
        () => false,
      ))
    if (isOpen && isWanted()) played.value = found
  }
  watch([() => route.value.query.item, chaptersList], showPlayed)

  onReturn(load)
  onNetworkReturn(() => {
    if (!chaptersList.value) void load()
  })
  // The last report of a player is answered after it has closed.
  watch(
    () => store.state.study.lastCounted,
    ({ courseId }) => {
      if (sameId(courseId, subjectId) && !played.value) void load()
    },
  )

  let isRegistered = false
  let isOpening = false

  /** Whoever isn't registered yet is so before the first item opens. */
  async function register(): Promise<void> {
    if (isRegistered) return
    const known = await store.dispatch('hasRegister', subjectId).catch(() => undefined)
    if (!known?.hasRegister) await store.dispatch('gameRegister', subjectId)
    isRegistered = true
  }

  async function open(item: SubjectItem): Promise<void> {
    if (isOpening) return
    isOpening = true
    const isHere = staying()
    try {
      await register()
      if (!isHere()) return
      const { lessonLocation } = item.progress ?? {}
      const isPlayed = await openSubjectItem({ ...item, lessonLocation }, subjectId)
      if (!isPlayed) return
      // After a reload that couldn't open it the address names it already.
      if (sameId(String(route.value.query.item), item.id)) await showPlayed()
      else await router.push({ query: { ...route.value.query, item: item.id } })
    } catch {
      // The member has been told why.
    } finally {
      isOpening = false
    }
  }

  return { subjectId, chaptersList, statusLoad, played, load, open }
}
