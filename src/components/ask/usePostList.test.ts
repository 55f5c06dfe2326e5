/*
 * Loads two pages of one row each, both with id 7 but of types 1 and 4, and expects both to stay:
 * the list's keys are "1 7" and "4 7".
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import type { FeedItem } from '@/store/ask/records'
import '@/store/screenModules'
import { usePostList } from './usePostList'

test('a discussion stands in its feed, also beside a post with the same id', async () => {
  const pages: FeedItem[][] = [
    [{ id: 7, businessId: 7, businessType: 1 }],
    [{ id: 7, businessId: 7, businessType: 4 }],
  ]
  let feed!: ReturnType<typeof usePostList<FeedItem>>
  // The list registers lifecycle hooks, so it has to be created within a component's setup.
  createApp({
    setup() {
      feed = usePostList({
        name: 'selDetailItems',
        pageSize: 1,
        ask: async ({ page }) => ({ items: pages[page - 1]!, recordCount: 2 }),
      })
      return () => null
    },
  }).mount(document.createElement('div'))
  await feed.loadTop()
  await feed.loadMore()
  expect(feed.items.value.map(({ businessType }) => businessType)).toEqual([1, 4])
})
