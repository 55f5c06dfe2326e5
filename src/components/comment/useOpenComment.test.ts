/*
 * Has `dispatch` reject as if the network were gone and expects `find` to end in 'loadError':
 * `readComments` catches the rejection and marks the load as failed in the store, which stops the
 * search.
 */
import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import '@/store/screenModules'
import { store } from '@/store/store'
import { useOpenComment } from './useOpenComment'

test('a comment that is asked for without a network can be asked for again', async () => {
  // The code of the action never came.
  vi.spyOn(store, 'dispatch').mockRejectedValue(new HttpFailure(0))
  let open!: ReturnType<typeof useOpenComment>
  const about = { commentId: 1, businessId: 1, businessType: 1, title: '' }
  const setup = () => ((open = useOpenComment(about)), () => undefined)
  createApp({ setup }).mount(document.createElement('div'))
  await open.find().catch(() => {})
  expect(open.status.value).toBe('loadError')
})
