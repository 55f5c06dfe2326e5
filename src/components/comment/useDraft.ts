import { shallowRef, watch } from 'vue'
import { type Work, openWork } from '@/commons/keeping/work'
import type { Id } from '@/store/records'

interface Draft<T> {
  /** Forgets what was sent, but nothing that was written since. */
  confirm: (sent: T) => Promise<void>
}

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
): () => Draft<T> {
  let opening!: Promise<Work<{ draft: T | null }>>
  const work = shallowRef<Awaited<typeof opening>>()
  let isRestoring = false
  /** What is shown was kept, and nothing has been written since. */
  let isRestored = false

  function show(kept: T | undefined): void {
    isRestoring = true
    restore(kept)
    isRestoring = false
    isRestored = kept !== undefined
  }

  async function begin(): Promise<void> {
    const own = openWork<{ draft: T | null }>(kind, ...object())
    opening = own
    show(undefined)
    const opened = await own
    if (own !== opening) return
    work.value = opened
    if (!written() && opened.parts.draft) show(opened.parts.draft)
  }
  watch(() => object().join('/'), begin, { immediate: true })
  // The screen before this one was still sending what is shown, and it has arrived.
  watch(
    () => work.value?.parts.draft,
    (kept) => {
      if (!kept && isRestored) show(undefined)
    },
  )

  watch(
    written,
    (now) => {
      if (isRestoring) return
      isRestored = false
      void opening.then((own) => own.put('draft', now ?? null))
    },
    { flush: 'sync' },
  )
  return () => {
    const own = opening
    return { confirm: async (sent) => (await own).forget({ draft: sent }) }
  }
}
