import { type Topic, followed } from '@/store/ask/records'
import { store } from '@/store/store'
import { overtaking } from '../form/overtaking'

const busy = new Set<string>()

async function change(topic: Topic): Promise<void> {
  const followId = topic.attention?.id
  if (followId) {
    await store.dispatch('topicSquareCancelAttention', followId)
    await store.dispatch('setAskTopicFollowStatus', { topic, edit: 'sub' })
    return
  }
  const follow = { businessId: String(topic.id), businessType: followed.topic }
  const { id } = await store.dispatch('topicSquareAttention', follow)
  await store.dispatch('setAskTopicFollowStatus', { topic, edit: 'add', id })
}

/** Follows a topic or ends that. The store says what came of it. */
export function useTopicFollow() {
  async function toggle(topic: Topic): Promise<void> {
    const key = String(topic.id)
    if (busy.has(key)) return
    busy.add(key)
    try {
      await overtaking(() => change(topic))
    } catch {
      // Told already; the button stays as it is.
    } finally {
      busy.delete(key)
    }
  }

  return { toggle }
}
