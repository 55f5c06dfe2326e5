/*
 * Gives the ledger a list before and after a payment, and checks that only the added row counts as
 * new.
 */
import { expect, test } from 'vitest'
import { answer } from '../../../tests/backEnd'
import '@/store/screenModules'
import { knownChanges, newChange } from './ledger'

test('a new change of points is told from one like it, with and without ids', async () => {
  for (const withId of [true, false]) {
    const row = (createTime: number) => ({
      ...(withId && { id: createTime }),
      createTime,
      score: -5,
      ruleName: '抽奖',
    })
    let ledger = [row(1)]
    answer({ 'system/integral-detail/person-list': () => ledger })
    const known = await knownChanges()
    expect(await newChange(known, -5)).toBeUndefined()
    // Without ids only the time differs: the key "1,-5,抽奖" is known, "2,-5,抽奖" is not.
    ledger = [row(2), row(1)]
    expect(await newChange(known, -5)).toMatchObject({ createTime: 2 })
  }
})
