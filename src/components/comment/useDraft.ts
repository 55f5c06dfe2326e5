import { watch } from 'vue'
import { type QuickDraft, quickDraft } from '@/commons/storage/drafts'
import { memberKnown } from '@/commons/session/memberKnown'
import type { Id } from '@/store/records'

/**
 * Keeps what is being written about an object until it is sent, and brings it back. Hand what was sent to
 * `confirm` of the draft that was current then: the screen may have gone on meanwhile.
 */
export function useDraft<T>(
  kind: string,
  object: () => Id[],
  /** Nothing, where there is nothing to keep. */
  written: () => T | undefined,
  restore: (kept: T | undefined) => void,
): () => QuickDraft<T> {
  let draft!: QuickDraft<T>
  let isRestoring = false

  async function begin(): Promise<void> {
    const own = quickDraft<T>(kind, ...object())
    draft = own
    isRestoring = true
    restore(undefined)
    isRestoring = false
    await memberKnown()
    if (own !== draft || written()) return
    const kept = own.read()
    if (kept) restore(kept)
  }
  watch(() => object().join('/'), begin, { immediate: true })

  watch(
    written,
    (now) => {
      if (isRestoring) return
      if (now) draft.write(now)
      else draft.remove()
    },
    { flush: 'sync' },
  )
  return () => draft
}
