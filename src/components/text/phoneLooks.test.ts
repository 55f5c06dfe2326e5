/*
 * Runs fitToPhone on a table of one row and reads back which widths its cells keep.
 */
import { expect, test } from 'vitest'
import { fitToPhone } from './phoneLooks'

// 302 is over the limit of 300, but goes only where a neighbour has no width.
test.each([
  ['<td width="60">1</td><td width="302">字</td>', ['60', '302']],
  ['<td style="width: 45pt">1</td><td style="width: 300pt">字</td>', ['45pt', '300pt']],
  ['<td>1</td><td width="302">字</td>', ['', '']],
])('cells share their row where each has a width: %s', (cells, widths) => {
  const text = document.createElement('div')
  text.innerHTML = `<table><tr>${cells}</tr></table>`
  fitToPhone(text, text.innerHTML)
  const left = Array.from(text.querySelectorAll('td'), (cell) => {
    return cell.style.width || cell.getAttribute('width') || ''
  })
  expect(left).toEqual(widths)
})
