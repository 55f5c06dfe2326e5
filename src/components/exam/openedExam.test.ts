/*
 * Lays a few fields of each case over the record of a passed, running exam and checks what
 * `asOpened` makes of its state and of the right to see details.
 */
import { expect, test } from 'vitest'
import type { ExamUserRecord } from '@/store/activity/examTypes'
import { asOpened } from './openedExam'

const NOW = 1_000_000
const RESIT = 20
const passed: ExamUserRecord = {
  type: 3,
  paperClass: 'paper',
  startTime: NOW - 9,
  endTime: NOW + 9,
  examedTimes: 1,
  allowExamTimes: 3,
  isRepeat: 1,
  paperViewRule: 0,
  examRegist: { passStatus: 0 },
  examRecord: { id: 1, status: 6, startTime: 1, submitTime: 2, currentTime: NOW },
}
/**
 * The spread in the test is shallow: `examRecord` is replaced as a whole, so it has to bring its
 * times along.
 */
const failed = { examRegist: { passStatus: 1 }, examRecord: { ...passed.examRecord, status: 7 } }

test.each<[string, ExamUserRecord, view: boolean, state: number]>([
  ['before the end nobody sees the right answers, passed or not', {}, false, RESIT],
  ['a failed paper opens where it may be seen at once', { ...failed, paperViewRule: 1 }, true, 6],
  ['who may not repeat what they passed gets no offer', { isRepeat: 0 }, false, 0],
  ['nor does a phone for an exam of desktops', { clientType: 1 }, false, 0],
])('%s', (_, own, canViewDetail, examUserState) => {
  // `duration` is returned as well, but `toMatchObject` leaves it out of account.
  expect(asOpened({ ...passed, ...own })).toMatchObject({ canViewDetail, examUserState })
})
