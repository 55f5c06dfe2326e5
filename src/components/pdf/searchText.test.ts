/*
 * Checks that a search finds text despite look-alike signs, capitals and line breaks.
 */
import { expect, test } from 'vitest'
import { searchText } from './searchText'

test.each([
  ['新员⼯⼿册', '新员工手册'],
  ['⻓度与⻔禁', '长度与门禁'],
  ['Safe\nWork, 安全\n生产', 'safe work, 安全生产'],
])('%j is found by %s', (written, wanted) => {
  expect(searchText(written)).toContain(searchText(wanted))
})
