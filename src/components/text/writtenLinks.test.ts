/*
 * Mounts components that show written HTML, clicks inside their link and checks two things: the
 * browser's own navigation is prevented, and jumpToUrl, replaced by a mock, gets just the
 * addresses listed.
 */
import { type Component, createApp, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { jumpToUrl } from '@/commons/links/links'
import Cdesc from './Cdesc.vue'
import NoticeCard from '../notice/NoticeCard.vue'

vi.mock('@/commons/links/links', () => ({ jumpToUrl: vi.fn() }))
vi.stubGlobal(
  'ResizeObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

// An empty list means that the click is swallowed: prevented, and handed to nobody.
test.each<[string, Component, object, string[]]>([
  ['a description', Cdesc, { desc: '<a href="https://x.cn/"><b>x</b></a>' }, ['https://x.cn/']],
  [
    'one without a scheme',
    Cdesc,
    { desc: '<a href="www.x.cn"><b>x</b></a>' },
    ['https://www.x.cn/'],
  ],
  ['a script', Cdesc, { desc: '<a href="javascript:x()"><b>x</b></a>' }, []],
  ['a mark within the text', Cdesc, { desc: '<a href="#part"><b>x</b></a>' }, []],
  ['an announcement', NoticeCard, { noticeTitle: 'A', content: '<a href="/x"><b>x</b></a>' }, []],
])('a link in a text never puts its page in the place of the client: %s', (_, text, props, to) => {
  // All cases share this mock, so calls of the case before would be counted too.
  vi.mocked(jumpToUrl).mockClear()
  const place = document.createElement('div')
  createApp(() => h(text, props)).mount(place)
  // It starts on the `b` and has to bubble up to the link; unless cancelable, `defaultPrevented`
  // would stay false.
  const click = new MouseEvent('click', { bubbles: true, cancelable: true })
  place.querySelector('b')!.dispatchEvent(click)
  expect(click.defaultPrevented).toBe(true)
  expect(vi.mocked(jumpToUrl).mock.calls.map(([address]) => address)).toEqual(to)
})
