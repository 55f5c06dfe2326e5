import { nextTick } from 'vue'

/** What was folded at its end is far above by then: it comes back into sight. */
export async function showFolded(whole: Element): Promise<void> {
  await nextTick()
  whole.scrollIntoView({ block: 'nearest' })
}
