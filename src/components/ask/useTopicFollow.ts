import { type Topic, followed } from '@/store/ask/records'
import { store } from '@/store/store'

const busy = new Set<string>()

/** Follows a topic or ends that. The store says what came of it. */
export function useTopicFollow() {
  async function toggle(topic: Topic): Promise<void> {
    const key = String(topic.id)
    if (busy.has(key)) return
    busy.add(key)
    const followId = topic.attention?.id
    try {
      if (followId) {
        await store.dispatch('topicSquareCancelAttention', followId)
        await store.dispatch('setAskTopicFollowStatus', { topic, edit: 'sub' })
        return
      }
      const follow = { businessId: key, businessType: followed.topic }
      const { id } = await store.dispatch('topicSquareAttention', follow)
      await store.dispatch('setAskTopicFollowStatus', { topic, edit: 'add', id })
    } catch {
      // Told already; the button stays as it is.
    } finally {
      busy.delete(key)
    }
  }

  return { toggle }
}
