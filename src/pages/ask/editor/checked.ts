import { KnownReason } from '@/commons/screen/feedback'
import { store } from '@/store/store'

/** Holds a sending back whose words the organisation forbids. The store has told the member which. */
export async function checkWords(...parts: string[]): Promise<void> {
  const text = parts.filter(Boolean).join('\n')
  // Pictures have none.
  if (!text) return
  const found = await store.dispatch('testMinGanCi', { text })
  if (found.length) throw new KnownReason()
}
