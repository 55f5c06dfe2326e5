/*
 * Tries the score of a password by itself, then the meter built on it: which gears light up, which
 * rule is asked for and when the meter stays hidden. The store and the router are faked through
 * setVm, which has to run before the meter is made, since that asks for the rule at once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { type RootInstance, setVm } from '@/commons/session/setVm'
import { passwordFraction } from './passwords'
import { usePasswordStrength } from './usePasswordStrength'

// Length alone doesn't raise the score: twelve small letters and digits give 2, twenty-one of them
// only 1.
test.each([
  ['', 1],
  ['abc123', 1],
  ['abcdefghi123', 2],
  ['abCDe12!', 3],
  ['abcDEF123!!', 3],
  ['abcdefghijklmnopqr123', 1],
  ['中文 abc', 1],
])('%s has strength %i', (password, strength) => {
  expect(passwordFraction(password)).toBe(strength)
})

const dispatch = vi.fn<(action: string, payload: object) => Promise<{ value: string }>>()

function open(route: string, password = '') {
  const $router = { currentRoute: ref({ name: route }) }
  setVm({ $router, $store: { dispatch } } as unknown as RootInstance)
  return usePasswordStrength(() => password)
}

beforeEach(() => {
  dispatch.mockReset().mockResolvedValue({ value: '{"PSW_CHECK":"1"}' })
  window.companyId = ''
})

const lit = (password: string) => [0, 1, 2].map(open('resetPass', password).passwordGearFun)

test('lights the gears up to the strength', () => {
  expect(lit('')).toEqual(['', '', ''])
  // A gear is lit while the strength is above its index: 2 lights 0 and 1, but not 2.
  expect(lit('abcdefghi123')).toEqual(['gearOne', 'gearTwo', ''])
  expect(lit('abCDe12!')).toEqual(['gearOne', 'gearTwo', 'gearThree'])
})

test('asks the rule of the organisation when nobody is signed in, else that of the member', async () => {
  const key = 'PSW_FORCE_UPDATE'
  const { startType } = open('getpass')
  // The site goes along as undefined, which this matcher treats like a missing key.
  expect(dispatch).toHaveBeenLastCalledWith('getRuleConfig', { key, organizationId: '1' })
  await vi.waitFor(() => expect(startType.value).toBe(1))

  open('resetPass')
  expect(dispatch).toHaveBeenLastCalledWith('getRule', { key })
})

test.each([
  ['a failed request', () => Promise.reject(new Error('offline'))],
  ['an unreadable rule', () => Promise.resolve({ value: '' })],
  ['a rule without a check', () => Promise.resolve({ value: '{"PSW_CHECK":0}' })],
])('%s hides the meter', async (_, answer) => {
  dispatch.mockImplementation(answer)
  const { startType } = open('resetPass')
  // The meter is at 0 before the answer as well, so without this wait the test would prove
  // nothing.
  await new Promise((resolve) => setTimeout(resolve))
  expect(startType.value).toBe(0)
})
