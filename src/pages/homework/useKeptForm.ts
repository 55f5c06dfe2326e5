import { type Ref, ref, watch } from 'vue'
import { longDraft } from '@/commons/storage/drafts'
import type { Id } from '@/store/records'

/** A form whose contents stay on the device until the server has them. */
export function useKeptForm<T extends object>(kind: string, object: Id, empty: T) {
  const draft = longDraft<T>(kind, object)
  const form = ref(empty) as Ref<T>
  /** What is written was found on the device. */
  const isResumed = ref(false)
  /** What the server has. */
  let stored: string | undefined

  /** Begins with what the server has, or with what was written after it. */
  async function open(found: T): Promise<void> {
    const kept = await draft.read()
    isResumed.value = Boolean(kept) && JSON.stringify(kept) !== JSON.stringify(found)
    form.value = isResumed.value ? kept! : found
    stored = JSON.stringify(found)
    if (kept && !isResumed.value) await draft.remove()
  }

  watch(
    form,
    (written) => {
      if (stored === undefined) return
      if (JSON.stringify(written) === stored) void draft.remove()
      else void draft.write(written)
    },
    { deep: true, flush: 'sync' },
  )

  function discard(): void {
    isResumed.value = false
    form.value = JSON.parse(stored!) as T
  }

  return { form, isResumed, open, discard, confirm: draft.confirm }
}
