/*
 * Mounts the status component into a detached element and reads back the text and buttons it draws
 * for a status. The texts are loaded before the tests are set up, as the expected words depend on
 * them. Only the network test puts its element into the document, because there it matters whether
 * the screen is shown.
 */
import { createApp, h } from 'vue'
import { expect, test, vi } from 'vitest'
import StatusComponents from './StatusComponents.vue'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { loadTexts } from '@/i18n'

await loadTexts()

function show(status: LoadStatus | '', loadAgianFn?: () => void, refreshes = false): HTMLElement {
  const place = document.createElement('div')
  createApp(() => h(StatusComponents, { status, loadAgianFn, refreshes })).mount(place)
  return place
}

// `textContent` joins message and button without a space, so a row ends in the button's words. A
// refusal with words of its own shows them, as 60110 does; 99 falls back to those of `loadError`.
test.each<[LoadStatus | '', string]>([
  ['loadError', '加载失败重新加载'],
  ['notWifi', '暂无网络，请检查您的手机是否联网重新加载'],
  ['gone', '内容已下架或不存在返回'],
  ['notDatas', '暂无内容'],
  ['notDatas-notText', ''],
  ['noPower', '您没有权限查看该赛事返回'],
  ['noResources', '该资源已不存在返回'],
  ['refused 60110', '您不是班级学员，无权查看返回'],
  ['refused 99', '加载失败重新加载'],
  ['loading', ''],
  ['', ''],
  ['unheard of' as LoadStatus, ''],
])('"%s" with a retry says "%s"', (status, text) => {
  expect(show(status, vi.fn()).textContent).toBe(text)
})

test('offers to try again only where the screen can', () => {
  expect(show('loadError').querySelector('button')).toBeNull()
  const retry = vi.fn()
  show('loadError', retry).querySelector('button')!.click()
  expect(retry).toHaveBeenCalledOnce()
})

test('an empty list can be asked anew, and a failed one in one way', () => {
  const refresh = vi.fn()
  show('notDatas', refresh, true).querySelector('button')!.click()
  expect(refresh).toHaveBeenCalledOnce()
  expect(show('loadError', refresh, true).querySelectorAll('button')).toHaveLength(1)
})

test('tries again by itself once the network is back, unless its screen is put aside', () => {
  const retry = vi.fn()
  const place = show('notWifi', retry)
  window.dispatchEvent(new Event('online'))
  // Still outside the document, the screen counts as put aside.
  expect(retry).not.toHaveBeenCalled()
  document.body.append(place)
  window.dispatchEvent(new Event('online'))
  expect(retry).toHaveBeenCalledOnce()
  place.remove()
})
