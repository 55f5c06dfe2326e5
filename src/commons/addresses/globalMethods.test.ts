/*
 * Checks which host an address gets: the back end, a resource host, or the site under which others
 * open a shared page. The functions read window globals and settings at each call, so every test
 * sets these first and the hooks clear them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  clientPage,
  convertFileURL,
  convertShareUrlURL,
  getLocalBackendUrl,
  getResourceUrl,
} from './globalMethods'
import { rootVm } from '../session/setVm'

// `isPhone` is computed when `globalMethods` loads. Vitest hoists this mock above the imports, so
// the module already sees Android.
vi.mock(import('@/platform/env'), async (original) => ({ ...(await original()), isAndroid: true }))

beforeEach(() => localStorage.clear())
afterEach(() => {
  window._app_url_temp_root = ''
  window._isOpenChangeSite_ = false
  window._isOpenProxy = false
})

// The deployment's own address comes back just as configured, doubled slash included. A switched
// site gets the version by `joinPath`, with one slash; an empty version counts as included, so the
// root stays unchanged.
test.each([
  { switching: false, proxy: false, address: 'https://learn.example.com/' },
  { switching: false, proxy: true, address: 'https://learn.example.com//v920' },
  { switching: true, proxy: false, address: 'https://other.example.com' },
  { switching: true, proxy: true, address: 'https://other.example.com/v920' },
])('back end with switching $switching and proxy $proxy', ({ switching, proxy, address }) => {
  window._app_url_temp_root = 'https://other.example.com'
  window._isOpenChangeSite_ = switching
  window._isOpenProxy = proxy
  expect(getLocalBackendUrl()).toBe(address)
  // Its version is none of the client's own pages.
  expect(clientPage('#/rank')).toBe(`${address.replace(/\/*(v920)?$/, '')}/app/wechat/#/rank`)
})

test('resources come from the host that the id names', () => {
  rootVm.global = { resourceConfigs: [{ id: 'default', video: 'https://cdn.example.com' }] }
  // The empty id falls back to `default`, and whitespace is dropped from the path.
  expect(getResourceUrl('', 'video', 'a /b.mp4')).toBe('https://cdn.example.com/a/b.mp4')
  expect(getResourceUrl('', 'video', ' http://x.example.com/a b.mp4')).toBe(
    'http://x.example.com/ab.mp4',
  )
})

test('files on a phone come from the back end', () => {
  expect(convertFileURL('/a.pdf')).toBe('https://learn.example.com/a.pdf')
  // Audio and video paths stay as they are, even with a query behind the extension.
  expect(convertFileURL('/a.mp4?x=1')).toBe('/a.mp4?x=1')
})

// Without "saas" in the address, the path simply follows the share address. Otherwise the key is
// the first label of the host: `abc` goes to `shareHost`, `test1` to `shareTestHost`, and a host
// under `ownShareDomain` keeps its own origin.
test.each([
  ['https://learn.example.com/app/share', 'https://learn.example.com/app/share/#/c'],
  [
    'https://abc.saas.cn/app/share',
    'https://s.cn/saas/share/?domain=https://abc.saas.cn&key=abc#/c',
  ],
  [
    'https://test1.saas.cn/app',
    'https://t.cn/saas/share/?domain=https://test1.saas.cn&key=test1#/c',
  ],
  ['https://a.own.cn/saas', 'https://a.own.cn/saas/share/?domain=https://a.own.cn&key=a#/c'],
])('shared from %s', (site, shared) => {
  vi.stubGlobal('_domain_', site)
  const hosts = {
    shareHost: 'https://s.cn',
    shareTestHost: 'https://t.cn',
    ownShareDomain: 'own.cn',
  }
  vi.stubGlobal('deployment', { ...window.deployment, ...hosts })
  // Another deployment's member had chosen it.
  localStorage.setItem('_app_url_temp_root', 'https://old.example.com')
  // The window's switched site is empty here, so the stored one must not turn up in the result.
  expect(convertShareUrlURL('#/c')).toBe(shared)
  vi.unstubAllGlobals()
})
