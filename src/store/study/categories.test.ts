/*
 * Pins down how the two tree builders differ: one goes by the length of the path and compares ids
 * strictly, the other follows parent ids to any depth and takes 7 and '7' as equal.
 */
import { expect, test } from 'vitest'
import { treeBelow, twoLevels } from './categories'

test('the two-level tree takes depths one and two, and only children of the very same id', () => {
  const list = [
    { id: 5, name: 'Five', path: '5,' },
    { id: 'a', name: 'A', path: 'a,' },
    { id: 'a1', parentId: 'a', name: 'A1', path: 'a,a1,' },
    { id: 'a11', parentId: 'a1', name: 'A11', path: 'a,a1,a11,' },
    { id: 'x', parentId: '5', name: 'X', path: '5,x,' },
  ]
  // 'a,a1,' counts as depth two and 'a,a1,a11,' as three, so A11 is left out. X names '5' as its
  // parent while Five has the number 5, so Five stays without children.
  const shape = twoLevels(list).map(({ id, childCatalogs }) => [
    id,
    childCatalogs!.map((c) => c.id),
  ])
  expect(shape).toEqual([
    [5, []],
    ['a', ['a1']],
  ])
})

test('the tree below a category keeps every depth and drops records without a known parent', () => {
  // B1 stands before its parent on purpose: the order of the list must not matter.
  const list = [
    { id: 'b1', parentId: 'b', name: 'B1' },
    { id: 'b', parentId: '7', name: 'B' },
    { id: 'lost', parentId: 'gone', name: 'Lost' },
    { id: 'b11', parentId: 'b1', name: 'B11' },
  ]
  expect(treeBelow(7, list)).toMatchObject([
    { id: 'b', children: [{ id: 'b1', children: [{ id: 'b11' }] }] },
  ])
  expect(treeBelow(7, list)).toHaveLength(1)
  // The tree is built from copies; the caller's records stay as they were.
  expect(list[1]).not.toHaveProperty('children')
})
