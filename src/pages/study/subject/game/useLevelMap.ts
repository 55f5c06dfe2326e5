import { computed, ref, shallowRef, watch } from 'vue'
import { useRouter } from 'vue-router'
import { toast } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { useInFront } from '@/components/view/useInFront'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { askForFinished } from '@/store/own/finished'
import { type Id, sameId } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import { standingsOf } from '@/store/study/subjectItems'
import type { SubjectChapter, SubjectItem } from '@/store/study/types'
import { openSubjectItem } from '../openSubjectItem'
import { barrierOf, isPassed, levelMap } from './levels'

/** The levels of the subject that the route names, and what opens behind them. */
export function useLevelMap() {
  const router = useRouter()
  const route = useOwnRoute()
  const isInFront = useInFront()
  const subjectId = String(route.value.params.id)
  const chaptersList = shallowRef<SubjectChapter[]>()
  const statusLoad = ref<LoadStatus>('loading')
  const { answer: info } = useAside(() => store.dispatch('getSubjectInfo', subjectId))
  /** Until it is known, each level waits for the one before. */
  const isOrdered = computed(() => !info.value || info.value.learnSequence === 1)
  /** The item that is played over the map. Back closes it, and a reload keeps it. */
  const played = shallowRef<SubjectItem>()

  /** Resolves with whether the levels are as the back end has them now. */
  async function load(): Promise<boolean> {
    const isWanted = latest(chaptersList)
    if (!chaptersList.value) statusLoad.value = 'loading'
    try {
      const chapters = await store.dispatch('getSubjectProgress', subjectId)
      if (isWanted()) {
        chaptersList.value = chapters
        askForFinished(standingsOf(chapters), load)
      }
      statusLoad.value = 'notDatas'
      return isWanted()
    } catch (failure) {
      if (isWanted()) statusLoad.value = statusAfter(failure)
      return false
    }
  }
  void load()

  const itemOf = (id: unknown) =>
    (chaptersList.value ?? [])
      .flatMap((one) => one.courseChapterSections)
      .find((item) => sameId(item.id, String(id)))

  async function showPlayed(): Promise<void> {
    const isWanted = latest(played)
    const { item: id } = route.value.query
    const chapters = chaptersList.value ?? []
    const named = itemOf(id)
    const isOpenNow = (item: SubjectItem) =>
      sameId(item.id, played.value?.id) || !barrierOf(levelMap(chapters), item, isOrdered.value)
    const found = named && isOpenNow(named) ? named : undefined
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
  watch([() => route.value.query.item, chaptersList, isOrdered], showPlayed)

  onReturn(load)
  onNetworkReturn(() => {
    if (!chaptersList.value) void load()
  })
  /** The recording that was played to its end last. */
  let endedId: Id | undefined
  const playerEnded = () => (endedId = played.value?.id)
  // The last report of a player is answered after it has closed.
  watch(
    () => store.state.study.lastCounted,
    async ({ courseId }) => {
      if (!sameId(courseId, subjectId) || played.value) return
      const item = endedId
      endedId = undefined
      if (!(await load()) || item === undefined || !isInFront.value) return
      const level = itemOf(item)
      // Played too fast, it hasn't been studied for long enough.
      if (level && !isPassed(level)) void toast(texts.studyStrings.stage.notYet)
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

  return { subjectId, chaptersList, isOrdered, statusLoad, played, playerEnded, load, open }
}
