/*
 * Checks that `withMembers` turns a null member into an empty object, and keeps a null row and the
 * record count as they are.
 */
import { expect, test } from 'vitest'
import { withMembers } from './withMembers'

test('a row without its person stays, also beside a missing one', async () => {
  const rows = [{ id: 1, member: null }, null, { id: 2, member: { fullName: 'Emma' } }]
  const found = await withMembers(Promise.resolve({ items: rows, recordCount: 3 }) as never)
  expect(found).toEqual({
    items: [{ id: 1, member: {} }, null, { id: 2, member: { fullName: 'Emma' } }],
    recordCount: 3,
  })
})
