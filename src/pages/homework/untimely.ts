import { texts } from '@/i18n'
import type { StudyTask } from '@/store/home/messageTypes'
import { store } from '@/store/store'

/** Why homework can't be handed in now; empty when it can. By the server's clock: a phone's may be wrong. */
export async function untimely({ startTime, endTime }: StudyTask): Promise<string> {
  if (!startTime && !endTime) return ''
  const now = await store.dispatch('messageServiceTime')
  const { homeWorkTips3, homeWorkTips8 } = texts.homeStrings
  if (startTime && now < startTime) return homeWorkTips3
  return endTime && now > endTime ? homeWorkTips8 : ''
}
