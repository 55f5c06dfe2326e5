import { GraphChart } from 'echarts/charts'
import { init, use } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'
import { HEIGHT, type MapGraph, type Placed, type Point, WIDTH, lineFrom } from './graph'
import { FONT, GAP, fitted, legible } from './labels'
import { nodePicture } from './nodePictures'
import { palette } from './palette'

use([GraphChart, SVGRenderer])

/** What the middle of the chart shows, and how large. */
export interface Camera extends Point {
  zoom: number
}

const LIMITS = { min: 0.2, max: 2.5 }
const MOVING = 320
/** Two taps within this time are one. */
const DOUBLE = 300
/** Smaller than that, labels would have to go. */
const LEGIBLE = 0.7
/** From further away a node that leads nowhere is a dot. */
const NEAR = 0.5
const DOT = 12
/** How fast pictures grow with the map. */
const GROWTH = 0.5

const limited = (zoom: number) => Math.min(Math.max(zoom, LIMITS.min), LIMITS.max)

/** Lowest value and length; never without a length. */
function range(values: number[]): [low: number, length: number] {
  const low = Math.min(...values)
  const length = Math.max(...values) - low
  return length ? [low, length] : [low - 1, 2]
}

/** What the header covers of the chart. */
const HEADER = 48
/** A finger on a label is as near as one at the edge of a picture: the next row's pictures are further away. */
const ON_LABEL = 16
/** So much of the map always stays in sight. */
const EDGE = 70

/** The drawing of a map. Gestures and taps are the caller's. */
export function createChart(box: HTMLElement) {
  const chart = init(box, undefined, { renderer: 'svg' })
  // It would look for what lies under the finger at every move.
  const { handler } = chart.getZr()
  handler.dispose()
  // The chart does so once more at its end, and would break off there.
  handler.dispose = () => {}
  // It would hold the page's listeners, and through them every map that was ever shown.
  ;(handler as { proxy?: { dispose?(): void } }).proxy?.dispose?.()
  let camera: Camera = { x: 0, y: 0, zoom: 1 }
  /** The camera of the last drawing; until the fingers rest, the drawing itself is moved. */
  let drawn = camera
  /** What the member sees now. */
  let seen = camera
  /** What covers the lower end of the chart. */
  let foot = 0
  let shown: Placed[] = []
  let places = new Map<string, Point>()
  let redraw = () => {}
  let turning: Animation | undefined
  /** When a node was tapped last. */
  let hitAt = -Infinity

  const sheet = () => box.querySelector('svg')!

  const toPixel = ({ x, y }: Point): Point => ({
    x: box.clientWidth / 2 + (x - camera.x) * camera.zoom,
    y: box.clientHeight / 2 + (y - camera.y) * camera.zoom,
  })

  /** Makes the last drawing look as another camera sees it. */
  function seenFrom({ x, y, zoom }: Camera): string {
    const scale = zoom / drawn.zoom
    const right = (box.clientWidth / 2) * (1 - scale) + (drawn.x - x) * zoom
    const down = (box.clientHeight / 2) * (1 - scale) + (drawn.y - y) * zoom
    return `translate(${right}px, ${down}px) scale(${scale})`
  }

  /** Where a finger will have pointed once the map has come to rest: nodes are tapped on their way, too. */
  function whileTurning(finger: Point): Point {
    if (turning?.playState !== 'running') return finger
    const { a: scale, e, f } = new DOMMatrixReadOnly(getComputedStyle(sheet()).transform)
    return { x: (finger.x - e) / scale, y: (finger.y - f) / scale }
  }

  function stop(): void {
    turning?.cancel()
    turning = undefined
  }

  /** Moves the finished drawing alone: that is smooth on slow phones, too. */
  function turn(from: Camera): void {
    stop()
    if (from.x === camera.x && from.y === camera.y && from.zoom === camera.zoom) return
    const way = [{ transform: seenFrom(from) }, { transform: 'none' }]
    turning = sheet().animate?.(way, { duration: MOVING, easing: 'ease-out' })
  }

  function signs(active: string | undefined, near: Set<string>) {
    const heads = new Set(shown.map(({ parent }) => parent))
    const growth = 1 + (camera.zoom - 1) * GROWTH
    return shown.map((placed) => {
      const { key, parent, node } = placed
      const isRoot = !parent?.parent
      const isNear = near.has(key)
      const isDot = camera.zoom < NEAR && !isRoot && !isNear && !heads.has(placed)
      const size = () => {
        if (key === active) return 46
        if (isDot) return DOT
        if (isRoot) return parent ? 42 : 48
        return isNear ? 34 : 26
      }
      const rank = [key === active, isRoot, isNear, heads.has(placed), true].indexOf(true)
      const full = size()
      return {
        ...toPixel(placed),
        key,
        // Those that grew stand side by side.
        name: isRoot ? node.showName : fitted(node.showName, WIDTH * camera.zoom - GAP),
        size: full * growth,
        full,
        rank,
        isDot,
        placed,
      }
    })
  }

  function draw(graph: MapGraph, active: string | undefined): void {
    redraw = () => draw(graph, active)
    const before = active && places.get(active)
    drawn = camera
    sheet().style.transform = ''
    shown = [...graph.nodes.values()]
    places = new Map(shown.map(({ key, x, y }) => [key, { x, y }]))
    const near = new Set(active ? [active, ...graph.around(active).map(({ key }) => key)] : [])
    const isFar = (key: string) => near.size > 0 && !near.has(key)
    const [, width] = range(shown.map(({ x }) => x))
    const [, height] = range(shown.map(({ y }) => y))
    const all = signs(active, near)
    const named = legible(all)
    chart.setOption({
      animation: false,
      series: [
        {
          type: 'graph',
          layout: 'none',
          silent: true,
          // One unit of the map is a pixel, and the middle of the box its centre.
          left: (box.clientWidth - width) / 2,
          top: (box.clientHeight - height) / 2,
          width,
          height,
          center: [camera.x, camera.y],
          zoom: camera.zoom,
          scaleLimit: LIMITS,
          nodeScaleRatio: GROWTH,
          data: all.map(({ key, name, full, isDot, placed: { x, y, node } }) => ({
            name: key,
            x,
            y,
            symbol: isDot ? 'circle' : nodePicture(node),
            symbolSize: full,
            itemStyle: { color: palette[node.category], opacity: isFar(key) ? 0.5 : 1 },
            label: {
              show: named.has(key),
              formatter: name,
              opacity: isFar(key) ? 0.7 : 1,
              fontWeight: key === active ? 'bold' : 'normal',
            },
          })),
          links: graph.links.map(([source, target]) => {
            const isActive = source.key === active || target.key === active
            // What merely meets again stays in the background.
            const usual = target.parent === source ? 0.6 : 0.2
            return {
              source: (target.parent === source ? lineFrom(target, shown) : source).key,
              target: target.key,
              lineStyle: {
                color: palette[target.node.category],
                opacity: !active || isActive ? usual : 0.12,
              },
            }
          }),
          label: {
            position: 'bottom',
            distance: GAP,
            color: '#e6ebf7',
            fontSize: FONT,
            textBorderColor: '#101a33',
            textBorderWidth: 2,
          },
        },
      ],
    })
    // A node that has moved takes the eye along.
    const now = (active && places.get(active)) || camera
    const { x, y } = before || now
    turn({ ...seen, x: seen.x + now.x - x, y: seen.y + now.y - y })
    seen = camera
  }

  /** The same camera, or the nearest one that still shows a node. */
  function kept({ x, y, zoom }: Camera): Camera {
    const right = box.clientWidth / 2 - EDGE
    const up = box.clientHeight / 2 - HEADER - EDGE
    const down = box.clientHeight / 2 - foot - EDGE
    const beyond = (away: number, low: number, high: number) =>
      away - Math.min(Math.max(away, low / zoom), high / zoom)
    const moves = shown.map((node) => ({
      x: beyond(node.x - x, -right, right),
      y: beyond(node.y - y, -up, down),
    }))
    const far = (move: Point) => Math.hypot(move.x, move.y)
    const [first = { x: 0, y: 0 }, ...others] = moves
    const least = others.reduce((one, other) => (far(other) < far(one) ? other : one), first)
    return { x: x + least.x, y: y + least.y, zoom }
  }

  return {
    draw,
    resize: () => chart.resize(),
    dispose: () => chart.dispose(),

    /** Follows the fingers: moves by so many pixels and grows around a point. */
    roam(dx: number, dy: number, growth = 1, around: Point = { x: 0, y: 0 }): void {
      const zoom = limited(camera.zoom * growth)
      const shrink = 1 / camera.zoom - 1 / zoom
      camera = kept({
        zoom,
        x: camera.x - dx / zoom + (around.x - box.clientWidth / 2) * shrink,
        y: camera.y - dy / zoom + (around.y - box.clientHeight / 2) * shrink,
      })
      seen = camera
      stop()
      sheet().style.transform = seenFrom(camera)
    },
    /** The fingers rest: nodes and labels get the size that suits the new distance. */
    settle(): void {
      if (drawn.zoom !== camera.zoom) redraw()
    },

    /**
     * Turns to a node and what grew from it, above what covers the lower end of the chart. Where both don't
     * fit in a size that can be read, what grew counts. The next drawing shows it.
     */
    face(node: Placed, grown: Placed[], covered: number): void {
      foot = covered
      const room = {
        x: box.clientWidth - WIDTH,
        y: box.clientHeight - covered - HEADER - HEIGHT,
      }
      const fit = (nodes: Placed[]) => {
        const [left, width] = range(nodes.map(({ x }) => x))
        const [top, height] = range(nodes.map(({ y }) => y))
        const zoom = Math.min(room.x / width, room.y / height, 1)
        return { x: left + width / 2, y: top + height / 2, zoom }
      }
      const both = fit([node, ...grown])
      const { x, y, zoom } = both.zoom < LEGIBLE && grown.length ? fit(grown) : both
      const size = Math.max(zoom, LEGIBLE)
      camera = { x, y: y + (covered - HEADER + 20) / 2 / size, zoom: size }
    },

    /** The node under a finger, which needn't hit it exactly; its label counts, too. */
    hit(finger: Point): Placed | undefined {
      // The second half of a double tap would open what the first has brought there.
      const now = performance.now()
      if (now - hitAt < DOUBLE) return undefined
      const at = whileTurning(finger)
      const reached = shown.map((placed) => {
        const { x, y } = toPixel(placed)
        const below = at.y - y
        const isOnLabel = below > 0 && below < 36 && Math.abs(at.x - x) < 40
        const distance = Math.hypot(at.x - x, at.y - y)
        return { placed, distance: isOnLabel ? Math.min(distance, ON_LABEL) : distance }
      })
      const [nearest] = reached.toSorted((one, other) => one.distance - other.distance)
      if (!nearest || nearest.distance >= 32) return undefined
      hitAt = now
      return nearest.placed
    },
  }
}
