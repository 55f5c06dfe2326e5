// @vitest-environment node
import { afterEach, beforeEach, expect, it } from 'vitest'
import { encipher } from './kernel/cipher'
import { type Demo, startDemo } from './server'

let demo: Demo
let token = ''

/**
 * Sends a POST when a form is given and a GET otherwise. The token and address are read at call
 * time, so calls work only after beforeEach has logged in. Any status but 200 fails the test here,
 * at the call that caused it.
 */
const ask = async <T = Record<string, unknown>>(path: string, form?: Record<string, string>) => {
  const reply = await fetch(`${demo.url}/api/v1/${path}`, {
    method: form ? 'POST' : 'GET',
    body: form && new URLSearchParams(form),
    headers: { authorization: `Bearer__${token}` },
  })
  expect(reply.status).toBe(200)
  return (await reply.json()) as T
}

beforeEach(async () => {
  // Port 0 lets the system pick a free port, so the address has to come from demo.url.
  demo = await startDemo({ port: 0 })
  const form = { username: 'zhaoyifan', pword: 'Zhaoyifan-2026', client_id: '999' }
  // Only the values are enciphered; the field names travel as they are.
  const sealed = Object.entries({ ...form, terminal_type: '2' }).map(([name, value]) => [
    name,
    encipher(value),
  ])
  const reply = await fetch(`${demo.url}/oauth/api/v1/app-login`, {
    method: 'POST',
    body: new URLSearchParams(sealed),
  })
  token = ((await reply.json()) as { access_token: string }).access_token
})

afterEach(() => demo.close())

const page = 'page=1&pageSize=30'

it('counts everywhere what a member did', async () => {
  const names = async (path: string) => JSON.stringify(await ask(path))
  const points = async () =>
    (await ask<{ totalScore: number }>('system/integral-result/grade')).totalScore
  // Later totals are compared with this one, so the test does not depend on what the member had at
  // the start.
  const before = await points()

  await ask('training/student/class-student/register', { classId: 'class-4' })
  expect(await names(`training/student/class-student/front/center-page?${page}`)).toContain(
    '数字化转型先锋班',
  )

  const exams = `exam/exam/front/person-center-list?${page}&orderBy=1`
  // Absent before the paper is handed in and present afterwards, which shows that the submission
  // put it on the list.
  expect(await names(exams)).not.toContain('exam-4')
  const { examRecord } = await ask<{ examRecord: { id: string } }>(
    'exam/exam/front/exam-paper?examId=exam-4',
  )
  await ask('exam/exam-record/front/submitPaper', {
    examId: 'exam-4',
    examRecordId: examRecord.id,
    submitType: 'Hand',
    answerRecords: '[]',
  })
  expect(await names(exams)).toContain('exam-4')
  // Handing in an exam with no answers leaves the points as they were.
  expect(await points()).toBe(before)

  // Finishes the course without studying it. The key has the "member course" form that begin
  // writes, and 2 is the status settle waits for.
  demo.state.study.courseStatuses.set('member-5 course-2', 2)
  await ask('exam/research-answer-record/submit', {
    researchId: 'survey-7',
    businessId: '0',
    answers: JSON.stringify(
      [1, 2].map((number) => ({
        questionId: `survey-7-${number}`,
        answer: '1',
        remark: '',
        subs: [],
      })),
    ),
  })
  // A questionnaire, and a course.
  expect(await points()).toBe(before + 1 + 5)
  // The count and the filtered list are asked for separately and have to agree.
  const { count } = await ask<{ count: number }>(
    'course-study/course-total/finish-count-my?organizationId=1&type=0',
  )
  const courses = `course-study/course-study-progress/personCourse-list?${page}&businessType=0`
  expect(await ask(`${courses}&finishStatus=2`)).toMatchObject({ recordCount: count })
})
