import { toastFailure } from '@/commons/feedback'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import type { Remark } from '@/store/comment/types'

/** What a praise is given to. */
export const COMMENT = 1
export const REPLY = 2

export function usePraise() {
  /** A second tap before the answer would praise twice. */
  let isRunning = false

  async function run(send: () => Promise<void>) {
    if (isRunning) return
    isRunning = true
    try {
      await send()
    } catch (failure) {
      await toastFailure(failure, texts.componentsStrings.commitCommentFailed)
    } finally {
      isRunning = false
    }
  }

  const canPraise = (remark: Remark, kind: typeof COMMENT | typeof REPLY) =>
    run(async () => {
      const form = { businessId: remark.id, businessType: kind }
      const { id } = await store.dispatch('componentsCanPraise', form)
      store.commit('COMMENT_SET_PRAISE', { remark, praiseId: id })
    })

  const cancelPraise = (remark: Remark) =>
    run(async () => {
      await store.dispatch('componentsCancelPraise', remark.praiseId!)
      store.commit('COMMENT_SET_PRAISE', { remark, praiseId: '' })
    })

  return {
    togglePraise: (remark: Remark, kind: typeof COMMENT | typeof REPLY) =>
      remark.praiseId ? cancelPraise(remark) : canPraise(remark, kind),
  }
}
