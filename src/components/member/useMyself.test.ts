/*
 * Checks that a rejected store action still ends the loading: without a record, the status settles
 * on `loadError` instead of staying at `loadingDetail`.
 */
import { expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { store } from '@/store/store'
import { useMyself } from './useMyself'

test("the member's record that is asked for without a network can be asked for again", async () => {
  // The code of the action never came.
  vi.spyOn(store, 'dispatch').mockRejectedValue(new HttpFailure(0))
  const { status, load } = useMyself()
  await load().catch(() => {})
  expect(status.value).toBe('loadError')
})
