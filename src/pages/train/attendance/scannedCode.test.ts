/*
 * Runs `readCode` over a table of texts and expected results, with `OPEN` as the class whose
 * screen is open.
 */
import { expect, test } from 'vitest'
import { readCode } from './scannedCode'

/**
 * The second row reaches this too, despite two `?`, the type `8x`, a repeated `signId` and `7=8`.
 */
const sign = { kind: 'sign', signId: 'S1', classId: 'C1', timeStamp: '7' }

test.each([
  ['businessType=8&signId=S1&businessId=C1&timeStamp=7', sign],
  ['https://x.cn/?a=1?businessType=8x&signId=S0&signId=S1&businessId=C1&timeStamp=7=8', sign],
  ['?businessType=8&signId=a%2Fb&businessId=C1', { kind: 'sign', signId: 'a%2Fb', classId: 'C1' }],
  ['?businessType=9&businessId=C1', { kind: 'report', classId: 'C1' }],
  ['?businessType=7&businessId=C1', { kind: 'nothing' }],
  [
    '{"activityType":"2","businessType":6,"businessId":"OPEN"}',
    { kind: 'report', classId: 'OPEN' },
  ],
  [
    '{"activityType":2,"businessType":"6","businessId":5,"timeStamp":7}',
    { kind: 'sign', signId: '5', classId: 'OPEN', timeStamp: '7' },
  ],
  ['{"activityType":2,"businessType":7}', { kind: 'nothing' }],
  ['{"activityType":1,"businessType":6}', { kind: 'unreadable' }],
])('%s', (text, expected) => {
  // `toEqual` ignores keys that are `undefined`, so the third row can leave out `timeStamp`.
  expect(readCode(text, 'OPEN')).toEqual(expected)
})
