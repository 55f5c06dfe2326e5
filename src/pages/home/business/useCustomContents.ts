import { type Ref, ref, watch } from 'vue'
import { detailGroups, isNamed } from '@/store/home/details'
import type { ContentDetail, HomeContentItem } from '@/store/home/types'
import { latest } from '@/store/latest'
import { filled, sameId } from '@/store/records'
import { store } from '@/store/store'

/** A business home's own contents, completed by their detail records as these arrive. */
export function useCustomContents(itemArr: () => HomeContentItem[]): Ref<HomeContentItem[]> {
  const customlist = ref<HomeContentItem[]>([])

  function merge(kind: number, details: ContentDetail[]) {
    const detailOf = ({ dataType, dataId }: HomeContentItem) =>
      dataType === kind && details.find(({ id }) => sameId(id, dataId))
    customlist.value = customlist.value
      .map((item) => ({ ...item, ...filled(detailOf(item) || {}) }))
      .filter((item) => item.dataType !== kind || isNamed(item))
  }

  function complete(items: HomeContentItem[]) {
    if (!items.length) return
    const isWanted = latest(customlist)
    customlist.value = items
    for (const group of detailGroups(items)) {
      store
        .dispatch('getContentDetails', group)
        .then((details) => isWanted() && merge(group.kind, details))
        // The contents stay as they are.
        .catch(() => {})
    }
  }

  watch(itemArr, complete, { immediate: true })
  return customlist
}
