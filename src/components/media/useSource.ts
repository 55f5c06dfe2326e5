import { shallowRef } from 'vue'
import type { AudioOptions, VideoSource } from '@/commons/screen/mediaOptions'
import { useWayToFront } from '../view/useWayToFront'

/** In ms. A file that is broken has no better address: it isn't asked for all the time. */
export const FRESH = 60_000

/** What a player plays, under another address once its own has run out: `renew` it where it breaks off. */
export function useSource<Source extends VideoSource | AudioOptions>(
  first: Source,
  isBroken: () => boolean,
) {
  const source = shallowRef(first)
  const inFront = useWayToFront()
  let renewed = { source: first, until: 0 }

  async function renew(): Promise<void> {
    const former = source.value
    if (former === renewed.source && Date.now() < renewed.until) return
    const src = await former.renewed?.().catch(() => undefined)
    if (!src || src === former.src) return
    await inFront()
    // It may play again by itself, or something else.
    if (!isBroken() || source.value !== former) return
    source.value = { ...former, src }
    renewed = { source: source.value, until: Date.now() + FRESH }
  }

  return { source, renew }
}
