import { readFileSync, readdirSync } from 'node:fs'
import { expect, test } from 'vitest'

/** The browser says nothing of a token that doesn't exist: its colour or size is merely missing. */
test('every token that a style takes is defined somewhere', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  const text = files
    .filter((name) => /\.(vue|css|ts)$/.test(name))
    .map((name) => readFileSync(`src/${name}`, 'utf8'))
    .join('\n')
  const defined = new Set(
    Array.from(text.matchAll(/(--[\w-]+)['"`]?\s*[:,\]]/g), ([, name]) => name),
  )
  const taken = Array.from(text.matchAll(/var\((--[\w-]+)\s*\)/g), ([, name]) => name!)
  expect(taken.length).toBeGreaterThan(1000)
  expect(taken.filter((name) => !defined.has(name) && !name.startsWith('--van-'))).toEqual([])
})
