/*
 * Checks how a draw is recovered after its answer got lost, against a faked back end whose replies
 * change between calls. Each test notes the state before the draw first, then changes the replies
 * and calls `lostDraw`.
 */
import { expect, test } from 'vitest'
import '@/store/screenModules'
import { answer } from '../../../../tests/backEnd'
import { drawsBefore, lostDraw } from './lostDraw'

test('a prize that is drawn while it is looked for is not missed', async () => {
  let isDrawn = false
  let isLooking = false
  answer({
    'microclass/lottery-record/person-record': () =>
      isDrawn ? [{ id: 'draw-1', lotteryPrizeName: '保温杯', prizeType: 1 }] : [],
    'system/integral-detail/person-list': () => {
      // The draw happens during the look at the ledger, so only records read after it contain the
      // prize. Reading both at once would miss it.
      isDrawn = isLooking
      return isDrawn ? [{ id: 'ledger-1', score: -5 }] : []
    },
  })
  const before = await drawsBefore()
  isLooking = true
  const prizes = [{ id: 'prize-4', order: 4, name: '保温杯', isPrize: 1 }]
  // The record has no id of the prize: `prize-4` is found by the name alone.
  expect(await lostDraw(before, 5, prizes)).toMatchObject({ isPrize: 1, lotteryPrizeId: 'prize-4' })
})

test('points that went an hour later went for something else', async () => {
  const sentAt = 1_800_000_000_000
  let ledger: object[] = []
  answer({
    'microclass/lottery-record/person-record': [],
    'system/integral-detail/person-list': () => ledger,
    'system/setting/time': sentAt,
  })
  const before = await drawsBefore()
  // 3,600,000 ms after sending is far beyond the limit of 60,000, so this change isn't taken for
  // the draw.
  ledger = [{ id: 'ledger-2', score: -5, createTime: sentAt + 3_600_000 }]
  expect(await lostDraw(before, 5, [])).toBeUndefined()
  // 1000 ms is within the limit. With no record of a prize, the cost alone shows a draw that won
  // nothing.
  ledger = [...ledger, { id: 'ledger-1', score: -5, createTime: sentAt + 1000 }]
  expect(await lostDraw(before, 5, [])).toMatchObject({ isPrize: 0 })
})
