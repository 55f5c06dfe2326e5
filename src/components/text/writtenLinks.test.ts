import { type Component, createApp, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { jumpToUrl } from '@/commons/links'
import Cdesc from '../Cdesc.vue'
import NoticeCard from '../notice/NoticeCard.vue'

vi.mock('@/commons/links', () => ({ jumpToUrl: vi.fn() }))
vi.stubGlobal(
  'ResizeObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

const html = '<a href="https://example.com/rules"><b>rules</b></a>'

test.each<[string, Component, Record<string, string>, string[]]>([
  ['a description', Cdesc, { desc: html }, ['https://example.com/rules']],
  ['an announcement', NoticeCard, { noticeTitle: 'A', content: html }, []],
])('a link in %s never puts its page in the place of the client', (_, text, props, opened) => {
  vi.mocked(jumpToUrl).mockClear()
  const place = document.createElement('div')
  createApp(() => h(text, props)).mount(place)
  const click = new MouseEvent('click', { bubbles: true, cancelable: true })
  place.querySelector('b')!.dispatchEvent(click)
  expect(click.defaultPrevented).toBe(true)
  expect(vi.mocked(jumpToUrl).mock.calls.map(([address]) => address)).toEqual(opened)
})
