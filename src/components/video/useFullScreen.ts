import { type Ref, onActivated, onBeforeUnmount, onDeactivated, ref } from 'vue'
import { startPlugin } from '@/commons/plugin/plugins'
import { side } from '@/commons/screen/onItsSide'
import { isIOS } from '@/platform/env'
import { useBackCloses } from '../view/useBackCloses'

type Lockable = ScreenOrientation & { lock?: (orientation: string) => Promise<void> }

/** Covers the screen while the phone lies on its side, or by hand. */
export function useFullScreen(box: Ref<{ $el: HTMLElement } | null>) {
  const landscapeorientation = ref(side.matches)
  let isTurned = false

  /** The browser of an iPhone can't turn the page, its shell can. */
  function turn(isWanted: boolean): void {
    if (!isIOS || isTurned === isWanted) return
    isTurned = isWanted
    startPlugin('orientation', { iosParams: [isWanted ? 'landscape' : 'portrait'] })
  }

  function cover(isWanted: boolean): void {
    if (landscapeorientation.value === isWanted) return
    landscapeorientation.value = isWanted
    startPlugin('iosFullScreen', { iosParams: isWanted })
    if (!isWanted) turn(false)
  }

  /** Nobody turns the phone for a picture that is higher than wide. */
  const isHigh = () => {
    const video = box.value?.$el.querySelector('video')
    return Boolean(video && video.videoHeight > video.videoWidth)
  }

  let isLeaving = false
  async function toggle(): Promise<void> {
    cover(!landscapeorientation.value)
    if (!landscapeorientation.value) {
      isLeaving = Boolean(document.fullscreenElement)
      if (isLeaving) await document.exitFullscreen()
      return
    }
    if (!isHigh() && window.matchMedia('(orientation: portrait)').matches) turn(true)
    try {
      // The whole box, or the browser would show the picture without its watermark.
      await box.value?.$el.requestFullscreen()
      if (!isHigh()) await (screen.orientation as Lockable).lock?.('landscape')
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
    if (document.fullscreenElement) return
    // Whoever tapped has the page back already, however the phone lies.
    if (!isLeaving) onSide()
    isLeaving = false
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
