/*
 * Checks that getMySelfMessage stores a numeric phone number as a string, and that a later answer
 * without a number clears it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answer } from '../../../tests/backEnd'
import '../screenModules'
import { store } from '../store'

afterEach(() => vi.unstubAllGlobals())

test("a phone number may come as a figure, and one that is missing isn't there", async () => {
  answer({ 'human/member/edit-detail': { id: 1, phoneNumber: 13826000137 } })
  await store.dispatch('getMySelfMessage')
  expect(store.state.profile.profileMySelfMessage.phoneNumber).toBe('13826000137')
  // The id is needed: an answer without one is ignored, and the earlier number would stay.
  answer({ 'human/member/edit-detail': { id: 1 } })
  await store.dispatch('getMySelfMessage')
  expect(store.state.profile.profileMySelfMessage.phoneNumber).toBeFalsy()
})
