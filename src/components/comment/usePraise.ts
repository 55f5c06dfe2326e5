import { texts } from '@/i18n'
import { store } from '@/store/store'
import type { Remark } from '@/store/comment/types'
import { useSending } from '../form/useSending'

/** What a praise is given to. */
export const COMMENT = 1
export const REPLY = 2

export function usePraise() {
  const { send } = useSending()
  const run = (change: () => Promise<void>) =>
    send(change, texts.componentsStrings.commitCommentFailed)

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
