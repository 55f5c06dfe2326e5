import { type Ref, computed, nextTick, onBeforeUnmount, onMounted, ref, watch } from 'vue'
import type Hls from 'hls.js'
import { pause } from '@/commons/keeping/pauses'
import { encrypted } from '../frame/isReached'

const PLAYLIST = 'application/vnd.apple.mpegurl'

/** Code of an element's error: the browser doesn't play this. */
const REFUSED = 4

const playsLists = () => Boolean(document.createElement('video').canPlayType(PLAYLIST))

/**
 * Live streams and some recordings come as a list of parts. Where a browser can't play that itself, a player for it is
 * loaded and feeds the element.
 */
export function useStream(video: Ref<HTMLVideoElement | null>, src: () => string) {
  const isList = () => /\.m3u8($|\?)/.test(src())
  const refused = ref<string>()
  const isFed = computed(() => isList() && (refused.value === src() || !playsLists()))
  let player: Hls | undefined
  let isOver = false

  const failed = () => video.value?.dispatchEvent(new Event('error'))

  async function feed(): Promise<void> {
    player?.destroy()
    player = undefined
    if (!isFed.value) return
    const { default: Player } = await import('hls.js/light')
    // It may have been asked to begin once more meanwhile.
    if (isOver || !video.value || player) return
    player = new Player({
      xhrSetup: (request, url) => request.open('GET', encrypted(url)),
    })
    player.on(Player.Events.ERROR, (_, { fatal }) => {
      if (fatal) failed()
    })
    player.loadSource(src())
    player.attachMedia(video.value)
  }
  const start = () => feed().catch(failed)

  const isRefused = () => isList() && !isFed.value && video.value?.error?.code === REFUSED
  /** A browser may refuse a list whose parts lie on another site. If scripts can read it, it is to be fed after all. */
  async function takeOver(): Promise<boolean> {
    const address = src()
    const list = await Promise.race([fetch(encrypted(address)), pause(5000)])
    if (!list?.ok) return false
    const { default: Player } = await import('hls.js/light')
    // On a screen that was left meanwhile it would play unseen.
    if (!Player.isSupported() || !video.value?.isConnected) return false
    refused.value = address
    await nextTick()
    return isFed.value
  }

  onMounted(start)
  watch(src, start, { flush: 'post' })
  onBeforeUnmount(() => {
    isOver = true
    player?.destroy()
  })

  return { isFed, start, isRefused, takeOver }
}
