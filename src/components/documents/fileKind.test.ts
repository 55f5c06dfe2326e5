import { expect, test } from 'vitest'
import { extensionOf } from './fileKind'

test.each([
  ['员工手册.PDF', 'pdf'],
  ['资料.7z', '7z'],
  ['员工手册V2.0', undefined],
  ['员工手册 v1.2b', undefined],
  ['员工手册', undefined],
  [null, undefined],
])('%s ends in the extension %s', (name, extension) => {
  expect(extensionOf(name)).toBe(extension)
})
