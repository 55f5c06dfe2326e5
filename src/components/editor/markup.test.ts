/*
 * Checks the way of a stored text into the editor and back. What readers see must survive both
 * conversions, and a link whose visible address was edited must lead to the new address, while
 * other links keep their targets.
 */
import { expect, test } from 'vitest'
import { fromEditor, toEditor } from './markup'

test('an emoji of a stored text survives the editor', () => {
  const stored = '<p>好&#xemoji5;&amp;&#20013;</p>'
  const shown = new DOMParser().parseFromString(toEditor(stored), 'text/html').body
  // The emoji's code is no valid character reference, so the editor has to show it letter by
  // letter, whereas the ampersand and the numbered character are decoded as usual.
  expect(shown.textContent).toBe('好&#xemoji5;&中')
  expect(fromEditor(shown.innerHTML)).toBe('<p>好&#xemoji5;&amp;中</p>')
})

test('an empty line is one line, here and for readers', () => {
  const stored = '<p>一</p><p><br></p><p>二</p>'
  // The editor gets an empty paragraph without the break; the break returns on the way back, since
  // readers would otherwise see no line there.
  expect(toEditor(stored)).toBe('<p>一</p><p></p><p>二</p>')
  expect(fromEditor(toEditor(stored))).toBe(stored)
})

// Some keyboards put the narrow space U+2006 between letters while a word is being composed.
test('a word whose letters the keyboard parts is stored as one', () => {
  expect(fromEditor('<p>p\u2006d\u2006c\u2006a</p>')).toBe('<p>pdca</p>')
})

/**
 * The paragraph stays open, so that a case can add text right behind the link.
 */
const link = (target: string, text: string) => `<p>见<a rel="nofollow" href="${target}">${text}</a>`
const PAGE = 'https://x.cn/page?a=1&amp;ticket=ab12'

test.each([
  ['a part of it was deleted', link(PAGE, 'https://x.cn/page?a=1'), 'https://x.cn/page?a=1'],
  ['its middle was corrected', link(PAGE, 'https://x.cn/pages?a=1'), 'https://x.cn/pages?a=1'],
  [
    'its end was typed anew',
    `${link(PAGE, 'https://x.cn/page?a=')}2&amp;b=3。`,
    'https://x.cn/page?a=2&amp;b=3',
  ],
  ['its host was typed anew', `${link(PAGE, 'https://')}y.cn, y.com`, 'https://y.cn'],
  ['it is bold', link(PAGE, '<strong>https://x.cn/</strong>b'), 'https://x.cn/b'],
  ['it has no scheme', link('http://www.x.cn/a', 'www.x.cn/b'), 'http://www.x.cn/b'],
  ['it is for mail', `${link('mailto:li@x.com', 'li@x')}.cn`, 'mailto:li@x.cn'],
  ['a date follows what was left', `${link(PAGE, 'https://x.cn/page')}3月5日`, 'https://x.cn/page'],
])('a corrected address leads where it says: %s', (_, written, target) => {
  const stored = fromEditor(written)
  expect(stored).toContain(` href="${target}">`)
  // With the tags removed, both texts must be equal: the correction may change targets, but no
  // visible word.
  expect(stored.replace(/<[^>]*>/g, '')).toBe(written.replace(/<[^>]*>/g, ''))
  // Storing the result once more changes nothing, so repeated edits don't move a target any
  // further.
  expect(fromEditor(stored)).toBe(stored)
})

// Shortened addresses, other schemes, a bare scheme and names that merely look like a host, such
// as "Node.js", are no corrections.
test.each([
  `${link('https://x.cn/live', 'https://x.cn/live')}3月5日`,
  `${link('https://x.cn/live/', 'https://x.cn/live')}3月5日`,
  link(PAGE, 'https://x.cn/pa…'),
  link(PAGE, 'https://x.cn/pa...'),
  link(PAGE, 'https://x.cn/page（点击进入）'),
  link(PAGE, 'https://x.cn/" onclick="a()'),
  link(PAGE, 'javascript:a()'),
  link(PAGE, 'https://'),
  link(PAGE, 'li@x.cn'),
  link('https://nodejs.org/', 'Node.js'),
  `${link(PAGE, '<img src="a.png">')}https://y.cn`,
])('a link that names no other address keeps its target: %s', (written) => {
  expect(fromEditor(written)).toBe(written)
})
