import { loadTexts } from '@/i18n'
import { lineIsFree } from './freeLine'

/** What answering or studying needs, and what otherwise arrives with its first use. */
const loads = new Set<() => Promise<unknown>>([
  () => loadTexts(),
  () => import('vant/es/toast'),
  () => import('vant/es/dialog'),
  () => import('@/components/pictures/Photos.vue'),
  () => import('@/components/exam/AttemptsSheet.vue'),
])

/**
 * Brings everything that saving, warning and handing in take, while there is a network. A screen where
 * members answer or study calls it when it opens. What fails now is tried again with the next call.
 */
export async function offlineReady(): Promise<void> {
  const results = await Promise.allSettled([...loads].map((load) => load()))
  for (const [place, load] of [...loads].entries())
    if (results[place]?.status === 'fulfilled') loads.delete(load)
}

/** The same for a screen that plays: its recording comes first. */
export const offlineReadySoon = (): Promise<void> => lineIsFree().then(offlineReady)
