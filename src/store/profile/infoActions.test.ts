import { afterEach, expect, test, vi } from 'vitest'
import { answer } from '../../../tests/backEnd'
import { BEHIND } from '@/commons/network/copies'
import { rootVm } from '@/commons/session/setVm'
import '../screenModules'
import { store } from '../store'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test("a phone number may come as a figure, and one that is missing isn't there", async () => {
  answer({ 'human/member/edit-detail': { id: 1, phoneNumber: 13826000137 } })
  await store.dispatch('getMySelfMessage')
  expect(store.state.profile.profileMySelfMessage.phoneNumber).toBe('13826000137')
  answer({ 'human/member/edit-detail': { id: 1 } })
  await store.dispatch('getMySelfMessage')
  expect(store.state.profile.profileMySelfMessage.phoneNumber).toBeFalsy()
})

test('a changed address is shown as the server shows it, and stays in no storage', async () => {
  vi.useFakeTimers()
  store.state.login.isLogin = true
  rootVm.$store = store
  rootVm.global = { currentUser: { id: 1 } } as never
  const old = { id: 1, email: 'old@example.com', tempField: 'ol***@example.com' }
  const now = { id: 1, email: 'new@example.com', tempField: 'ne***@example.com' }
  const shown = async (record: object) => {
    answer({ 'human/member/edit-detail': record })
    await store.dispatch('getMySelfMessage')
    const { email, tempField } = store.state.profile.profileMySelfMessage
    return tempField || email
  }
  answer({ 'human/member/update-member-info': {} })
  await store.dispatch('pdateMemberInfo', { email: now.email, captcha: '1', proof: '2' })
  expect(await shown(old)).toBe(now.email)
  expect(await shown(now)).toBe(now.tempField)
  expect(JSON.stringify(sessionStorage)).toContain(now.email)
  // The phone sets its clock right.
  vi.setSystemTime(Date.now() - 1000)
  vi.advanceTimersByTime(BEHIND)
  expect(JSON.stringify(sessionStorage)).not.toContain(now.email)
})
