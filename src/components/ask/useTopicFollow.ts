import { type Topic, followed } from '@/store/ask/records'
import { store } from '@/store/store'
import { oneAtATime } from '../form/overtaking'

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
    // A failure has been told already; the button stays as it is.
    await oneAtATime(`topic ${topic.id}`, () => change(topic)).catch(() => {})
  }

  return { toggle }
}
