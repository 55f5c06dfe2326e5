import { nextTick, useTemplateRef } from 'vue'
import type { Scroller } from '../list/scroller'

/**
 * For tabs that stay at the top of the `list` they stand in, right behind the mark `tabs`: brings a list
 * that takes another's place to its beginning.
 */
export function useTabsTop(): () => Promise<void> {
  const list = useTemplateRef<Scroller>('list')
  const tabs = useTemplateRef<HTMLElement>('tabs')

  return async () => {
    await nextTick()
    const y = tabs.value?.offsetTop ?? 0
    if (list.value && list.value.position.y > y) list.value.scrollTo({ y })
  }
}
