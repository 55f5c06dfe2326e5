/*
 * Draws the modules of the home page into a detached element and checks what reaches the DOM: how
 * many cards a style or layout shows, how a long navigation folds, and how contents without a name
 * get one from the back end. draw mounts one component with the real store and a memory router,
 * some makes the list items, and count counts matches of a selector. Requests are met by answer,
 * which also returns the list of addresses that were asked.
 */
import { type Component, createApp, h, nextTick, shallowReactive } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import { store } from '@/store/store'
import { answer, refused } from '../../../../tests/backEnd'
import CustomCom from '../business/CustomCom.vue'
import { businessView } from '../business/components'
import HotCAndSRecommend from './HotCAndSRecommend.vue'
import HotTemplate from './HotTemplate.vue'
import LayerTemplate from './LayerTemplate.vue'
import Navigation from './Navigation.vue'
import NewCAndSRecommend from './NewCAndSRecommend.vue'
import NewTemplate from './NewTemplate.vue'
import TeacherBillBoard from './TeacherBillBoard.vue'

/**
 * Holds the teardown of the latest draw only, so a test that draws twice has to call it in
 * between. It starts as a no-op for a test that fails before it draws.
 */
let unmount = () => {}

/**
 * The props go to h inside the render function, so a shallowReactive object redraws the component
 * when one of its fields is replaced, while a plain object stays as first drawn.
 */
function draw(component: Component, props: object): HTMLElement {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', component: {} },
      { path: '/qDetails/:id/:type', name: 'qDetails', component: {} },
    ],
  })
  // Has to come before the mount, since code outside components, such as openContent or openMore,
  // reaches the router and the store through rootVm instead of an injection.
  setVm({ $store: store, $router: router })
  const root = document.createElement('div')
  const app = createApp({ render: () => h(component, props) })
  app.use(router).mount(root)
  unmount = () => app.unmount()
  return root
}

/**
 * What make returns is spread last and so wins over the default id, name and title. some(2) gives
 * i0/n0 and i1/n1; without make the items carry nothing else.
 */
const some = <T extends object>(count: number, make: (place: number) => T = () => ({}) as T) =>
  Array.from({ length: count }, (_, place) => ({
    id: `i${place}`,
    name: `n${place}`,
    title: `n${place}`,
    ...make(place),
  }))

const count = (root: HTMLElement, selector: string) => root.querySelectorAll(selector).length

beforeEach(() => loadTexts())
afterEach(() => unmount())

// Two lines hold eight buttons. Eight entries fit as they are; with nine, the eighth place goes to
// the toggle, so n0 to n6 remain. Unfolded, the nine entries and the toggle make ten.
test('a navigation folds what goes beyond two lines', async () => {
  const entries = some(9, (place) => ({ code: `c${place}` }))
  expect(count(draw(Navigation, { itemArr: entries.slice(0, 8) }), 'button')).toBe(8)
  // The next draw replaces unmount, so the first app has to go now; afterEach would reach the
  // second one only.
  unmount()
  const root = draw(Navigation, { itemArr: entries })
  const labels = () => [...root.querySelectorAll('button')].map((one) => one.textContent)
  expect(labels()).toEqual(['n0', 'n1', 'n2', 'n3', 'n4', 'n5', 'n6', '展开'])
  root.querySelector<HTMLElement>('button:last-child')!.click()
  await nextTick()
  expect(labels()).toHaveLength(10)
  expect(labels().at(-1)).toBe('收起')
})

describe('what a style shows of its list', () => {
  // Even places become courses (0) and odd ones subjects (1), the split that isCourse makes, so a
  // list of seven holds four courses and three subjects.
  const study = (place: number) => ({ businessType: place % 2 })
  // The columns are the name of the case, the component, its props, the selector and the expected
  // count. componentsStyle comes both as a number and as a string, so both forms have to be
  // understood. Of nine lecturers five show, and four of those have null for a lecturer, which
  // mustn't keep their entry from being drawn.
  test.each<[string, Component, object, string, number]>([
    [
      'news as texts',
      NewTemplate,
      { id: 'm', componentsStyle: 1, itemArr: some(7) },
      '.news-card',
      3,
    ],
    [
      'news rows',
      NewTemplate,
      { id: 'm', componentsStyle: '2', itemArr: some(6) },
      '.news-card',
      2,
    ],
    [
      'a carousel alone',
      NewTemplate,
      { id: 'm', componentsStyle: '2', itemArr: some(4) },
      '.news-card',
      0,
    ],
    ['unknown news', NewTemplate, { id: 'm', componentsStyle: '9', itemArr: some(4) }, 'h2', 1],
    ['no news', NewTemplate, { id: 'm', componentsStyle: '1', itemArr: [] }, 'h2', 0],
    [
      'the newest, all of them',
      NewCAndSRecommend,
      { componentsStyle: 1, index: 2, itemArr: { 2: some(7, study) } },
      '.study-card',
      7,
    ],
    [
      'the newest in rows',
      NewCAndSRecommend,
      { componentsStyle: '2', index: 2, itemArr: { 2: some(7, study) } },
      '.study-row',
      4,
    ],
    [
      'the hottest of a business home',
      HotCAndSRecommend,
      { componentsStyle: '1', itemArr: some(7, study) },
      '.study-card',
      4,
    ],
    ['an unknown style', HotCAndSRecommend, { componentsStyle: 3, itemArr: some(4) }, 'h2', 0],
    ['questions', HotTemplate, { id: 'm', regionCode: 'rank-question', itemArr: some(5) }, 'li', 5],
    [
      'an unknown ranking',
      HotTemplate,
      { id: 'm', regionCode: 'rank-x', itemArr: some(5) },
      'h2',
      0,
    ],
    [
      'lecturers',
      TeacherBillBoard,
      { itemArr: some(9, (place) => ({ lecturer: place ? null : { levelName: '金牌' } })) },
      '.lecturer',
      5,
    ],
  ])('%s', (_, component, props, selector, shown) => {
    // The title stands before the props, so a case could replace it. As there is a title
    // throughout, an h2 count of 0 means that the module hides itself, not that it had nothing to
    // put in the heading.
    expect(count(draw(component, { title: 't', ...props }), selector)).toBe(shown)
  })

  // layout-1 stops at four cards and layout-2 at five, while a shorter list shows whole. An
  // unknown layout or an empty list draws no card, and then the heading has to be missing too.
  test.each([
    ['layout-1', 7, 4],
    ['layout-2', 3, 3],
    ['layout-2', 7, 5],
    ['layout-9', 7, 0],
    ['layout-1', 0, 0],
  ])('%s with %i contents', (layerType, contents, shown) => {
    const list = some(contents, (place) => ({ dataId: `d${place}`, dataType: 9 }))
    // The lists of the layout modules are keyed by place, so index 1 has to pick the list under
    // key 1.
    const props = { layerType, index: 1, homeLayoutDatas: { 1: list }, item: { id: 'm' } }
    const root = draw(LayerTemplate, props)
    expect(count(root, '.study-card')).toBe(shown)
    expect(count(root, 'h2')).toBe(shown ? 1 : 0)
  })
})

test('contents of a business home are completed as their details arrive', async () => {
  const address = 'course-study/course-info/front/find-by-ids'
  // The answer is built from the ids in the query, so the names of a and b prove that each detail
  // went to the content that asked for it.
  const asked = answer({
    [address]: ({ ids }: { ids: string }) => [{ id: ids, name: `of ${ids}` }],
  })
  // Kinds 9 and 10 come without a name and have to be looked up. The third has its own name and
  // must cause no request.
  const module = {
    name: 'customCom',
    extraParam: { appStyle: '3' },
    arrList: [
      { dataId: 'a', dataType: 9 },
      { dataId: 'b', dataType: 10 },
      { dataId: 'c', dataType: 5, name: 'own' },
    ],
  }
  const view = businessView(module, 0)!
  expect(view.is).toBe(CustomCom)
  const root = draw(view.is, view.props)
  const names = () => [...root.querySelectorAll('.study-row__name')].map((one) => one.textContent)
  // Details arrive after the first drawing, so the names are polled until they match instead of
  // being read once.
  await expect.poll(names).toEqual(['of a', 'of b', 'own'])
  expect(asked).toEqual([`${address}?ids=a`, `${address}?ids=b`])
})

// Runs through three stages: a failed lookup that is tried again, a new array around the same
// contents, and freshly read contents while the back end refuses.
test('contents of a business home get a name that got lost, and keep it while they are read anew', async () => {
  vi.useFakeTimers()
  const path = 'course-study/course-info/front/find-by-ids'
  // Makes new objects at each call, as a fresh response would, so a name written onto an earlier
  // object can't carry over by itself.
  const read = () => [{ id: 'c1', dataId: 's1', dataType: 9 }]
  const props = shallowReactive({ item: { extraParam: { appStyle: '1' } }, itemArr: read() })
  answer({ [path]: refused(2, 502) })
  const root = draw(CustomCom, props)
  await vi.advanceTimersByTimeAsync(100)
  // The card shows although its details were refused; only the name is still missing.
  expect(count(root, '.study-card')).toBe(1)
  const asked = answer({ [path]: [{ id: 's1', name: '安全生产' }] })
  await vi.advanceTimersByTimeAsync(3000)
  expect(root.textContent).toContain('安全生产')

  // A new array with the same objects triggers the watchers but brings nothing new, so the number
  // of requests has to stay at one.
  props.itemArr = [...props.itemArr]
  await vi.advanceTimersByTimeAsync(100)
  expect(asked).toHaveLength(1)
  answer({ [path]: refused(2, 502) })
  // Now the objects are new and the lookup fails, so the name can only come from what was learned
  // before.
  props.itemArr = read()
  await vi.advanceTimersByTimeAsync(100)
  expect(root.textContent).toContain('安全生产')
  vi.useRealTimers()
})
