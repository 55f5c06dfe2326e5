/*
 * Holds the Chinese and the English error texts against two lists of codes written as ranges.
 * `listed` spells the ranges out, then the tests compare them with the keys of the tables and with
 * the entries that contain Chinese characters. A code added to a table or translated later has to
 * be changed in these lists, too.
 */
import { expect, test } from 'vitest'
import en from './errorCode-en'
import zh from './errorCode-zh'

/**
 * No code may stand here twice, not even inside a range: the keys of a table are unique, so the
 * comparison would fail.
 */
const known = `
  1-3 10134 10138 10202-10203 10207 13001-13006 15000-15006 20100 20105-20106 20114 20116 20130
  20132-20135 20138 20151 21901-21902 30101-30138 30140-30153 30157 30204-30211 30301-30303
  30308 30402-30405 30411-30414 30504-30505 30514-30515 30517-30523 30525-30529 30601 30701
  30801 31001-31015 31101-31110 31147 33001-33017 33021-33023 34001 34003-34006 34008 34010
  38002 38007-38010 39011-39015 39101-39112 40205-40206 40208 40212 40305 40308-40309 40314
  40319-40320 40702-40703 40804 40901-40903 41001 41303 60001-60002 60100-60112 60114-60123
  60125-60126 60130-60131 60201 60601-60605 60701-60703 60995 61101-61103 62101-62105 62107
  63101-63104 64101-64121 65101 66101 67101-67104 70101-70111 70118-70120 70122 70201-70206
  70301-70307 70401-70402 70502-70503 70899 70999 71001-71002 71004-71005 80000-80022 80100
  85001-85013 86001-86017 90001 90101-90133 90137-90149 90901-90902 100002-100032 900000-900005
  900008-900009 910001-910003 990001 110110110
`
/**
 * A subset of `known`: the codes whose English entry still has Chinese characters.
 */
const chineseOnly = `
  10138 10207 13001-13006 15000-15006 20100 20151 30152 30157 31147 38002 38007-38010
  39011-39015 39101-39112 40319-40320 41303 71001-71002 71004-71005 80100 85001-85013
  86001-86017 90137-90146 100002-100032 110110110
`

const listed = (ranges: string) =>
  ranges
    .trim()
    .split(/\s+/)
    .flatMap((range) => {
      // A code without a dash is a range of one: "20100" gives first and last 20100, while "1-3"
      // gives 1, 2 and 3.
      const [first = 0, last = first] = range.split('-').map(Number)
      return Array.from({ length: last - first + 1 }, (_, i) => String(first + i))
    })

test('both tables answer exactly the codes that the platform sends', () => {
  // Both sides are sorted as strings, so only the set of codes counts, not the order in the table.
  expect(Object.keys(zh).toSorted()).toEqual(listed(known).toSorted())
  expect(Object.keys(en).toSorted()).toEqual(listed(known).toSorted())
})

test('English falls back to Chinese for the untranslated codes and for no other', () => {
  const inChinese = Object.keys(en).filter((code) => /[\u4e00-\u9fa5]/.test(en[code] ?? ''))
  expect(inChinese.toSorted()).toEqual(listed(chineseOnly).toSorted())
  // The fallback is the same text, character for character, but for 39112, whose English entry
  // lacks the last character.
  expect(inChinese.filter((code) => en[code] !== zh[code])).toEqual(['39112'])
})

test('texts that differ from what one would expect', () => {
  expect(zh[90105]).not.toBe(zh[90106])
  expect(en[90105]).toBe(en[90106])
  // The spaces of this text are non-breaking ones; retyping it with plain spaces fails here.
  expect(en[90131]).toBe('The phone number is not found.'.replaceAll(' ', '\u00a0'))
  expect(en[33010]).toMatch(/ $/)
  expect(en[30526]).toMatch(/^The {2}\w/)
  expect(en[39112]).toBe(zh[39112]?.slice(0, -1))
})
