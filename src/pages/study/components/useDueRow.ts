import { type Ref, watch } from 'vue'
import type { Scroller } from '@/components/list/scroller'
import type { Id } from '@/store/records'

/** A chapter slides open before its rows stand where they stay. */
const OPENING = 300
/** What comes before it stays in sight. */
const ABOVE = 112

/** Brings the row of the section that is due into sight, unless the member is looking around already. */
export function useDueRow(
  list: Readonly<Ref<(Scroller & { $el: HTMLElement }) | null>>,
  due: () => { section: Id | undefined; isPlaying: boolean },
): void {
  function show(): void {
    const { section, isPlaying } = due()
    const area = list.value
    if (!area || section === undefined || (!isPlaying && area.position.y)) return
    const row = area.$el.querySelector(`[data-section="${CSS.escape(String(section))}"]`)
    if (!row) return
    const { top, bottom } = area.$el.getBoundingClientRect()
    const place = row.getBoundingClientRect()
    if (place.top >= top && place.bottom <= bottom) return
    area.scrollTo({ y: area.position.y + place.top - top - ABOVE }, isPlaying)
  }
  watch(
    [() => due().section, () => due().isPlaying],
    (_now, _before, onCleanup) => {
      const opening = setTimeout(show, OPENING)
      onCleanup(() => clearTimeout(opening))
    },
    { immediate: true },
  )
}
