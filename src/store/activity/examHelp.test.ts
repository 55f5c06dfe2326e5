/*
 * Checks the status code that an exam record leads to, and when its results can be seen. The cases
 * name only what differs from a base exam, and `exam` fills in the rest around a fixed current
 * time. Each status case runs twice, with numbers and with the same figures written as text, so
 * the rules and the reading of replies are tested together.
 */
import { describe, expect, test } from 'vitest'
import { parsed } from '@/commons/network/reply'
import { examHelp } from './examHelp'
import type { ExamUserRecord } from './examTypes'

const NOW = 1_000_000
const HOUR = 3600

/**
 * Left as it is, this exam is running, untaken and free of sign-up, which gives code 5.
 * `examRecord` is merged, so a case keeps the current time unless it names its own; `examRegist`
 * is replaced whole.
 */
const exam = (own: ExamUserRecord = {}): ExamUserRecord => ({
  status: 0,
  type: 1,
  startTime: NOW - HOUR,
  endTime: NOW + HOUR,
  applicantStartTime: null,
  applicantEndTime: null,
  needApplicant: 0,
  allowExamTimes: 3,
  examedTimes: 0,
  isRepeat: 1,
  paperViewRule: 1,
  paperClass: 'paper',
  ...own,
  signUp: own.signUp ?? null,
  examRegist: own.examRegist ?? { passStatus: null },
  examRecord: { currentTime: NOW, ...own.examRecord },
})

const attempt = { id: 1, startTime: NOW - 9 }
const running = { examRecord: { ...attempt, status: 2 } }
/**
 * Status 3 lies below 4 and there is a submit time: handed in but still being processed, hence 17,
 * or 16 for type 3.
 */
const submitted = { examRecord: { ...attempt, status: 3, submitTime: NOW - 1 } }
const doneRecord = { ...attempt, status: 7, submitTime: NOW - 1 }
/**
 * A `passStatus` of 1 is not a pass, as 0 is. With one of three attempts used the exam may be
 * taken again, hence 6.
 */
const done = { examRecord: doneRecord, examedTimes: 1, examRegist: { passStatus: 1 } }
const reset = { ...done, examRecord: { ...doneRecord, isReset: 1 } }
const ended = { startTime: NOW - 2 * HOUR, endTime: NOW - HOUR }
const later = { startTime: NOW + HOUR, endTime: NOW + 2 * HOUR }
/**
 * Both offsets are in seconds from NOW: (-1, 1) is open now, (1, 2) hasn't begun and gives 10,
 * (-2, -1) is over and gives 15.
 */
const signUp = (from: number, to: number) => ({
  needApplicant: 1,
  applicantStartTime: NOW + from,
  applicantEndTime: NOW + to,
})
const open = signUp(-1, 1)
const signed = (status: number) => ({ signUp: { id: 1, status } })

// The order of the tests in the rules decides many of these. `done` with one allowed attempt
// leaves none, so `paperViewRule` 1 gives 7 and 0 gives 8. The case with a null status and a
// submit time guards the comparisons: null taken as 0 would be below 4 and give 17 instead of 5.
describe('what a member may do with an exam', () => {
  test.each<[code: number, own: ExamUserRecord, isMyExams?: boolean]>([
    [0, { startTime: null }],
    [1, open],
    [1, { ...open, ...signed(4) }],
    [2, { ...open, ...signed(1) }],
    [3, { ...open, ...later, ...signed(2) }],
    [4, later],
    [5, {}],
    [5, { ...open, ...signed(2) }],
    [5, { examRecord: { status: null, submitTime: NOW } }],
    [6, done],
    [6, { ...done, examedTimes: 2 }, true],
    [7, { ...done, allowExamTimes: 1 }],
    [7, { ...done, ...later }],
    [7, { ...done, isRepeat: 0, examRegist: { passStatus: 0 } }],
    [8, { ...done, allowExamTimes: 1, paperViewRule: 0 }],
    [8, { ...done, examRecord: { ...doneRecord, status: 5 }, paperViewRule: 2 }],
    [10, signUp(1, 2)],
    [11, { ...ended, examRecord: { ...doneRecord, status: 6 }, hasCert: 1 }],
    [12, { status: 1 }],
    [12, { ...done, status: 1 }],
    [13, ended],
    [14, running],
    [14, { ...running, ...ended, examedTimes: 2 }],
    [15, signUp(-2, -1)],
    [16, { ...submitted, type: 3 }],
    [17, submitted],
    [18, { examRecord: { ...attempt, status: 2, isReset: 1 } }],
    [18, { ...reset, paperViewRule: 0 }],
    [19, { ...done, status: 1 }, true],
    [20, { ...done, paperViewRule: 0 }],
    [21, { sendToCenter: 1 }],
    [22, { ...open, ...signed(3) }],
    [23, { ...done, examedTimes: 2 }],
    [24, { ...done, examedTimes: 3 }],
    [25, { ...running, ...ended }],
    [25, { ...running, ...ended, examedTimes: 2 }, true],
    [26, { ...done, ...ended }],
    [26, { ...signed(3), examRecord: { ...doneRecord, score: 1 } }],
    [28, { status: 7 }],
    [29, { paperClass: null }],
    [30, { ...open, ...signed(2), paperClass: null }],
    [31, { ...open, ...signed(3), paperClass: null }],
    [32, { ...reset, examedTimes: 2 }],
    [33, reset],
    [33, { ...reset, ...ended }],
  ])('%i: %o', (code, own, isMyExams = false) => {
    expect(examHelp.getUserStatusOfExam(exam(own), isMyExams)).toBe(code)
    // Puts every whole number in quotes, so 3 becomes "3". `parsed` has to undo this for the
    // figures, because the comparisons treat a text as absent and the code would change.
    const written = JSON.stringify(exam(own)).replace(/:(-?\d+)/g, ':"$1"')
    expect(examHelp.getUserStatusOfExam(parsed(written) as ExamUserRecord, isMyExams)).toBe(code)
  })
})

test('results can be seen after the end, at once, or when passed', () => {
  const canSee = (own: ExamUserRecord) => examHelp.canShowViewDetailButton(exam(own))
  const passed = { examRegist: { passStatus: 0 } }
  // Rule 0 waits for the end and reads the record's own current time, so a null there gives false
  // even for an ended exam. Rule 1 shows results at once, and rule 2 only after a pass here.
  expect([
    canSee({ paperViewRule: 0 }),
    canSee({ paperViewRule: 0, ...ended }),
    canSee({ paperViewRule: 0, ...ended, examRecord: { currentTime: null } }),
    canSee({}),
    canSee({ paperViewRule: 2 }),
    canSee({ paperViewRule: 2, ...passed }),
  ]).toEqual([false, true, false, true, false, true])
})
