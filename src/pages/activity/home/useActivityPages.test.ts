/*
 * Checks that paging through two sources in turn loses, repeats and mixes up nothing, and that
 * failures alone don't pass for an empty list. The sources are made up in memory and cut their
 * rows into pages as asked.
 */
import { expect, test } from 'vitest'
import type { ActivityItem, ActivityList, WantedActivities } from '@/store/activity/home'
import { useActivityPages } from './useActivityPages'

/** A source with so many activities, the first of which it may leave out. */
function source(dataGroup: 0 | 1, count: number, hidden = 0) {
  const items = Array.from({ length: count }, (_, id) => ({ id, dataType: 2, dataGroup }))
  const asked: number[] = []
  const read = async ({ page, pageSize }: WantedActivities): Promise<ActivityList> => {
    asked.push(page)
    const found = items.slice((page - 1) * pageSize, page * pageSize) as ActivityItem[]
    // Counts hidden rows too: a page may come short, such as 28 of 30 with two hidden, without
    // being the last.
    const isLast = page * pageSize >= count
    const shown = found.filter(({ id }) => Number(id) >= hidden)
    return Object.assign(shown, { isLast, failures: [] as unknown[] })
  }
  return { asked, read }
}

// With 75 and 39, page 3 brings the last 15 of the first source and 30 of the second, and page 4
// the other 9. With 60 and 30 both end exactly on a full page.
test.each([
  [0, 0],
  [3, 4],
  [75, 39],
  [60, 30],
  [75, 39, 2],
])('%i in progress all come before the %i that are to come', async (now, later, hidden = 0) => {
  const running = source(0, now, hidden)
  const soon = source(1, later)
  const order = ({ id }: ActivityItem) => Number(id)
  const pages = useActivityPages([
    [running.read, order],
    [soon.read, order],
  ])
  await pages.loadTop()
  // The limit of turns ends the loop even if the list never reports its end; the longest case
  // needs four pages.
  for (let turn = 0; turn < 9 && !pages.isLast.value; turn++) await pages.loadMore()
  const shown = pages.items.value.map(({ dataGroup, id }) => `${dataGroup} ${id}`)
  const all = (group: number, count: number) =>
    Array.from({ length: count }, (_, id) => `${group} ${id}`)
  expect(shown).toEqual([...all(0, now).slice(hidden), ...all(1, later)])
  // No page of the later source was asked for twice.
  expect(new Set(soon.asked).size).toBe(soon.asked.length)
})

test('nothing but failures is no empty list', async () => {
  const failed = async () =>
    Object.assign([] as ActivityItem[], { isLast: true, failures: [new Error('500')] })
  const pages = useActivityPages([[failed, () => 0]])
  await pages.loadTop()
  expect(pages.status.value).toBe('loadError')
})
