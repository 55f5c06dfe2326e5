/*
 * Runs the click guard on a small home page: while it is set, a link stays dead and a tap on the
 * downloads pushes their route; once off, clicks arrive again.
 */
import { expect, test, vi } from 'vitest'
import { toast } from './feedback'
import { testCache } from './offlineGuard'
import { setVm } from '../session/setVm'

vi.mock(import('./feedback'), () => ({ toast: vi.fn<typeof toast>() }) as never)

const tap = (selector: string) => document.querySelector<HTMLElement>(selector)!.click()

test('offline, the home page lets a member reach the downloads only', () => {
  const push = vi.fn<(path: string) => Promise<void>>()
  const currentRoute = { value: { name: 'home-index' } }
  setVm({ $router: { currentRoute, push }, $store: {} } as unknown as Parameters<typeof setVm>[0])
  document.body.innerHTML =
    '<div class="at-home"><a href="#/x">x</a><p class="to myDownLoad"><b>d</b></p></div>'
  const page = document.querySelector('.at-home')!
  const heard = vi.fn<() => void>()
  page.firstElementChild!.addEventListener('click', heard)

  // The same capturing listener added twice counts once, so one tap gives one toast.
  testCache(false)
  testCache(false)
  tap('a')
  expect(heard).not.toHaveBeenCalled()
  expect(push).not.toHaveBeenCalled()
  expect(toast).toHaveBeenCalledOnce()
  tap('b')
  expect(push).toHaveBeenCalledExactlyOnceWith('/profile/myDownload')

  // The guard comes off the elements it has remembered, whatever route is shown by then.
  currentRoute.value.name = 'my-download'
  testCache(true)
  tap('a')
  expect(heard).toHaveBeenCalledOnce()
})
