/*
 * Checks which units offeredUnits names when a rule is there, is refused, has no record or can't
 * be had. A refusal drops the unit, a failure keeps it without a rate, and a failure with no known
 * rate beside it rejects.
 */
import { expect, test } from 'vitest'
import { answer, refused } from '../../../../../tests/backEnd'
import '@/store/screenModules'
import { offeredUnits } from './offeredUnits'

const hours = [{ type: 1, rate: 5 }]

test.each<[string, unknown, unknown, unknown]>([
  ['refused', refused(33012), { integral: '5' }, hours],
  ['without a record', null, { integral: 5 }, hours],
  ['unknown beside one that is offered', refused(0, 500), { integral: 5 }, [{ type: 0 }, ...hours]],
  ['unknown beside one that is not', refused(0, 500), {}, 'failed'],
  ['refused like the other', refused(33012), refused(33012), []],
])('credits that are %s', async (_, credits, classHours, offered) => {
  // Both units ask the same address, so the type in the query decides which answer is given.
  answer({
    'system/integral-exchange-rule': ({ type }: Record<string, string>) =>
      type === '0' ? credits : classHours,
  })
  // A rejection turns into a word, which lets the table expect it like a list.
  expect(await offeredUnits().catch(() => 'failed')).toEqual(offered)
})
