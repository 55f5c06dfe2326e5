/*
 * Checks which buttons questionFor offers, by laying small changes over one exam that is open and
 * not yet begun. The table covers exams with times of their own, and the last test covers those of
 * a class.
 */
import { expect, test } from 'vitest'
import type { ExamUserRecord } from './examTypes'
import { questionFor } from './sectionQuestion'

/**
 * The exam carries this moment as its currentTime, with a window from 9 before it to 9 after.
 */
const NOW = 1_000_000
/**
 * examRecord is merged by itself, as the spread of own would replace it whole and lose
 * currentTime.
 */
const exam = (own: ExamUserRecord): ExamUserRecord => ({
  sourceType: 2,
  startTime: NOW - 9,
  endTime: NOW + 9,
  allowExamTimes: 2,
  examedTimes: 0,
  isRepeat: 1,
  paperViewRule: 1,
  paperClass: 'paper',
  examRegist: {},
  ...own,
  examRecord: { currentTime: NOW, ...own.examRecord },
})
const failed = { examedTimes: 1, examRecord: { id: 1, status: 7, startTime: 1, submitTime: 2 } }
const passed = {
  ...failed,
  examRegist: { passStatus: 0 },
  examRecord: { ...failed.examRecord, status: 6 },
}

// Buttons stand as cancel, then confirm. A pair of undefined is a box that only tells something,
// while a bare undefined means no box at all.
test.each<[what: string, exam: ExamUserRecord, buttons: (string | undefined)[] | undefined]>([
  ['an exam of its own asks by itself', { sourceType: 1 }, undefined],
  ['not marked yet', { examRecord: { status: 5 } }, undefined],
  ['begin', {}, [undefined, 'paper']],
  ['go on', { examRecord: { status: 2, startTime: 1 } }, [undefined, 'paper']],
  ['too early', { startTime: NOW + 1 }, [undefined, undefined]],
  ['too late', { endTime: NOW - 1 }, [undefined, undefined]],
  ['again, or the result', failed, ['paper', 'result']],
  ['again, the result being secret', { ...failed, paperViewRule: 0 }, [undefined, 'paper']],
  ['no attempts left', { ...failed, allowExamTimes: 1 }, [undefined, 'result']],
  ['passed for good', { ...passed, isRepeat: 0 }, [undefined, 'result']],
  ['passed, but free to repeat', { ...passed, type: 3, isRepeat: 0 }, ['paper', 'result']],
  [
    'reset after the end',
    { ...failed, endTime: NOW - 1, examRecord: { ...failed.examRecord, isReset: 1 } },
    ['paper', 'result'],
  ],
  ['over', { ...failed, endTime: NOW - 1 }, [undefined, 'result']],
])('%s', (_, own, buttons) => {
  const question = questionFor(exam(own))
  expect(question && [question.cancel, question.confirm]).toEqual(buttons)
})

test('the times of a class hold, not those of its exam: whatever would begin an attempt is asked', () => {
  const ask = (own: ExamUserRecord) => questionFor(exam({ ...own, sourceType: 3 }), true)
  const starts = [{}, { startTime: NOW + 1 }, { endTime: NOW - 1 }]
  // Not yet open and already over both end in 'paper', because the branch for a class comes before
  // the checks of time.
  expect(starts.map((own) => ask(own)?.confirm)).toEqual(['paper', 'paper', 'paper'])
  // The one attempt is used and the result is hidden, so nothing is left to offer.
  expect(ask({ ...failed, allowExamTimes: 1, paperViewRule: 0 })).toBeUndefined()
})
