import { expect, test, vi } from 'vitest'
import * as storage from '@/platform/storage'
import { quickDraft } from './drafts'
import * as feedback from '../screen/feedback'
import { rootVm } from '../session/setVm'

test('a full storage is said once, until there is room again', async () => {
  const said = vi.spyOn(feedback, 'toast').mockResolvedValue()
  const keep = vi.spyOn(storage, 'keep').mockReturnValue(false)
  const draft = quickDraft('exam', 7)
  expect([draft.write('A'), draft.write('AB')]).toEqual([false, false])
  await vi.waitFor(() => expect(said).toHaveBeenCalledTimes(1))
  keep.mockRestore()
  expect(draft.write('ABC')).toBe(true)
})

test('an answer that arrives after a sign-out still belongs to its member', () => {
  rootVm.global.currentUser = { id: 'a' }
  const draft = quickDraft<string>('exam', 7)
  draft.write('A')
  rootVm.global.currentUser = { id: 'b' }
  draft.write('B')
  expect(quickDraft('exam', 7).read()).toBeUndefined()
  rootVm.global.currentUser = { id: 'a' }
  expect(quickDraft('exam', 7).read()).toBe('B')
})
