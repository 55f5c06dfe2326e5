/*
 * Gives back the contents of a business home with the filled fields of their detail records laid
 * over them. The contents are split by kind, each kind asks the store for its own records through
 * useDetails, and the last computed puts the results together in the order of the page.
 */
import { type ComputedRef, computed } from 'vue'
import { useDetails } from '@/components/list/useDetails'
import { KINDS, isNamed } from '@/store/home/details'
import type { ContentDetail, HomeContentItem } from '@/store/home/types'
import { filled, sameId } from '@/store/records'
import { store } from '@/store/store'

/** A business home's own contents, completed by their detail records as these arrive. */
export function useCustomContents(
  itemArr: () => HomeContentItem[],
): ComputedRef<HomeContentItem[]> {
  // Drawing the page anew makes a new list of the same contents.
  const items = computed<HomeContentItem[]>((last) => {
    const all = itemArr()
    // Returning the former array keeps the value identical, so nothing that depends on it is
    // computed again.
    return last?.length === all.length && last.every((one, place) => one === all[place])
      ? last
      : all
  })
  const details = KINDS.map((kind) => {
    const ask = async (ids: string[]) => {
      const found = await store.dispatch('getContentDetails', { kind, ids })
      // Answers stand in the order of the ids, with undefined where no record was found.
      return ids.map((id) => found.find((one) => sameId(one.id, id)))
    }
    return useDetails<HomeContentItem, ContentDetail>(
      () => items.value.filter(({ dataType }) => dataType === kind),
      ({ dataId }) => String(dataId),
      ask,
    )
  })

  return computed(() =>
    items.value.flatMap((item) => {
      // For a kind outside KINDS indexOf gives -1, so no lookup is found and the item passes
      // unchanged.
      const detail = details[KINDS.indexOf(item.dataType)]?.(item)
      const whole = { ...item, ...filled(detail ?? {}) }
      // Without a record the item stays as it came; with one it must pass isNamed, or the empty
      // array drops it.
      return detail === undefined || isNamed(whole) ? whole : []
    }),
  )
}
