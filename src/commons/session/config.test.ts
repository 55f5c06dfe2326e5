/*
 * Checks that the about texts reject unknown keys and that the support lines follow the language.
 */
import { expect, test, vi } from 'vitest'
import { setLocale } from '@/i18n'
import config, { supportLines } from './config'

test('answers its own keys only', () => {
  expect(config.get('undertake')).toMatch(/^技术支持：/)
  expect(() => config.get('')).toThrow('Key [] is not defined')
  expect(() => config.get('version')).toThrow('Key [version] is not defined')
  // A plain object would find this key on its prototype; the Map doesn't.
  expect(() => config.get('constructor')).toThrow('is not defined')
})

test('the support lines speak the language in force', async () => {
  expect(supportLines()[1]).toMatch(/^技术支持：/)
  await setLocale('en')
  await vi.waitFor(() => expect(supportLines()[1]).toMatch(/^Technical support: /))
})
