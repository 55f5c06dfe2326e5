/*
 * Mounts directives in a small app on fake timers and checks what they do to their element. `show`
 * sets the content as HTML, registers the directives and returns the element with a way to unmount
 * it; `field` builds on it with a made-up box and a spy for scrolling. Time moves only when a test
 * advances it, so counts at a given moment are exact.
 */
import { createApp, h, resolveDirective, withDirectives } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { register } from '.'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

function show(name: string, content: string, value?: unknown, tag = 'p') {
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp({
    render: () =>
      withDirectives(h(tag, { innerHTML: content }), [[resolveDirective(name)!, value]]),
  })
  register(app)
  app.mount(page)
  return { element: page.firstElementChild as HTMLElement, leave: () => app.unmount() }
}

// 1001 is above 1000 and steps by 30, so 31 shows after one pause of 20 ms. 300000 is over the
// limit and the empty text falls back on the value 0; both show at once without a timer.
test.each([
  { content: '30', after: 100, first: '2', end: '30' },
  { content: '60', after: 20, first: '4', end: '60' },
  { content: '1001', after: 20, first: '31', end: '1001' },
  { content: '300000', after: 0, first: '300000', end: '300000' },
  { content: '', after: 0, first: '0', end: '0' },
])('counts up to "$content"', ({ content, after, first, end }) => {
  const { element } = show('incrementByAnimate', content, 0)
  vi.advanceTimersByTime(after)
  expect(element.textContent).toBe(first)
  vi.runAllTimers()
  expect(element.textContent).toBe(end)
})

test('stops counting with its screen', () => {
  const { leave } = show('incrementByAnimate', '50')
  leave()
  expect(vi.getTimerCount()).toBe(0)
})

test.each([
  ['45', '0h45min'],
  ['60', '1h0min'],
  ['135', '2h15min'],
  ['n/a', 'n/a'],
])('%s minutes read %s', (minutes, text) =>
  expect(show('hourMin', minutes).element.textContent).toBe(text),
)

test('markup leaves its words, and escaped markup stays escaped', () => {
  const { element } = show('simpleText', '<b>bold</b> &lt;img src=x&gt;')
  expect(element.innerHTML).toBe('bold &lt;img src=x&gt;')
})

test('a bar loses its transition class when it has arrived', () => {
  const { element } = show('widthByAnimate', '', 40)
  expect([element.style.width, element.className]).toEqual(['40%', 'directives-to-width'])
  // The event is sent by hand, as the test doesn't wait for a real transition.
  element.dispatchEvent(new Event('transitionend'))
  expect(element.className).toBe('')
  // A left position of 0 isn't eased, so no style is set at all.
  expect(show('leftByAnimate', '', 0).element.getAttribute('style')).toBeNull()
})

function field(bottom: number, width = 100) {
  const shown = show('scrollToView', '', undefined, 'input')
  const box = { width, height: 20, bottom, right: width } as DOMRect
  vi.spyOn(shown.element, 'getBoundingClientRect').mockReturnValue(box)
  shown.element.scrollIntoView = vi.fn<() => void>()
  return shown
}

test('a field is kept in view until it loses the focus, is seen, or goes', () => {
  const below = field(window.innerHeight + 50)
  const other = field(window.innerHeight + 50)
  const visible = field(20)
  const tooWide = field(20, window.innerWidth + 1)

  below.element.focus()
  vi.advanceTimersByTime(900)
  // 900 ms hold three ticks of 300, and the box stays below the window, so scrolling goes on.
  expect(below.element.scrollIntoView).toHaveBeenCalledTimes(3)
  other.element.focus()
  vi.advanceTimersByTime(300)
  // The new focus took over the one shared timer, so the first field's count stays at 3.
  expect(below.element.scrollIntoView).toHaveBeenCalledTimes(3)
  other.leave()
  expect(vi.getTimerCount()).toBe(0)

  for (const { element } of [visible, tooWide]) {
    element.focus()
    vi.advanceTimersByTime(900)
    // One field is in full view and the other can never be, so both stop after their first scroll.
    expect(element.scrollIntoView).toHaveBeenCalledOnce()
  }
})
