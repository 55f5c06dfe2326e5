/*
 * Checks the words for an entry in a stage and for the stage itself, with times as small numbers
 * in place of real dates.
 */
import { beforeAll, expect, test } from 'vitest'
import { loadTexts } from '@/i18n'
import { getStatusText, saichengStatue } from './standing'

// The words come from the texts, which have to be loaded before a test reads them.
beforeAll(() => loadTexts())

/**
 * Status 2 is neither 1 nor 3, which would decide the state before any date is looked at.
 */
const stage = { id: 1, name: '', status: 2 as const }

test.each([
  [{ review: 2 }, {}, 0, '未通过'],
  [{ review: 0 }, { isFinish: 1 }, 0, '待审核'],
  [{ review: 1, result: 1 }, { isFinish: 1 }, 0, '晋级'],
  [{ review: 1 }, { isFinish: 1, isLast: 1 }, 0, '参赛中'],
  [{ review: 1 }, { isFinish: 1, isLast: 1 }, 1, '未获奖'],
] as const)(
  'an entry %j in a stage %j of a competition that is over: %s',
  (works, own, over, word) => {
    // Without a prize, a last stage whose result may be shown reads '未获奖'.
    expect(getStatusText({ id: 1, ...works }, { ...stage, ...own }, over, false).val).toBe(word)
  },
)

test('a stage goes from one state to the next by its dates', () => {
  // Begins at 1, takes works from 3 to 5 and publishes at 9: so 0 is before the start, 2 before
  // the works, 4 among them and 7 in the review.
  const dated = { ...stage, startTime: 1, worksCommitBegin: 3, worksCommitEnd: 5, resultPublish: 9 }
  const states = [0, 2, 4, 7].map((now) => saichengStatue(dated, now).val)
  expect(states).toEqual(['未开始', '进行中', '作品征集中', '作品评审中'])
  // At 4 the dates alone would say that works are collected; isFinish goes before them.
  expect(saichengStatue({ ...dated, isFinish: 1 }, 4).val).toBe('已结束')
})
