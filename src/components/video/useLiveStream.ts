import { type Ref, ref, watch } from 'vue'
import type { useMedia } from '../media/useMedia'
import { onNetworkReturn } from '../view/onNetworkReturn'
import type { useStream } from './useStream'

interface Options {
  /** Where its session says that it is sent. */
  src: () => string
  /** What is played. */
  address: Ref<string>
  media: ReturnType<typeof useMedia>
  feed: ReturnType<typeof useStream>
  hasStarted: Readonly<Ref<boolean>>
  /** It is wanted once more; counts until it plays. */
  again: (tries: number) => void
}

/** What is sent at this moment: how it begins again, and under which address. */
export function useLiveStream(
  video: Ref<HTMLVideoElement | null>,
  { src, address, media, feed, hasStarted, again }: Options,
) {
  const { state, play } = media
  let tries = 0

  function reload(): void {
    address.value = src()
    // What is sent by now has no such place.
    state.currentTime = 0
    if (!feed.isFed.value) return media.reload()
    state.isBroken = false
    void feed.start().then(() => state.isBroken || play())
  }

  function retry(): void {
    reload()
    again(++tries)
  }

  /** Whoever stops it goes on with what is sent by then. */
  function togglePlay(): void {
    if (state.playing || !hasStarted.value) return media.togglePlay()
    retry()
    play()
  }

  /** By the viewer: a browser also stops what it couldn't load, and what has come to its end. */
  function isStopped(): boolean {
    const { paused = false, error, ended } = video.value ?? {}
    return hasStarted.value && paused && !error && !ended
  }
  const isStuck = ref(false)
  /** Whoever had stopped it, or has begun to play something in another window, goes on by a tap. */
  function goOn(): void {
    if (isStopped()) state.isBroken = false
    // Each try stops what plays in other windows: in one that nobody looks at, it can wait.
    else if (hasStarted.value || !document.hidden) {
      isStuck.value = true
      if (state.isBroken) reload()
      again(++tries)
    }
  }
  /** It comes some seconds after its session, and again after a break. */
  watch(
    () => state.isBroken || (state.playing && state.isWaiting),
    (isDown, _, onCleanup) => {
      if (!isDown) return
      const timer = setInterval(goOn, 5000 * (1 + Math.random()))
      onCleanup(() => {
        clearInterval(timer)
        isStuck.value = false
      })
    },
  )
  onNetworkReturn(() => state.isBroken && goOn())
  /** Each answer may sign its address anew: what plays, or was stopped, keeps the one that it has. */
  watch([src, isStuck, () => state.isBroken], ([now, ...isDown]) => {
    if (now === address.value) return
    if (!hasStarted.value || (!isStopped() && (video.value?.ended || isDown.includes(true))))
      reload()
  })

  return { reload, retry, togglePlay, started: () => void (tries = 0) }
}
