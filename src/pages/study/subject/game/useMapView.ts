import { type Ref, computed, nextTick, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { sameId } from '@/store/records'
import type { SubjectChapter } from '@/store/study/types'
import { type Stage, finishedSince, levelMap } from './levels'

/** What was there before is shown at once; what comes after this moves. In ms. */
const SETTLED = 300
/** By then the light has run up the way, and the next clouds have parted. */
const CELEBRATION = 2600

/** The levels with the member's place among them, which stays in sight. */
export function useMapView(
  root: Readonly<Ref<HTMLElement | null>>,
  chapters: () => SubjectChapter[],
) {
  const map = computed(() => levelMap(chapters()))
  const loadding = ref(false)
  const boolType = ref(false)
  /** The chapter that has just been finished. */
  const finished = shallowRef<Stage>()
  const timers = new Set<ReturnType<typeof setTimeout>>()
  const later = (step: () => void, ms: number) => void timers.add(setTimeout(step, ms))
  onBeforeUnmount(() => timers.forEach(clearTimeout))

  function showCurrent(behavior: ScrollBehavior = 'smooth'): void {
    const level = map.value.curSection ?? map.value.total.at(-1)
    const block = `[data-block="level-${CSS.escape(String(level?.id))}"]`
    root.value?.querySelector(block)?.scrollIntoView({ block: 'center', behavior })
  }

  watch(
    () => map.value.list.length > 0,
    async (isThere) => {
      if (!isThere) return
      await nextTick()
      showCurrent('auto')
      loadding.value = true
      later(() => (boolType.value = true), SETTLED)
    },
    { immediate: true },
  )

  watch(map, (now, before) => {
    if (!boolType.value) return
    const [stage] = finishedSince(before, now)
    if (stage) later(() => (finished.value = stage), CELEBRATION)
    else if (!sameId(now.curSection?.id, before.curSection?.id)) void nextTick(() => showCurrent())
  })

  function closeTip(): void {
    finished.value = undefined
    showCurrent()
  }

  return { map, loadding, boolType, finished, showCurrent, closeTip }
}
