/*
 * Sends a faked approval through the real store: codes that come as the texts '4', '1' and '0'
 * must reach the caller as numbers, and an empty entry among the decisions must be gone.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answer } from '../../../tests/backEnd'
import '../screenModules'
import { store } from '../store'

afterEach(() => vi.unstubAllGlobals())

test('the codes of an approval may be texts', async () => {
  const userCurrent = [{ userName: 'Lin', confirmResult: '0' }, null]
  const desc = { status: '4', taskListLength: '1', nodes: [{ name: 'Head', userCurrent }] }
  answer({ 'system/approved-record-detail/1': desc })
  expect(await store.dispatch('getApprovalDesc', 1)).toEqual({
    status: 4,
    taskListLength: 1,
    nodes: [{ name: 'Head', userCurrent: [{ userName: 'Lin', confirmResult: 0 }] }],
  })
})
