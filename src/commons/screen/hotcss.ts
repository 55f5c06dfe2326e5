/**
 * Scales the screens: lengths in rem follow the screen's width through the root font size.
 * The build's px-to-rem step counts on the figures here: 375 px wide gives 23.4375 px.
 */

interface Scaling {
  dpr: number
  maxWidth: number
  designWidth?: number | undefined
  px2rem(px: number | string, designWidth?: number): number
  rem2px(rem: number, designWidth?: number): number
  mresize(): void
  /** Called after each change of the root font size. */
  callback?: () => void
  timer?: ReturnType<typeof setTimeout> | undefined
}

declare global {
  interface Window {
    hotcss: Scaling
  }
}

const WRITTEN_FOR = 375
const root = document.documentElement
const hints = document.querySelector<HTMLMetaElement>('meta[name="hotcss"]')?.content ?? ''
const hint = (name: string) => Number(new RegExp(`${name}=([\\d.]+)`).exec(hints)?.[1]) || undefined

const hotcss: Scaling = {
  dpr: hint('initial-dpr') ?? Math.min(3, Math.max(1, Math.floor(window.devicePixelRatio || 1))),
  maxWidth: hint('max-width') ?? 640,
  designWidth: hint('design-width'),
  px2rem: (px, designWidth = hotcss.designWidth ?? WRITTEN_FOR) =>
    (320 * parseInt(String(px), 10)) / designWidth / 20,
  rem2px: (rem, designWidth = hotcss.designWidth ?? WRITTEN_FOR) => (20 * rem * designWidth) / 320,
  mresize() {
    const { dpr, maxWidth } = hotcss
    const layout = root.getBoundingClientRect().width || window.innerWidth
    const width = Math.min(layout, maxWidth * dpr)
    if (!width) return
    root.style.fontSize = `${((root.offsetWidth > 375 ? 19.25 : 20) * width) / 320}px`
    hotcss.callback?.()
  },
}

function setViewport(scale: number): void {
  let viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')
  if (!viewport) {
    viewport = document.createElement('meta')
    viewport.name = 'viewport'
    document.head.append(viewport)
  }
  // With "cover" the page learns where the status bar and the notch are.
  viewport.content = `width=device-width, initial-scale=${scale}, minimum-scale=${scale}, maximum-scale=${scale}, user-scalable=no, viewport-fit=cover`
}

window.hotcss = hotcss
root.setAttribute('data-dpr', String(hotcss.dpr))
root.setAttribute('max-width', String(hotcss.maxWidth))
if (hotcss.designWidth) root.setAttribute('design-width', String(hotcss.designWidth))
setViewport(1 / hotcss.dpr)

hotcss.mresize()
window.addEventListener('load', hotcss.mresize)
// Some web views report their width late.
setTimeout(hotcss.mresize, 333)
window.addEventListener('resize', () => {
  clearTimeout(hotcss.timer)
  hotcss.timer = setTimeout(hotcss.mresize, 33)
})

export default hotcss
