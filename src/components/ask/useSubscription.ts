import { useSpending } from '@/components/points/useSpending'
import { texts } from '@/i18n'
import { FOR_GOOD, createOwnDeeds } from '@/store/own/ownDeeds'
import type { Id } from '@/store/records'
import { sentOnce } from '@/store/sentOnce'
import { store } from '@/store/store'

const SUBSCRIBED_BEFORE = 71001

interface Subscription {
  expertId: Id
  /** Both are read anew: the screen may show old ones. */
  price: () => Promise<number | undefined>
  isSubscribed: () => Promise<boolean>
}

/** The texts come later where the server's answers are behind: nobody is asked to pay once more. */
const paid = createOwnDeeds<{ isPaid: true }>('subscription', FOR_GOOD)

/** As long as the server may not tell it yet. */
export const isPaid = (expertId: Id): boolean => Boolean(paid.of(expertId))

/** Pays for what an expert writes. Resolves with whether the member may read it. */
export function useSubscription() {
  const { isSpending, spend } = useSpending()
  async function subscribe({ expertId, price, isSubscribed }: Subscription): Promise<boolean> {
    if (isPaid(expertId)) return true
    const isDone = await spend({
      price,
      question: (points) => texts.sharedStrings.subscribeQuestion.replace('{0}', String(points)),
      pay: () =>
        sentOnce({
          about: ['subscription', expertId],
          content: {},
          find: async () => (await isSubscribed()) || undefined,
          post: (requestId) => store.dispatch('postSubscribeSubmit', { expertId, requestId }),
        }),
      paidCodes: [SUBSCRIBED_BEFORE],
      otherwise: texts.askStrings.askError,
    })
    if (isDone) paid.note(expertId, { isPaid: true })
    return isDone
  }
  return { isSpending, subscribe }
}
