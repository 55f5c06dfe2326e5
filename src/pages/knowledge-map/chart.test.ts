/*
 * Checks that `createChart` adds one element to its box and `dispose` removes it.
 */
import { expect, test } from 'vitest'
import { createChart } from './chart'

test('a map that is closed leaves nothing in its place', () => {
  const box = document.createElement('div')
  const chart = createChart(box)
  expect(box.childElementCount).toBe(1)
  chart.dispose()
  expect(box.childElementCount).toBe(0)
})
