/*
 * A page with a null member, a missing row and a full row goes in; just the null member turns into
 * an empty object.
 */
import { expect, test } from 'vitest'
import { bringMembers } from './bringMembers'

test('a row without its person stays, also beside a missing one', async () => {
  const rows = [{ id: 1, member: null }, null, { id: 2, member: { fullName: 'Emma' } }]
  const found = await bringMembers(Promise.resolve({ items: rows, recordCount: 3 }) as never)
  expect(found).toEqual({
    items: [{ id: 1, member: {} }, null, { id: 2, member: { fullName: 'Emma' } }],
    recordCount: 3,
  })
})
