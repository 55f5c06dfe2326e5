import { shallowRef } from 'vue'
import type { AudioOptions, VideoSource } from '@/commons/screen/mediaOptions'
import { useWayToFront } from '../view/useWayToFront'

/** What a player plays, under another address once its own has run out: `renew` it where it breaks off. */
export function useSource<Source extends VideoSource | AudioOptions>(
  first: Source,
  isBroken: () => boolean,
) {
  const source = shallowRef(first)
  const inFront = useWayToFront()

  async function renew(): Promise<void> {
    const former = source.value
    const src = await former.renewed?.().catch(() => undefined)
    if (!src) return
    await inFront()
    // It may play again by itself, or something else.
    if (isBroken() && source.value === former) source.value = { ...former, src }
  }

  return { source, renew }
}
