import { expect, test } from 'vitest'
import { xssFilter } from './xssFilter'

const wordsOf = (text: string) => {
  const page = document.createElement('div')
  page.innerHTML = xssFilter(text, 'content')
  return page.textContent
}

test.each([
  'for y in a:\n    if x<y:\n        print(x)\n请选择：',
  'R1<R2',
  '若 x<y 且 y>z，则',
  'if a<b and c>d then e<f',
  '当a<b时选c & d，a<b',
  'List<String> 与 Map<String, Object>、vector<int>',
  'HTML 中 <title> 和 <script> 的作用',
  '<h1>',
  '1 < 2，<张三>说的，<li.na@example.com>',
])('a plain text keeps each sign: %j', (text) => expect(wordsOf(text)).toBe(text))

test.each([
  ['<p class=MsoNormal style=\'font-family:"宋体"\'>一<o:p></o:p></p>', '一'],
  ['<font face=宋体 size=2>一</font><td nowrap x:num>二</td>', '一二'],
  ['<span style="font-family:"宋体","Arial";color:red">一</span>', '一'],
  ['<![if !supportLists]>一<![endif]><math><mi>x</mi></math>', '一x'],
  ['<a href="/a"title="b">一</a><br/><IMG SRC=/a.png>', '一'],
  ['<p>一</p><p>二<span sty', '一二'],
])('what other programs write is none of its words: %s', (html, words) =>
  expect(wordsOf(html)).toBe(words),
)
