import { type Ref, onActivated, onBeforeUnmount, onDeactivated, ref } from 'vue'
import { startPlugin } from '@/commons/plugin/plugins'
import { useBackCloses } from '../view/useBackCloses'

/** A phone on its side; an open keyboard leaves a wide strip as well, but never as wide. */
const ON_ITS_SIDE = '(min-aspect-ratio: 13/9) and (max-height: 500px)'

type Lockable = ScreenOrientation & { lock?: (orientation: string) => Promise<void> }

/** Covers the screen while the phone lies on its side, or by hand. */
export function useFullScreen(box: Ref<{ $el: HTMLElement } | null>) {
  const side = window.matchMedia(ON_ITS_SIDE)
  const landscapeorientation = ref(side.matches)

  function cover(isWanted: boolean): void {
    if (landscapeorientation.value === isWanted) return
    landscapeorientation.value = isWanted
    startPlugin('iosFullScreen', { iosParams: isWanted })
  }

  async function toggle(): Promise<void> {
    cover(!landscapeorientation.value)
    if (!landscapeorientation.value) {
      if (document.fullscreenElement) await document.exitFullscreen()
      return
    }
    try {
      // The whole box, or the browser would show the picture without its watermark.
      await box.value?.$el.requestFullscreen()
      await (screen.orientation as Lockable).lock?.('landscape')
    } catch {
      // It covers the page as it is.
    }
  }

  useBackCloses(() => landscapeorientation.value, toggle, { showsVideo: true })

  let isAside = false
  const onSide = () => cover(side.matches && !isAside)
  // The next screen has the phone's status bar.
  onDeactivated(() => {
    isAside = true
    cover(false)
  })
  onActivated(() => {
    isAside = false
    onSide()
  })
  const onLeave = () => {
    if (!document.fullscreenElement) onSide()
  }
  // Older web views know the list's own listener only.
  side.addListener(onSide)
  document.addEventListener('fullscreenchange', onLeave)
  onBeforeUnmount(() => {
    side.removeListener(onSide)
    document.removeEventListener('fullscreenchange', onLeave)
    cover(false)
  })

  return { landscapeorientation, toggle }
}
