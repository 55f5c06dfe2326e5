/*
 * Holds the checks for form fields, each with its error message and the number of limits it takes.
 * `rule` builds them from a text key and a predicate, and `pattern` narrows that to a regular
 * expression which lets empty values through. `userName` is written out by hand with a fixed text,
 * while the messages from `rule` are looked up whenever they are read.
 */
import { texts } from '@/i18n'

export interface Validator<Limits extends unknown[]> {
  fn: (value: string, ...limits: Limits) => boolean
  /** How many limits `fn` takes after the value. */
  length: number
  /** In the language in force when it is read; {0} and {1} stand for the limits. */
  readonly message: string
}

type MessageKey = Extract<keyof typeof texts.commonsStrings, `utilValidator${string}`>

/**
 * `Limits` is inferred from the parameters of `fn` behind the value. `fn.length` stops counting at
 * the first parameter with a default, so a limit with one would be missing from `length`. `range`
 * declares three parameters and reports 2.
 */
function rule<Limits extends unknown[]>(
  key: MessageKey,
  fn: (value: string, ...limits: Limits) => boolean,
): Validator<Limits> {
  return {
    fn,
    length: fn.length - 1,
    get message() {
      return texts.commonsStrings[key]
    },
  }
}

function trim<T>(value: T): T {
  return (typeof value === 'string' ? value.trim() : value) as T
}

/**
 * Null passes through `trim` unchanged and isn't an empty string, so it doesn't count as empty;
 * `required` therefore checks the type as well.
 */
const isEmpty = (value: string) => trim(value) === ''

/** Passes what is empty too: whether a field must be filled is for `required` to say. */
const pattern = (key: MessageKey, allowed: RegExp) =>
  rule(key, (value) => isEmpty(value) || allowed.test(value))

/**
 * The expressions given to `pattern` are created once and serve all calls, so they must not carry
 * the `g` or `y` flag: `test` would then start where the last match ended. They see the untrimmed
 * value, so ' 1' fails `number`.
 */
export default {
  trim,

  required: rule('utilValidatorRequired', (value) => typeof value === 'string' && !isEmpty(value)),
  idCard: pattern('utilValidatorIdCard', /^(\d{15}|\d{17}[\dXx])$/),
  number: pattern('utilValidatorNumber', /^-?(\d+|\d{1,3}(,\d{3})+)?(\.\d+)?$/),
  chinese: pattern('utilValidatorChinese', /^[\u4e00-\u9fa5]+$/),
  digits: pattern('utilValidatorDigits', /^\d+$/),
  phone: pattern('utilValidatorPhone', /^1\d{10}$/),
  email: rule(
    'utilValidatorEmail',
    (value) => isEmpty(value) || (value.length <= 100 && /^.+@.+\..+$/s.test(value)),
  ),
  postcode: pattern('utilValidatorPostcode', /^\d{6}$/),
  regexp: rule(
    'utilValidatorRegexp',
    (value, expected: RegExp | string) => isEmpty(value) || value.search(expected) !== -1,
  ),

  length: rule('utilValidatorLength', (value, exact: number) => trim(value).length === exact),
  minLength: rule(
    'utilValidatorMinLength',
    (value, least: number) => isEmpty(value) || trim(value).length >= least,
  ),
  maxLength: rule('utilValidatorMaxLength', (value, most: number) => trim(value).length <= most),

  lessThan: rule('utilValidatorLessThan', (value, most: number) => Number(value) <= most),
  min: rule('utilValidatorMin', (value, least: number) => Number(value) >= least),
  range: rule(
    'utilValidatorRange',
    (value, least: number, most: number) =>
      isEmpty(value) || (Number(value) >= least && Number(value) <= most),
  ),
  keepDecimal: rule(
    'utilValidatorKeepDecimal',
    (value, places: number) => (trim(value).split('.')[1] ?? '').length <= places,
  ),
  equalTo: rule('utilValidatorEqualTo', (value, other: unknown) => value === other),

  checkPwd: rule('utilValidatorCheckPwd', (value) => {
    const { length } = trim(value)
    // One round of the group takes 6 to 20 characters, but the group may repeat, so the expression
    // doesn't cap the length: 'abcdefghij12345678901' matches as 6 + 15 characters, and only the
    // check for 20 refuses it.
    const mixed = /^((?!\d+$)(?![A-Za-z]+$)[A-Za-z\d@#$%^&_+].{5,19})+$/s
    return length > 0 && length <= 20 && mixed.test(value)
  }),
  password: rule(
    'utilValidatorPassword',
    (value) =>
      /^[^\u4e00-\u9fa5]{6,20}$/.test(value) && !/^(\d+|[A-Za-z]+|[^\dA-Za-z]+)$/.test(value),
  ),
  letterOrNum: rule('utilValidatorLetterOrNum', (value) => /^[\dA-Za-z]*$/.test(trim(value))),
  checkEmoji: rule('utilValidatorCheckEmoji', (value) => !/[\u{10000}-\u{10ffff}]/u.test(value)),

  userName: {
    // Every visible ASCII character but the at sign, and the Chinese marks.
    fn: (value: string) => /^[!-?A-~！￥…（）—【】“”：？》《·，。、；‘’]+$/.test(value),
    length: 0,
    message: "仅支持英文、数字及部分特殊符号(~!#$%^&*()_+,./;[]'/*-)",
  },
}
