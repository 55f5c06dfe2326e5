import { expect, test } from 'vitest'
import config from './config'

test('answers its own keys only', () => {
  expect(config.get('undertake')).toMatch(/^技术支持：/)
  expect(() => config.get('')).toThrow('Key [] is not defined')
  expect(() => config.get('version')).toThrow('Key [version] is not defined')
  expect(() => config.get('constructor')).toThrow('is not defined')
})
