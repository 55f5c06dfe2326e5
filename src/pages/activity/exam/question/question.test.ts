/*
 * Checks three readings of a question: how many blanks its markup draws, which letters a typed
 * order stands for, and which answer is right. `question` fills in the fields a case doesn't name,
 * so a row shows just what matters to it. The counting rows mix ways of drawing a blank, since a
 * rule added for one can spoil another.
 */
import { expect, test } from 'vitest'
import type { PaperQuestion } from '@/store/activity/examTypes'
import { sortingLetters } from '../answering/sortingLetters'
import { blankCount } from './blankCount'
import { standardAnswers } from './standardAnswers'

const question = (fields: Partial<PaperQuestion>): PaperQuestion => ({
  id: 'q',
  type: 1,
  score: 100,
  content: '',
  answerRecord: { answer: '' },
  questionAttrCopys: [],
  ...fields,
})

// In "19<u>&nbsp;①&nbsp;</u>年" the underlined part becomes one blank set apart by spaces. Left as
// "19__①__", it would count as two, "19__" and "①__". Text without a blank still gives 1.
test.each([
  ['____ and ____ of <img src="a__b__c.png"> it', 2],
  ['<p>the capital is（&nbsp; ）</p>', 1],
  [
    '<u>&nbsp; &nbsp;</u>和<span style="text-decoration: underline;">   </span>，<u>not this</u>',
    2,
  ],
  [
    '方针是<u><span lang="EN-US">&nbsp;&nbsp; </span></u>、<u><span lang="EN-US"><span style="mso-tab-count:1">&nbsp; </span></span></u>',
    2,
  ],
  ['<p>甲：<u><span> </span>not this</u>____</p><p>____</p>', 2],
  ['若 x<y 时，____；否则____', 2],
  ['＿＿＿、＿＿＿', 2],
  ['【】和【 】', 2],
  ['安全第一、____①____、____②____。', 2],
  ['__1__和__2__', 2],
  ['①____②____③____', 3],
  ['1____2____3____4____', 4],
  [
    '<u><span style="a"><font face="宋体">&nbsp;&nbsp;</font></span></u>和<u><strong>&nbsp;&nbsp;</strong></u>',
    2,
  ],
  ['安全第一、<u>&nbsp;&nbsp;①&nbsp;&nbsp;</u>、<u>&nbsp;&nbsp;②&nbsp;&nbsp;</u>', 2],
  [
    '<u><span>&nbsp; </span><span>（1）</span><span>&nbsp; </span></u><u>&nbsp; （2）&nbsp; </u>',
    2,
  ],
  ['<span style="text-decoration: underline;">&nbsp;①&nbsp;</span>、____', 2],
  ['如图<u><b>①</b></u>、<u>②</u>，高<u>&nbsp;2&nbsp;</u>米的是（ ）和（ ）', 2],
  ['（1）<u> ① </u>；（2）<u> ② </u>', 2],
  ['19<u>&nbsp;①&nbsp;</u>年', 1],
  ['<u>①&nbsp;&nbsp;</u>和<u><b>&nbsp;&nbsp;</b>（2）</u>', 2],
  ['<span><u>&nbsp;</u></span><span><u>&nbsp;①&nbsp;</u></span><u>&nbsp;</u>', 1],
  ['__ __ __', 3],
  ['nothing drawn', 1],
])('blanks of %s', (content, count) => expect(blankCount(question({ content }))).toBe(count))

// A problem doesn't empty the letters: "bab" keeps "BA" beside its message.
test.each([
  [' bＤ a', 'BDA', undefined],
  ['b1', 'B', 'onliAZ'],
  ['bz', 'B', 'errInput'],
  ['bab', 'BA', 'eHasRe'],
])('of the order "%s" stands "%s"', (typed, letters, problem) => {
  expect(sortingLetters(typed, ['A', 'B', 'C', 'D'])).toEqual({ letters, problem })
})

test('right answers go by the letters of this attempt', () => {
  // Types: of a choice "0" is right, of an item to be sorted its place.
  const questionAttrCopys = [
    { id: 'x', name: 2, type: '1', value: '', order: 0 },
    { id: 'y', name: 0, type: '0', value: '', order: 1 },
    { id: 'z', name: 1, type: '2', value: '', order: 2 },
  ]
  expect(standardAnswers(question({ type: 2, questionAttrCopys }))).toEqual(['B'])
  // Sorted by type, the orders are 1, 0, 2, hence "BAC"; `name` has no say.
  expect(standardAnswers(question({ type: 8, questionAttrCopys }))).toEqual(['BAC'])
  const unsorted = questionAttrCopys.map((option) => ({ ...option, type: '0' }))
  // Three equal types tell no order, so there is no answer rather than a guessed one.
  expect(standardAnswers(question({ type: 8, questionAttrCopys: unsorted }))).toEqual([])
})
