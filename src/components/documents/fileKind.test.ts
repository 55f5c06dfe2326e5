/*
 * Checks which extension a name has, and which files need a reader of the phone, inside WeChat and
 * outside.
 */
import { expect, test, vi } from 'vitest'
import { extensionOf, isForReader } from './fileKind'

/**
 * Hoisted, because the mock's factory is moved above the imports and needs it there.
 */
const messenger = vi.hoisted(() => ({ isWechat: false }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  // A getter, so that each test can switch the platform after the module was loaded.
  get isWechat() {
    return messenger.isWechat
  },
}))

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

test.each([
  ['方案.wps', true, false],
  ['课件.ppsx', true, false],
  ['方案.docx', false, false],
  ['手册.epub', true, true],
])('%s needs a reader of the phone: %s, in WeChat %s', (name, elsewhere, there) => {
  messenger.isWechat = false
  expect(isForReader(name)).toBe(elsewhere)
  messenger.isWechat = true
  expect(isForReader(name)).toBe(there)
})
