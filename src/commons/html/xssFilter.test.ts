import { expect, test } from 'vitest'
import { markupOfEither, xssFilter } from './xssFilter'

test('rich texts keep their pictures and turn references into emoji', () => {
  const html = xssFilter(
    '<p class="van-overlay text-center" onclick="x()">hi &#xemoji5; &#x201C; &#xemoji99;</p>',
    'content',
  )
  expect(html).toMatch(
    /^<p class="text-center">hi <img class="emoji" style="width:23px;height:23px" src="[^"]*5\.svg[^"]*" unicode="emoji5"> &#x201C; &#xemoji99;<\/p>$/,
  )
})

test.each([
  ['<a href="javascript:alert(1)">go</a>', '<a href>go</a>'],
  ['<a href="&#106;ava\nscript:alert(1)">go</a>', '<a href>go</a>'],
  [
    '<a href="www.example.cn/a?b=1&amp;c=2">go</a>',
    '<a href="https://www.example.cn/a?b=1&amp;c=2">go</a>',
  ],
  ['<iframe src=" javascript:alert(1)"></iframe>', '<iframe src></iframe>'],
  ['<img src="/a.png" onerror="alert(1)">', '<img src="https://learn.example.com/a.png" alt>'],
  ['<section>a<script>alert(1)</script>b</section>', 'ab'],
  ['<img alt="&#xemoji1; onerror=alert(1) ">', '<img>'],
  ['', ''],
])('content: %s', (html, safe) => expect(xssFilter(html, 'content')).toBe(safe))

test.each([
  ['List<String>是什么意思？当a<b时选c & d，a<b', 'List<String>是什么意思？当a<b时选c & d，a<b'],
  ['<p style="color:red">讲得<b>好</b><br/></p>', '讲得好'],
])('a text that may be plain or markup: %s', (text, words) => {
  const page = document.createElement('p')
  page.innerHTML = xssFilter(markupOfEither(text), 'brief')
  expect(page.textContent).toBe(words)
})

test('each mode has its own whitelist', () => {
  const html = '<table><td><b style="color:red" title="t">x</b></td></table><img src="/a.png">'
  expect(xssFilter(html, 'msg')).toBe('<b style="color:red;">x</b><img>')
  expect(xssFilter(html, 'custom', { whiteList: { b: ['title'] } })).toBe('<b title="t">x</b>')
  expect(xssFilter(html)).toContain('<table><td><b>x</b>')
})
