/*
 * Looks from inside the faked request whether the field is already empty; a failed expect there
 * makes sendCode resolve with false.
 */
import { expect, test, vi } from 'vitest'
import { useProof } from './useProof'

test('a code that is sent again finds room in its field', async () => {
  const send = vi.fn(async () => expect(code.value).toBe(''))
  const { code, sendCode } = useProof({ address: () => '13900001111', send })
  code.value = '1234'
  expect(await sendCode()).toBe(true)
})
