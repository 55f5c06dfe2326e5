/*
 * Checks the selector rewrite by calling `spelledOut` directly, and the rewrite of sides by
 * running the plugin through postcss.
 */
import postcss from 'postcss'
import { expect, test } from 'vitest'
import { olderStyles, spelledOut } from './olderStyles'

test('a selector with choices is spelled out for engines without :where()', () => {
  // Two choices times one give two selectors; the comma within `:not()` lies a level deeper and
  // splits nothing.
  expect(spelledOut(':where(a, [role="x"]):hover > :where(i:not(.b, .c))')).toEqual([
    'a:hover > i:not(.b, .c)',
    '[role="x"]:hover > i:not(.b, .c)',
  ])
})

test('sides get a declaration each, however their values are written', () => {
  const css = 'a { inset: min(0px, 1px - 2px) 0 var(--x); padding-inline: var(--y) !important }'
  // `left` has no value of its own and takes the second, 0.
  expect(postcss([olderStyles()]).process(css, { from: undefined }).css).toBe(
    'a { top: min(0px, 1px - 2px); right: 0; bottom: var(--x); left: 0; ' +
      'padding-left: var(--y) !important; padding-right: var(--y) !important }',
  )
})
