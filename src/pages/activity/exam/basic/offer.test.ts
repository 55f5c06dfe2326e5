/*
 * Runs the offer for a member with three failed attempts and none left, once for each of three
 * view rules, and compares the note and the confirm button.
 */
import { expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import type { ExamUserRecord } from '@/store/activity/examTypes'
import { offerOf } from './offer'

/** Three attempts, none passed, and none left. */
const usedUp: ExamUserRecord = {
  type: 1,
  startTime: 1,
  endTime: 9,
  allowExamTimes: 3,
  examedTimes: 3,
  isRepeat: 1,
  paperClass: 'paper',
  examRegist: { passStatus: 1 },
  examRecord: { id: 1, startTime: 2, submitTime: 3, status: 7, currentTime: 5 },
}

test.each([
  [1, '点击考试记录，查看考试详情', '查看详情'],
  [0, '本次考试尚未到结束时间，您还无法查看答卷情况', ''],
  [2, '本次考试没有合格，您无法查看答案情况', ''],
])('nobody is sent to attempts that stay closed: rule %i', async (paperViewRule, text, button) => {
  vi.spyOn(console, 'log').mockReturnValue()
  // `offerOf` reads its words from the loaded texts, so they have to be there before it is called.
  await loadTexts()
  const { noteText, confirm } = offerOf({ ...usedUp, paperViewRule })
  expect(noteText).toContain(text)
  expect(confirm).toBe(button)
})
