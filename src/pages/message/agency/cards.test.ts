/*
 * Feeds rows of several shapes to the card builders and compares the result with the Chinese
 * texts. The tables pin down how states and scores are read, and the last test covers anonymous
 * papers and rows whose nested records are missing. The texts are loaded first because the
 * builders read them when they are called.
 */
import { beforeAll, expect, test } from 'vitest'
import { loadTexts } from '@/i18n'
import { evaluationCard, paperCard, reportCard, workCard } from './cards'

beforeAll(() => loadTexts())

const work = { id: 1, taskId: 2 }
const studyTask = { businessType: 1, name: 'Plan' }

// Scores of works are tenths here: 85 shows as 8.5, while 0 counts as no score.
test.each([
  [{ ...work, studyTask, finishStatus: 3 }, '来自【课程】', '待审核', 'orange', '点击审核'],
  [
    { ...work, studyTask, finishStatus: 2, score: 85 },
    '来自【课程】',
    '通过',
    'green',
    '成绩：8.5 分',
  ],
  [
    { ...work, studyTask, finishStatus: 4, score: 0 },
    '来自【课程】',
    '打回重新提交',
    'red',
    '成绩：暂无',
  ],
  [{ ...work, approvalStutas: 0 }, '来自【班级】', '通过', 'green', '成绩：暂无'],
  [
    { ...work, approvalStutas: 1, score: 850 },
    '来自【班级】',
    '打回重新提交',
    'red',
    '成绩：85 分',
  ],
  [{ ...work, approvalStutas: null }, '来自【班级】', '待审核', 'orange', '点击审核'],
])('the work %j', (row, title, text, colour, operation) => {
  const card = workCard(row)
  expect([card.title, card.badge, card.operation?.text]).toEqual([
    title,
    { text, colour },
    operation,
  ])
})

// Papers count in hundredths, so 955 shows as 9.55. Here 0 is a real mark, and only a missing one
// becomes a dash.
test.each([
  [0, '0 分'],
  [955, '9.55 分'],
  [null, '-'],
])('a marked paper with the score %j', (score, shown) => {
  const card = paperCard({ id: 1, submitTime: 1, examRecord: { id: 2, score } })
  expect(card?.operation).toEqual({ text: `成绩：${shown}` })
})

test('an anonymous paper keeps the department, and rows without their records do no harm', () => {
  const member = { fullName: 'Emma', organization: { name: 'Design' } }
  const examRecord = { id: 2, member, exam: { anonymityMark: true } }
  const lines = paperCard({ id: 1, examRecord })!.lines.flat()
  expect(lines).toContain('Design')
  expect(lines).not.toContain('Emma')

  expect(paperCard({ id: 1, examRecord: null })).toBeUndefined()
  const bare = [
    evaluationCard({ id: 1, finishStatus: 0 }),
    reportCard({ id: 1, status: 2 }),
    paperCard({ id: 1, examRecord: { id: 2 } }),
  ]
  // The cards are searched as one string, so a text glued together from a missing value is found
  // in whichever field it stands.
  expect(JSON.stringify(bare)).not.toMatch(/undefined|null|NaN/)
})
