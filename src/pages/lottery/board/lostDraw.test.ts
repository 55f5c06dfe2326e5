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
      isDrawn = isLooking
      return isDrawn ? [{ id: 'ledger-1', score: -5 }] : []
    },
  })
  const before = await drawsBefore()
  isLooking = true
  const prizes = [{ id: 'prize-4', order: 4, name: '保温杯', isPrize: 1 }]
  expect(await lostDraw(before, 5, prizes)).toMatchObject({ isPrize: 1, lotteryPrizeId: 'prize-4' })
})
