/*
 * Checks memberHtml in two ways: that its time grows in step with the length of a text, even of
 * broken or deeply nested markup, and that it gives exactly the HTML expected for what members
 * write.
 */
import { expect, test } from 'vitest'
import { memberHtml } from './textHtml'

const PARTS = 20

function time(work: () => unknown): number {
  const begun = performance.now()
  work()
  return performance.now() - begun
}

/** Whoever reads a text anew at each sign takes twenty times as long for it as for its parts. */
function keepsPace(textOf: (length: number) => string, length: number): boolean {
  // Both sides hold the same number of signs, give or take a cut piece. Work in step with the
  // length takes about as long for either; work that grows with its square takes 20 times as long
  // for the whole. The limit of 5 lies between.
  const whole = textOf(length)
  const parts = Array.from({ length: PARTS }, () => textOf(length / PARTS))
  // What else the machine does may hold up one try, not each.
  return [1, 2, 3, 4].some(
    () => time(() => memberHtml(whole)) < 5 * time(() => parts.map(memberHtml)),
  )
}

test.each(['<img ', '<img "', '<a href="', '<br', '<', '&#', '<img src=', '<!--', '<script>'])(
  'a long text of %s keeps nobody waiting',
  (piece) => {
    expect(keepsPace((length) => piece.repeat(length / piece.length), 200_000)).toBe(true)
  },
)

test.each([
  ['<p', ' a-b'],
  ['<p a=', '="x '],
  ['<p a', ' "'],
  ['<iframe', ' src=x'],
])('nor does a tag of %s and many times %s', (start, piece) => {
  const textOf = (length: number) => `${start}${piece.repeat(length / piece.length)}>好`
  expect(keepsPace(textOf, 20_000)).toBe(true)
  expect(memberHtml(textOf(20_000))).toContain('好')
})

test('nor do hundreds of levels, one in the other', () => {
  const level = '<span style="display:inline-block">'
  const host = document.createElement('div')
  // Of 5000 levels 50 are left, and the closing tags must still match: the bold word after them
  // stands beside the spans, not inside.
  host.innerHTML = memberHtml(`${level.repeat(5000)}好${'</span>'.repeat(5000)}<b>课</b>`)
  expect(host.querySelectorAll('span')).toHaveLength(50)
  expect(host.lastElementChild!.outerHTML).toBe('<b>课</b>')
})

test.each([
  ['如果a<b就选甲，<li.na@example.com>报名', '如果a&lt;b就选甲，&lt;li.na@example.com&gt;报名'],
  ['<iframe src="https://elsewhere.example"></iframe>好课', '好课'],
  ['<IFRAME SRC="https://elsewhere.example?a=>b">', ''],
  [
    '<ifra<iframe>me src="https://elsewhere.example">',
    '&lt;iframe src="https://elsewhere.example"&gt;',
  ],
  ['<img src="x" onerror="steal()">', '<img src="https://learn.example.com/x" loading="lazy" alt>'],
  ['1 < 2，<张三>说的', '1 &lt; 2，&lt;张三&gt;说的'],
  ['<p>讲得<b>好</b></p>', '<p>讲得<b>好</b></p>'],
  [
    '<s style="color:red">旧</s>',
    '<span style="text-decoration:line-through;"><span style="color:red;">旧</span></span>',
  ],
])('%s', (written, shown) => {
  // Parsed as well as compared, since only parsing shows which elements a browser would make of
  // it.
  const host = document.createElement('div')
  host.innerHTML = memberHtml(written)
  expect(host.querySelector('iframe, [onerror]')).toBeNull()
  expect(memberHtml(written)).toBe(shown)
})
