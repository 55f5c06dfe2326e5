/*
 * Checks the rules against single values, and their messages against the language in force. A
 * table feeds one parameterised test: its rows name a rule, a value, the expected verdict and the
 * limits that go to the rule's function behind the value. Further tests cover the reported number
 * of limits and the texts. The language is shared state, so the last group sets it back
 * afterwards.
 */
import { afterEach, describe, expect, test } from 'vitest'
import { setLocale } from '@/i18n'
import validators from './validators'

type Case = [rule: keyof typeof validators, value: string, passes: boolean, ...limits: unknown[]]

/**
 * Many rows sit on a boundary. The long address has 97 + 4 = 101 characters where 100 are allowed,
 * and the longest value for `checkPwd` has 21 where 20 are. `lessThan` passes an empty value with
 * the limit 0 because `Number('')` is 0.
 */
const cases: Case[] = [
  ['required', ' ', false],
  ['required', 'a', true],
  ['idCard', '11010519491231002x', true],
  ['idCard', '110105491231002', true],
  ['idCard', '1101054912310021', false],
  ['idCard', ' ', true],
  ['number', '1,234.5', true],
  ['number', '.5', true],
  ['number', '-', true],
  ['number', '1234,567', false],
  ['number', '1.', false],
  ['number', ' 1', false],
  ['chinese', '中文', true],
  ['chinese', '中文a', false],
  ['digits', '1.5', false],
  ['phone', '13800138000', true],
  ['phone', '1380013800', false],
  ['postcode', '1000000', false],
  ['email', 'a@b.c', true],
  ['email', `${'a'.repeat(97)}@b.c`, false],
  ['email', 'a@b', false],
  ['regexp', 'abc', true, /^a/g],
  ['regexp', 'abc', false, '^b'],
  ['length', ' abc ', true, 3],
  ['length', '', false, 3],
  ['minLength', '', true, 3],
  ['minLength', ' ab ', false, 3],
  ['maxLength', ' abc ', true, 3],
  ['maxLength', 'abcd', false, 3],
  ['lessThan', '', true, 0],
  ['lessThan', '11', false, 10],
  ['min', '10', true, 10],
  ['min', '9', false, 10],
  ['range', '', true, 5, 6],
  ['range', '6', true, 5, 6],
  ['range', '7', false, 5, 6],
  ['keepDecimal', '1.25', true, 2],
  ['keepDecimal', '1.255', false, 2],
  ['equalTo', '1', false, 1],
  ['checkPwd', 'abc123', true],
  ['checkPwd', '@bcdef', true],
  ['checkPwd', '!bc123', false],
  ['checkPwd', 'abcdefgh', false],
  ['checkPwd', 'abc12', false],
  ['checkPwd', 'abcdefghij12345678901', false],
  ['password', 'abc123', true],
  ['password', '!!!abc', true],
  ['password', 'abcdefgh', false],
  ['password', '!!!!!!', false],
  ['password', 'abc12中', false],
  ['letterOrNum', ' a1 ', true],
  ['letterOrNum', 'a-1', false],
  ['checkEmoji', '中文', true],
  ['checkEmoji', '好😀', false],
  ['userName', '张三', false],
  ['userName', 'a，1|"`', true],
  ['userName', 'a@b', false],
  ['userName', 'a b', false],
  ['userName', '', false],
]

test.each(cases)('%s of %j: %s', (rule, value, passes, ...limits) => {
  // The rules take different limits, and the keys include `trim`, which has no `fn`; hence the
  // cast to one signature. A row must not name `trim`.
  const { fn } = validators[rule] as { fn: (value: string, ...limits: unknown[]) => boolean }
  expect(fn(value, ...limits)).toBe(passes)
})

test('a rule tells how many limits it takes', () => {
  const { phone, length, range, keepDecimal } = validators
  expect([phone, length, range, keepDecimal].map((rule) => rule.length)).toEqual([0, 1, 2, 1])
})

describe('messages', () => {
  afterEach(() => setLocale('zh'))

  test('follow the language, but for the one of the user name', async () => {
    // The rules are taken out whole. Taking out `message` instead would run the getter of `phone`
    // once and keep the text of the first language.
    const { phone, userName } = validators
    const fixed = userName.message
    expect(phone.message).toBe('手机号格式错误')

    await setLocale('en')
    expect(phone.message).toBe('Invalid telephone format')
    expect(userName.message).toBe(fixed)
  })
})
