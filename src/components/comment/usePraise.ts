import { toastFailure } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import type { Remark } from '@/store/comment/types'
import type { Id } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { oneAtATime } from '../form/overtaking'

/** What a praise is given to. */
export const COMMENT = 1
export const REPLY = 2
type Kind = typeof COMMENT | typeof REPLY

type Find = (remark: Remark, kind: Kind) => Promise<Id | '' | undefined>

const findShared: Find = ({ id }, kind) =>
  store.dispatch('findPraise', { id, isReply: kind === REPLY })

/**
 * `find` tells the member's own praise as the back end has it, for hosts with comments of their own. It rejects
 * where the remark isn't there.
 */
export function usePraise(find = findShared) {
  const run = (remark: Remark, kind: Kind, change: () => Promise<void>) =>
    oneAtATime(`remark ${kind} ${remark.id}`, change).catch((failure) =>
      toastFailure(failure, texts.componentsStrings.commitCommentFailed),
    )

  const canPraise = (remark: Remark, kind: Kind) =>
    run(remark, kind, async () => {
      const form = { businessId: remark.id, businessType: kind }
      let praiseId: Id | '' | undefined
      await settled(
        async () => (praiseId = (await store.dispatch('componentsCanPraise', form)).id),
        async () => Boolean((praiseId = await find(remark, kind))),
      )
      // Some answers don't name it, and without its id nobody can take it away again.
      praiseId ??= await find(remark, kind)
      if (praiseId) store.commit('COMMENT_SET_PRAISE', { remark, praiseId })
    })

  const cancelPraise = (remark: Remark, kind: Kind) =>
    run(remark, kind, async () => {
      await settled(
        () => store.dispatch('componentsCancelPraise', remark.praiseId!),
        async () => !(await find(remark, kind)),
      )
      store.commit('COMMENT_SET_PRAISE', { remark, praiseId: '' })
    })

  return {
    togglePraise: (remark: Remark, kind: Kind) =>
      remark.praiseId ? cancelPraise(remark, kind) : canPraise(remark, kind),
  }
}
