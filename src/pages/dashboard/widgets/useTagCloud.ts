/*
 * Draws words on a canvas as a slowly turning sphere. Their places are computed once for each list
 * of words; a frame then turns them by the shared `angle`, projects them and paints them. An
 * intersection observer starts and stops the frames, while a resize or a new list repaints at
 * once.
 */
import { type ShallowRef, onBeforeUnmount, onMounted, watch } from 'vue'

const COLORS = ['#7fdcff', '#ffffff', '#9fe8b8', '#ffd98a', '#b9c8ff']
/** Of a full turn, each second. */
const TURN = 0.3
const TILT = 0.35

interface Word {
  text: string
  x: number
  y: number
  z: number
}

/** Spreads words evenly on a sphere. */
function sphere(texts: string[]): Word[] {
  // The golden angle, about 2.4 radians: words that follow each other by it don't line up in
  // columns.
  const golden = Math.PI * (3 - Math.sqrt(5))
  return texts.map((text, place) => {
    // The half step keeps words off the poles: four words stand at 0.75, 0.25, -0.25 and -0.75.
    const y = 1 - ((place + 0.5) / texts.length) * 2
    const ring = Math.sqrt(1 - y * y)
    return { text, y, x: Math.cos(golden * place) * ring, z: Math.sin(golden * place) * ring }
  })
}

/** A turning cloud of words. It rests while nobody sees it, and for those who want no motion. */
export function useTagCloud(
  canvas: Readonly<ShallowRef<HTMLCanvasElement | null>>,
  texts: () => string[],
): void {
  const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches
  let words = sphere(texts())
  let angle = 0.6
  let frame = 0
  let before = 0

  function draw(): void {
    const { clientWidth: width, clientHeight: height } = canvas.value!
    const density = Math.min(devicePixelRatio || 1, 2)
    if (!width) return
    if (canvas.value!.width !== Math.round(width * density)) {
      canvas.value!.width = Math.round(width * density)
      canvas.value!.height = Math.round(height * density)
    }
    const pen = canvas.value!.getContext('2d')!
    // Sets the scale outright; a relative `scale` would add up from frame to frame.
    pen.setTransform(density, 0, 0, density, 0, 0)
    pen.clearRect(0, 0, width, height)
    pen.textAlign = 'center'
    pen.textBaseline = 'middle'
    const size = width / 26
    const family = getComputedStyle(canvas.value!).fontFamily

    const placed = words.map((word, place) => {
      const x = word.x * Math.cos(angle) + word.z * Math.sin(angle)
      const z = word.z * Math.cos(angle) - word.x * Math.sin(angle)
      const y = word.y * Math.cos(TILT) - z * Math.sin(TILT)
      return { ...word, x, y, near: (z + 1) / 2, color: COLORS[place % COLORS.length]! }
    })
    // The farthest come first, so that nearer words are painted over them.
    for (const { text, x, y, near, color } of placed.toSorted((one, two) => one.near - two.near)) {
      pen.font = `${size * (0.72 + near * 0.5)}px ${family}`
      pen.globalAlpha = 0.3 + near * 0.7
      pen.fillStyle = color
      // Long words near the edge stay whole.
      const room = (width - pen.measureText(text).width) / 2 - 4
      const away = Math.max(-room, Math.min(room, x * width * 0.4))
      pen.fillText(text, width / 2 + away, height / 2 + y * height * 0.42, width - 8)
    }
  }

  function turn(now: number): void {
    // At most 100 ms count, so that after a rest, when `before` is old, the cloud moves on by 0.03
    // radians at most and doesn't leap.
    angle += (Math.min(now - before, 100) / 1000) * TURN
    before = now
    draw()
    frame = requestAnimationFrame(turn)
  }

  const sight = new IntersectionObserver((entries) => {
    // Without this, a second report of being in sight would start another loop beside the first.
    cancelAnimationFrame(frame)
    if (!entries.at(-1)!.isIntersecting) return
    if (isStill) draw()
    else frame = requestAnimationFrame(turn)
  })
  const size = new ResizeObserver(draw)
  onMounted(() => {
    sight.observe(canvas.value!)
    size.observe(canvas.value!)
  })
  watch(texts, (now) => {
    words = sphere(now)
    draw()
  })
  onBeforeUnmount(() => {
    cancelAnimationFrame(frame)
    sight.disconnect()
    size.disconnect()
  })
}
