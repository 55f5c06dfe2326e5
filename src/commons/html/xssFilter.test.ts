/*
 * Checks what the filter leaves of HTML in its various modes. Exact output is compared where
 * attributes matter; where the browser's own parsing matters, the result is put into an element,
 * whose words and elements are looked at instead. Two tests also limit the work that the filter
 * does, one by counting calls of charAt and one by time.
 */
import { expect, test, vi } from 'vitest'
import { xssFilter } from './xssFilter'

test('rich texts keep their pictures and turn references into emoji', () => {
  const html = xssFilter(
    '<p class="van-overlay text-center" onclick="x()">hi &#xemoji5; &#x201C; &#xemoji99;</p>',
    'content',
  )
  // The pattern leaves the address around the file name open. References without an emoji, such as
  // the quotation mark and number 99, stay as written.
  expect(html).toMatch(
    /^<p class="text-center">hi <img class="emoji" style="width:23px;height:23px" src="[^"]*5\.svg[^"]*" unicode="emoji5"> &#x201C; &#xemoji99;<\/p>$/,
  )
})

// A refused value leaves the bare name of its attribute behind. An emoji reference within alt
// vanishes instead of becoming a picture, whose quotes would end the attribute.
test.each([
  ['<a href="javascript:alert(1)">go</a>', '<a href>go</a>'],
  ['<a href="&#106;ava\nscript:alert(1)">go</a>', '<a href>go</a>'],
  [
    '<a href="www.example.cn/a?b=1&amp;c=2">go</a>',
    '<a href="https://www.example.cn/a?b=1&amp;c=2">go</a>',
  ],
  ['<iframe src=" javascript:alert(1)"></iframe>', '<iframe src></iframe>'],
  ['<iframe src="/a"></iframe>', '<iframe src="/a" sandbox="" allowfullscreen></iframe>'],
  [
    '<img src="/a.png" onerror="alert(1)">',
    '<img src="https://learn.example.com/a.png" loading="lazy" alt>',
  ],
  [
    '<img alt="图1.png" src="/a.png">',
    '<img alt src="https://learn.example.com/a.png" loading="lazy">',
  ],
  [
    '<audio autoplay preload=auto src="/a.mp3"></audio>',
    '<audio controls="controls" playsinline="playsinline" preload="none" src="https://learn.example.com/a.mp3"></audio>',
  ],
  ['<section>a<script>alert(1)</script>b</section>', 'ab'],
  ['<img alt="&#xemoji1; onerror=alert(1) >">', '<img alt="onerror=alert(1) &gt;">'],
  ['', ''],
])('content: %s', (html, safe) => expect(xssFilter(html, 'content')).toBe(safe))

test.each([
  ['List<String>是什么意思？当a<b时选c & d，a<b', 'List<String>是什么意思？当a<b时选c & d，a<b'],
  ['<p style="color:red">讲得<b>好</b><br/></p>', '讲得好'],
])('a text that may be plain or markup: %s', (text, words) => {
  const page = document.createElement('p')
  page.innerHTML = xssFilter(text, 'brief')
  expect(page.textContent).toBe(words)
})

test('each mode has its own whitelist', () => {
  const html = '<table><td><b style="color:red" title="t">x</b></td></table><img src="/a.png">'
  // Here b keeps its style but not its title, and the image loses its source; custom goes by the
  // list passed with it.
  expect(xssFilter(html, 'msg')).toBe('<b style="color:red;">x</b><img>')
  expect(xssFilter(html, 'custom', { whiteList: { b: ['title'] } })).toBe('<b title="t">x</b>')
  expect(xssFilter(html)).toContain('<table><td><b>x</b>')
})

test('the filter goes through the words of a text, not through a picture in it, which comes once', () => {
  const picture = `data:image/png;base64,${'A'.repeat(100_000)}`
  // Fewer than 2000 calls show that the 100,000 signs of the picture were not read one by one.
  const read = vi.spyOn(String.prototype, 'charAt')
  const html = xssFilter(`<img src="${picture}">字<img src="data:image/-0-">`, 'member')
  const { length } = read.mock.calls
  read.mockRestore()
  expect(length).toBeLessThan(2000)
  // The long picture is swapped for a word, so a second copy of it in the other image would show
  // at once.
  const shown = html.split(picture).join('picture')
  expect(shown).toBe(
    '<img src="picture" loading="lazy" alt>字<img src="data:image/" loading="lazy" alt>',
  )
})

const drawn = (html: string) => {
  const page = document.createElement('div')
  page.innerHTML = xssFilter(html, 'member')
  // An element without children counts as 1; the wrapping page is taken off again below.
  const levels = (one: Element): number => 1 + Math.max(0, ...[...one.children].map(levels))
  return {
    levels: levels(page) - 1,
    elements: page.querySelectorAll('*').length,
    text: page.textContent,
  }
}
/**
 * Each look has its own colour, because browsers reopen at most three equal ones in the next
 * paragraph. Different ones are all opened anew: 50 in each of 1000 paragraphs would make 50,000
 * elements.
 */
const styled = (count: number) =>
  Array.from({ length: count }, (_, at) => `<b style="color:#${100 + at}">`).join('')

// An li and a dd do not end each other, so 200 pairs would nest 400 deep.
test.each([
  ['items within items', '<li><dd>字'.repeat(200)],
  ['boxes', `${'<div>'.repeat(1000)}字`],
  ['looks without an end', `<p>${styled(50)}${'<p>字'.repeat(1000)}`],
])('%s stay words, but pile up no further than a phone can draw', (_, html) => {
  const { levels, elements, text } = drawn(html)
  expect(levels).toBeLessThanOrEqual(102)
  expect(elements).toBeLessThan(2000)
  expect(text).toBe(html.replace(/<[^>]*>/g, ''))
})

// An li ends the one before it, and dt and dd end each other, so these stand side by side instead
// of piling up: 1 + 200 elements, and 2 * 200.
test('a list of 200 items without ends stays whole', () => {
  expect(drawn(`<ol>${'<li>字'.repeat(200)}</ol>`).elements).toBe(201)
  expect(drawn('<dt>字<dd>词'.repeat(200)).elements).toBe(400)
})

// A shadow passes with a small blur, but not with one of 900px or three in a row.
test.each([
  ['box-shadow:0 2px 8px rgba(0,0,0,.1);', true],
  ['text-shadow:rgb(0, 0, 0) 1px 1px 2px;', true],
  ['box-shadow:inset 0 0 900px red;', false],
  ['border-radius:9px;', false],
  [`text-shadow:${Array(3).fill('0 0 1px red').join()};`, false],
  [`background:${Array(20).fill('linear-gradient(red,blue)').join()};`, false],
])("a member's style: %s", (style, isKept) => {
  const html = xssFilter(`<p style="${style}">字</p>`, 'member')
  expect(html).toBe(isKept ? `<p style="${style}">字</p>` : '<p style>字</p>')
})

test('the names of a style are known in capitals, and a word of a whole book stops no page', () => {
  const style = 'COLOR : Red; TEXT-ALIGN:Center'
  expect(xssFilter(`<p style="${style}">字</p>`, 'member')).toBe(
    '<p style="color:Red; text-align:Center;">字</p>',
  )
  // Work that grew with the square of the length would show at 100,000 letters; two seconds leave
  // room for slow machines.
  const begun = performance.now()
  xssFilter(`<p style="${'a'.repeat(100_000)}">字</p>`, 'member')
  expect(performance.now() - begun).toBeLessThan(2000)
})
