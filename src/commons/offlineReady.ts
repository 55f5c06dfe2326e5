import { loadTexts } from '@/i18n'

type Load = () => Promise<unknown>

const loads = new Set<Load>([
  () => loadTexts(),
  () => import('vant/es/toast'),
  () => import('vant/es/dialog'),
])

/** Names code that answering or studying needs, and that otherwise arrives with its first use. */
export function alsoOffline(load: Load): void {
  loads.add(load)
}

/**
 * Brings everything that saving, warning and handing in take, while there is a network. A screen where
 * members answer or study calls it when it opens. What fails now is tried again with the next call.
 */
export async function offlineReady(): Promise<void> {
  const results = await Promise.allSettled([...loads].map((load) => load()))
  for (const [place, load] of [...loads].entries())
    if (results[place]?.status === 'fulfilled') loads.delete(load)
}
