/*
 * Mounts View on a small hash router and checks when its header, back arrow, search icon and
 * offline notice appear. The tests share `router`, the browser's history and the network flag on
 * `rootVm`, which are set afresh before each test.
 */
import { type Component, createApp, h, nextTick, ref } from 'vue'
import { type Router, createRouter, createWebHashHistory } from 'vue-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import View from './View.vue'

const blank = { render: () => null }
let router: Router

/**
 * The element stays outside the document, so tests search what is returned here. The app gets
 * whatever `router` holds at the time of the call.
 */
async function show(
  page: Component,
  props: Record<string, unknown> = {},
  slots: Record<string, () => unknown> = {},
): Promise<HTMLElement> {
  const place = document.createElement('div')
  createApp(() => h(page, props, slots))
    .use(router)
    .mount(place)
  await nextTick()
  return place
}
const back = (place: HTMLElement) =>
  place.querySelector<HTMLElement>('header button[aria-label="返回上一级"]')

beforeEach(async () => {
  // Hash history reads address and state as it is created: what an earlier test left there would
  // otherwise carry over.
  history.replaceState(null, '', '#/')
  // One test ends with this still false.
  rootVm.isConnectNetwork = true
  router = createRouter({
    history: createWebHashHistory(),
    routes: [
      { path: '/', component: blank },
      { path: '/detail', component: blank },
      { path: '/fullSearch/:type', name: 'fullSearch', component: blank },
      {
        path: '/home',
        name: 'home',
        component: blank,
        children: [
          { path: 'exam', component: blank },
          { path: 'integralMall', name: 'home-integralMall', component: blank },
        ],
      },
    ],
  })
  await router.push('/')
})

test('the first entry of the history has no way back', async () => {
  // A new router takes over the state it finds, and its first push replaces that entry instead of
  // adding one, so `back` is still null when View is mounted.
  history.replaceState({ ...history.state, back: null }, '')
  const first = createRouter({ history: createWebHashHistory(), routes: router.options.routes })
  await first.push('/')
  router = first
  expect(back(await show(View, { title: 'A' }))).toBeNull()
})

test('the arrow leaves the screen, unless the screen does so itself', async () => {
  await router.push('/detail')
  // Replaced, so that a click is counted but the route stays at /detail for the next mount.
  const leaves = vi.spyOn(router, 'back').mockImplementation(() => {})
  const heard = vi.fn()

  back(await show(View, { onBindGoBack: heard }))!.click()
  expect(heard).toHaveBeenCalledOnce()
  back(await show(View, { isStopBack: true }))!.click()
  expect(leaves).not.toHaveBeenCalled()

  back(await show(View))!.click()
  expect(leaves).toHaveBeenCalledOnce()
})

test('a search icon takes the place of the right slot', async () => {
  const place = await show(View, { type: 'course' }, { 's-right': () => 'Save' })
  expect(place.textContent).not.toContain('Save')
  place.querySelector<HTMLElement>('button[aria-label="搜索"]')!.click()
  // The router navigates asynchronously: right after the click the path is still the old one.
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/fullSearch/course'))
})

test('without a network the content is hidden and keeps what was typed', async () => {
  const place = await show(View, {}, { default: () => h('input') })
  const input = place.querySelector('input')!
  input.value = 'half a sentence'
  const content = input.parentElement!

  rootVm.isConnectNetwork = false
  await nextTick()
  expect(content.style.display).toBe('none')
  expect(place.textContent).toContain('暂无网络，请检查您的手机是否联网')
  expect(place.textContent).toContain('重新加载')

  rootVm.isConnectNetwork = true
  await nextTick()
  expect(content.style.display).toBe('')
  // It has to be the very same element: one created anew would have lost the typed text.
  expect(place.querySelector('input')).toBe(input)
  expect(place.textContent).not.toContain('重新加载')
})

test('what needs no network stays', async () => {
  rootVm.isConnectNetwork = false
  const place = await show(View, { netflag: true }, { default: () => 'Downloads' })
  // Compares the whole text, so a notice beside the content would fail, too.
  expect(place.textContent).toBe('Downloads')
})

test('the header is back when the host no longer fills the title row', async () => {
  const fills = ref(true)
  // Without the key the slot is missing altogether, which differs from a slot that renders
  // nothing.
  const page = () => h(View, { title: 'A' }, fills.value ? { title: () => 'row' } : {})
  const place = await show(page)
  expect(place.textContent).toBe('row')
  fills.value = false
  await nextTick()
  expect(place.textContent).toBe('A')
  expect(place.querySelector('header')!.className).toContain('navBg')
})

// The first two are both children of `/home`, so lying within that frame doesn't by itself decide
// about the header.
test.each([
  ['/home/exam', false],
  ['/home/integralMall', true],
  ['/detail', true],
])('at %s the frame has a header: %s', async (path, hasHeader) => {
  await router.push(path)
  const place = await show(View, { title: 'A' })
  expect(place.querySelector('header') !== null).toBe(hasHeader)
})
