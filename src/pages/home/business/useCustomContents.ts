import { type Ref, ref, watch } from 'vue'
import { detailGroups, filled } from '@/store/home/details'
import type { ContentDetail, HomeContentItem } from '@/store/home/types'
import { latest } from '@/store/latest'
import { sameId } from '@/store/records'
import { store } from '@/store/store'

/** A business home's own contents, completed by their detail records as these arrive. */
export function useCustomContents(itemArr: () => HomeContentItem[]): Ref<HomeContentItem[]> {
  const customlist = ref<HomeContentItem[]>([])

  function merge(details: ContentDetail[]) {
    customlist.value = customlist.value.map((item) => ({
      ...item,
      ...filled(details.find(({ id }) => sameId(id, item.dataId)) ?? {}),
    }))
  }

  function complete(items: HomeContentItem[]) {
    if (!items.length) return
    const isWanted = latest(customlist)
    customlist.value = items
    for (const group of detailGroups(items)) {
      store
        .dispatch('getContentDetails', group)
        .then((details) => isWanted() && merge(details))
        // The contents stay as they are.
        .catch(() => {})
    }
  }

  watch(itemArr, complete, { immediate: true })
  return customlist
}
