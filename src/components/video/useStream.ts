import { type Ref, computed, onBeforeUnmount, onMounted, watch } from 'vue'
import type Hls from 'hls.js'
import { encrypted } from '../frame/isReached'

const PLAYLIST = 'application/vnd.apple.mpegurl'

const playsLists = () => Boolean(document.createElement('video').canPlayType(PLAYLIST))

/**
 * Live streams and some recordings come as a list of parts. Where a browser can't play that itself, a player for it is
 * loaded and feeds the element.
 */
export function useStream(video: Ref<HTMLVideoElement | null>, src: () => string) {
  const isFed = computed(() => /\.m3u8($|\?)/.test(src()) && !playsLists())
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

  onMounted(start)
  watch(src, start, { flush: 'post' })
  onBeforeUnmount(() => {
    isOver = true
    player?.destroy()
  })

  return { isFed, start }
}
