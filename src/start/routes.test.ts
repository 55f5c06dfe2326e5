/*
 * Checks the whole route table, with the routes of the start and those that `allScreens` adds. The
 * screens must be loaded before the first test, since the tests share one router. Names, addresses
 * and menu entries are compared as whole lists, so a failure shows which ones are wrong; a table
 * of sample addresses then pins down which route wins.
 */
import { expect, test } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import router from './routes'
import { allScreens } from '@/commons/links/allScreens'
import { getExendMenu } from '@/pages/profile/main/menu'
import { screens } from './screens'

/**
 * Taken before the other screens arrive, or they would be counted twice below.
 */
const atStart = router.getRoutes().length
await allScreens()

/**
 * Nested routes count too, as `getRoutes` lists them flat.
 */
const count = (list: readonly RouteRecordRaw[]): number =>
  list.reduce((sum, route) => sum + 1 + count(route.children ?? []), 0)

test('no route takes the name of another', () => {
  // The router drops an older route when one of the same name is added, so a clash leaves the
  // total short.
  expect(router.getRoutes()).toHaveLength(atStart + count(screens))
})

test('every route is reached by an address of its own', () => {
  const lost = router
    .getRoutes()
    .filter(({ name }) => name !== 'home')
    .filter((route) => {
      // Makes a sample address: a choice takes its first word, other parameters become 7, so
      // "/a/:kind(x|y)/:id?" turns into "/a/x/7".
      const address = route.path.replace(/:\w+\((\w+)[^)]*\)/g, '$1').replace(/:\w+\??/g, '7')
      // The last match is the innermost route; another path there means that a different route
      // catches the address.
      return router.resolve(address).matched.at(-1)?.path !== route.path
    })
  expect(lost.map(({ path }) => path)).toEqual([])
})

// By it a screen is kept: its namesake would be kept along.
test('no screen has the name of another', () => {
  const names = Object.keys(import.meta.glob('../pages/**/*Screen.vue')).map((file) =>
    file.slice(file.lastIndexOf('/') + 1),
  )
  // Keeps each name that already stood at an earlier place.
  expect(names.filter((name, place) => names.indexOf(name) !== place)).toEqual([])
})

test('each entry of the personal menu opens a screen', () => {
  const entries = getExendMenu().flatMap(({ childs }) => childs)
  const lost = entries.filter(({ url }) => !router.resolve(url).matched.length)
  expect(lost.map(({ url }) => url)).toEqual([])
})

// Fixed words must win over parameters, as with "list" beside an id. Undefined stands for an
// address that no named route may take, such as one with a part too many.
test.each([
  ['/home', 'home-index'],
  ['/business-home', 'business-home'],
  ['/study/course/detail/7', 'course-detail-index'],
  ['/study/course/detail/7/1/0', 'course-detail-index'],
  ['/study/course/detail/7/1/0/2', undefined],
  ['/activity/exam/list', 'activity-exam-list'],
  ['/activity/research/list', 'activity-research-list'],
  ['/activity/research/7/0', 'activity-research-main'],
  ['/activity/research/detail/7/0', 'activity-research'],
  ['/activity/gensee/7', 'activity-gensee'],
  ['/activity/gensee/list/1', 'activity-genseeList'],
  ['/activity/gensee/transfer/7', 'activity-transfer'],
  ['/activity/gensee/create/0', 'activity-create-gensee'],
  ['/match/reply/7', 'match-reply'],
  ['/match/reply/7/title/8/1', 'matchReply'],
  ['/gameRank/1', 'gameRank'],
  ['/gameRank', undefined],
  ['/reg', undefined],
])('%s opens %s', (address, name) => {
  expect(router.resolve(address).name).toBe(name)
})
