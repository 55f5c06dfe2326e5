/*
 * Checks which names `legible` keeps when signs crowd each other, and where `fitted` cuts a name
 * to a given width.
 */
import { expect, test } from 'vitest'
import { fitted, legible } from './labels'

const sign = (key: string, x: number, y: number, rank: number, isDot = false) => ({
  key,
  name: '项目管理',
  x,
  y,
  size: 30,
  rank,
  isDot,
})

test('a name is left out where it would cover a more important one, or a picture', () => {
  const signs = [
    sign('minor', 0, 0, 4),
    sign('major', 40, 0, 0),
    sign('apart', 100, 0, 4),
    sign('above', 200, 0, 0),
    sign('below', 200, 30, 4),
    sign('over a dot', 300, 0, 4),
    sign('dot', 300, 25, 4, true),
  ]
  // `above` ranks first but loses its name to the picture 30 below it; a dot 25 below does no
  // harm.
  expect([...legible(signs)]).toEqual(['major', 'apart', 'below', 'over a dot'])
})

test('a shortened name needs no more room than it was given', () => {
  expect(fitted('项目管理实战...', 80)).toBe('项目管理实战...')
  expect(fitted('项目管理实战：从计划...', 116)).toBe('项目管理实战：从计…')
  expect(fitted('项目管理', 44)).toBe('项目管理')
})
