import { ref } from 'vue'
import { isRefusal } from '@/commons/network/http'
import { instantOf } from '@/commons/format/time'
import { usePagedList } from '@/components/list/usePagedList'
import type { ActivityItem, ActivityList, WantedActivities } from '@/store/activity/home'
import type { Page } from '@/store/records'

/** This client is none of the desktop ones. */
const config = { platform: '2' }
/** Of each source. What later pages bring may belong above what was read already: mostly there is but one. */
const PAGE_SIZE = 30
const MINUTE = 60_000

/** `sent`: a whole page as long as any source has more, as sources leave rows out; else 0. */
type Activities = Required<Pick<Page<ActivityItem>, 'items' | 'sent'>>

interface Wanted {
  page: number
  pageSize?: number
}
type Source = (wanted: WantedActivities) => Promise<ActivityList>

export const startOf = ({ startTime }: ActivityItem): number => instantOf(startTime) ?? 0

/** Live sessions name their length instead. */
export const endOf = (item: ActivityItem): number =>
  instantOf(item.endTime) ?? startOf(item) + (item.estimateDuration ?? 0) * MINUTE

export const nameOf = ({ subject, className, name }: ActivityItem): string =>
  subject || className || name || ''

export const keyOf = ({ dataType, dataGroup, id }: ActivityItem) =>
  String(id ?? '') ? `${dataGroup} ${dataType} ${id}` : undefined

/**
 * Activities of all kinds by pages. One source after the other: the first is read to its end before the
 * next one begins. A page in which only some of the kinds came says so by `isPartial`.
 */
export function useActivityPages(sources: [Source, (item: ActivityItem) => number][]) {
  const isPartial = ref(false)
  /** The last page of each source that has come to its end, since the list was begun anew. */
  let ends: number[] = []

  async function ask({ page, pageSize = PAGE_SIZE }: Wanted): Promise<Activities> {
    // Brought up to date, several pages come as one.
    if (pageSize > PAGE_SIZE) {
      const items: ActivityItem[] = []
      let sent = 0
      for (let part = 1; part <= pageSize / PAGE_SIZE; part++) {
        const found = await ask({ page: part })
        items.push(...found.items)
        sent = found.sent && part * PAGE_SIZE
      }
      return { items, sent }
    }
    if (page === 1) ends = []
    const own = ends
    const found: ActivityItem[] = []
    const failures: unknown[] = []
    let before = 0
    let hasMore = false
    for (const [place, [source, order]] of sources.entries()) {
      const end = own[place]
      if (end !== undefined && page > end) {
        before = end - 1
        continue
      }
      const wanted = { page: page - before, pageSize: PAGE_SIZE, currentTime: Date.now(), config }
      const list = await source(wanted)
      failures.push(...list.failures)
      found.push(...list.toSorted((one, other) => order(one) - order(other)))
      hasMore = !list.isLast
      if (hasMore) break
      own[place] = page
      before = page - 1
    }
    if (failures.length && !found.length) throw failures[0]
    // Who refuses has none of its kind for this member.
    const isMissing = failures.some((failure) => !isRefusal(failure))
    isPartial.value = isMissing || (page > 1 && isPartial.value)
    return { items: found, sent: hasMore ? PAGE_SIZE : 0 }
  }

  return { ...usePagedList<ActivityItem>({ pageSize: PAGE_SIZE, ask, keyOf }), isPartial }
}
