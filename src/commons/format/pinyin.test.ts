/*
 * Checks the pinyin writing against sample texts, then holds the table behind it against the whole
 * GB 2312 character set.
 */
import { expect, test } from 'vitest'
import { arraySearch, convertPinyin } from './pinyin'
import { pinyinTable } from './pinyinTable'

test.each([
  ['中国', 'ZhongGuo'],
  ['张 三', 'Zhang-San'],
  ['张  三', 'Zhang-San'],
  ['A1 你好', 'A1-NiHao'],
  ['李-四', 'Li-Si'],
  ['  张', '-Zhang'],
  ['张 ', 'Zhang-'],
  ['学习，考试！', 'XueXiKaoShi'],
  ['ab中', 'abZhong'],
  ['內Ａ𠀀', ''],
  ['了长重行和乐会单', 'LiaoChangZhongXingHeLeHuiDan'],
  ['曾朝率地得的', 'ZengChaoLvDiDeDe'],
  ['女略虐', 'NvLueNue'],
])('%s is written %s', (text, written) => {
  expect(convertPinyin(text)).toBe(written)
})

test('knows every character of GB 2312, each once', () => {
  const characters = pinyinTable.replace(/[a-z\s]/g, '')
  expect(characters).toHaveLength(6763)

  const decoder = new TextDecoder('gb2312')
  // GB 2312 puts its characters in 72 rows from 0xB0, 94 to a row; row 0xD7 ends after 89, which
  // makes 71 * 94 + 89 = 6763.
  const rows = Array.from({ length: 72 }, (_, row) => {
    const cells = Array.from({ length: row === 39 ? 89 : 94 }, (_, cell) => [
      row + 0xb0,
      cell + 0xa1,
    ])
    return decoder.decode(new Uint8Array(cells.flat()))
  })
  // With the length above, finding every one also proves that none stands twice.
  expect([...rows.join('')].filter((character) => !arraySearch(character))).toEqual([])
})
