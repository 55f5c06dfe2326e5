import { expect, test } from 'vitest'
import { spelledOut } from './olderStyles'

test('a selector with choices is spelled out for engines without :where()', () => {
  expect(spelledOut(':where(a, [role="x"]):hover > :where(i:not(.b, .c))')).toEqual([
    'a:hover > i:not(.b, .c)',
    '[role="x"]:hover > i:not(.b, .c)',
  ])
})
