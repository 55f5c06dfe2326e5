/*
 * Checks which "<" stay words and which begin tags, in plain texts, questions and the markup of
 * other programs. Each sample goes through withoutLoneSigns and then xssFilter, and the words a
 * page would show are compared: a sign wrongly taken for a tag would swallow some of them.
 */
import { expect, test } from 'vitest'
import { withoutLoneSigns } from './loneSigns'
import { xssFilter } from './xssFilter'

function wordsOf(text: string, isQuestion?: boolean) {
  const page = document.createElement('div')
  page.innerHTML = xssFilter(withoutLoneSigns(text, isQuestion), 'content')
  return page.textContent
}

test.each([
  'for y in a:\n    if x<y:\n        print(x)\n请选择：',
  'R1<R2',
  '若 x<y 且 y>z，则',
  'if a<b and c>d then e<f',
  '当a<b时选c & d，a<b',
  'List<String> 与 Map<String, Object>、vector<int>',
  'SELECT name FROM a WHERE x<>1 AND y<5',
  '按<Enter>键、<Page Up>键或<Ctrl>+<F5>，填写<user name>',
  'HTML 中 <title> 和 <script> 的作用',
  '<h1>',
  '<a href>',
  '<table border>',
  '<font color>',
  '1 < 2，<张三>说的，<li.na@example.com>',
])('a plain text keeps each sign: %j', (text) => {
  expect(wordsOf(text)).toBe(text)
  expect(wordsOf(text, true)).toBe(text)
})

// Without isQuestion these would lose words: S, span, div and li are among the tags that may stand
// without an end, and an empty pair passes as markup.
test.each([
  '<Ctrl>+<S>',
  '<b></b>',
  '<a href=""></a>',
  'HTML 中 <span> 和 <div> 的区别是？',
  '<div> 和 <section> 的区别是？',
  '<li> 写在 <ul> 里',
  '若 a<b>c，则',
])('so does a question, also where others were cut: %j', (text) =>
  expect(wordsOf(text, true)).toBe(text),
)

// The sub in the second text has its end and stays a tag; the S and the b in "a<b>c" have none and
// become words.
test.each([
  ['<p>保存的快捷键是 <Ctrl>+<S>？</p>', '保存的快捷键是 <Ctrl>+<S>？'],
  ['H<sub>2</sub>O，a<b>c，则 x<y', 'H2O，a<b>c，则 x<y'],
])('and one with markup: %s', (text, words) => expect(wordsOf(text, true)).toBe(words))

test.each([
  ['<p class=MsoNormal style=\'font-family:"宋体"\'>一<o:p></o:p></p>', '一'],
  ['<font face=宋体 size=2>一</font><td nowrap x:num>二</td>', '一二'],
  ['<span style="font-family:"宋体","Arial";color:red">一</span>', '一'],
  ['<![if !supportLists]>一<![endif]><math><mi>x</mi></math>', '一x'],
  ['<a href="/a"title="b">一</a><br/><IMG SRC=/a.png>', '一'],
  // As a filter leaves it that refused the values.
  ['<p style>一</p><p><span class>二</span><a href target>三</a><img src alt></p>', '一二三'],
  ['<table border><tr><td width align>一</td></tr></table><font color>二</font>', '一二'],
  ['<details open>一</details><video autoplay src="/a.mp4"></video>', '一'],
  ['<p></p>', ''],
  ['<br>', ''],
  ['<img src="/a.png"></img>', ''],
  ['<ul><li>一</li>', '一'],
])('what other programs write is none of its words: %s', (html, words) => {
  expect(wordsOf(html)).toBe(words)
  expect(wordsOf(html, true)).toBe(words)
})

// Not tried as questions: those are taken to come whole, so a tag cut off at their end is not
// removed.
test.each([
  ['<p>一</p><p>二<span sty', '一二'],
  ['<strong>一', '一'],
  ['<ol><li>一', '一'],
  ['<table><tbody><tr><td>一', '一'],
])('nor is where it was cut: %s', (html, words) => expect(wordsOf(html)).toBe(words))
