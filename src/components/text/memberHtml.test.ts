import { expect, test } from 'vitest'
import { memberHtml } from './textHtml'

test.each(['<img ', '<img "', '<a href="', '<br', '<', '&#', '<img src=', '<!--', '<script>'])(
  'a long text of %s keeps nobody waiting',
  (piece) => {
    const start = performance.now()
    memberHtml(piece.repeat(200_000 / piece.length))
    expect(performance.now() - start).toBeLessThan(2000)
  },
)

test.each([
  ['<p', ' a'],
  ['<p a=', '="x '],
  ['<p a', ' "'],
  ['<iframe', ' src=x'],
])('nor does a tag of %s and many times %s', (start, piece) => {
  const begun = performance.now()
  const shown = memberHtml(`${start}${piece.repeat(50_000 / piece.length)}>好`)
  expect(performance.now() - begun).toBeLessThan(2000)
  expect(shown).toContain('好')
})

test('nor do hundreds of levels, one in the other', () => {
  const level = '<span style="display:inline-block">'
  const host = document.createElement('div')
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
  ['<img src="x" onerror="steal()">', '<img src="https://learn.example.com/x" alt loading="lazy">'],
  ['1 < 2，<张三>说的', '1 &lt; 2，&lt;张三&gt;说的'],
  ['<p>讲得<b>好</b></p>', '<p>讲得<b>好</b></p>'],
  [
    '<s style="color:red">旧</s>',
    '<span style="text-decoration:line-through;"><span style="color:red;">旧</span></span>',
  ],
])('%s', (written, shown) => {
  const host = document.createElement('div')
  host.innerHTML = memberHtml(written)
  expect(host.querySelector('iframe, [onerror]')).toBeNull()
  expect(memberHtml(written)).toBe(shown)
})
