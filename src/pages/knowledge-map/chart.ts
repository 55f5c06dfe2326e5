import { GraphChart } from 'echarts/charts'
import { init, use } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { SVGRenderer } from 'echarts/renderers'
import { HEIGHT, type MapGraph, type Placed, WIDTH } from './graph'
import { nodePicture } from './nodePictures'
import { palette } from './palette'

use([GraphChart, LabelLayout, SVGRenderer])

export interface Point {
  x: number
  y: number
}
/** What the middle of the chart shows, and how large. */
export interface Camera extends Point {
  zoom: number
}

const LIMITS = { min: 0.2, max: 2.5 }
const MOVING = 320
/** Smaller than that, labels would have to go. */
const LEGIBLE = 0.7
const NEAR = 0.6

const limited = (zoom: number) => Math.min(Math.max(zoom, LIMITS.min), LIMITS.max)

/** Lowest value and length; never without a length. */
function range(values: number[]): [low: number, length: number] {
  const low = Math.min(...values)
  const length = Math.max(...values) - low
  return length ? [low, length] : [low - 1, 2]
}

/** What the header covers of the chart. */
const HEADER = 48

/** The drawing of a map. Gestures and taps are the caller's. */
export function createChart(box: HTMLElement) {
  const chart = init(box, undefined, { renderer: 'svg' })
  let camera: Camera = { x: 0, y: 0, zoom: 1 }
  /** The camera of the last drawing; until the fingers rest, the drawing itself is moved. */
  let drawn = camera
  let shown: Placed[] = []
  let redraw = () => {}

  function draw(graph: MapGraph, active: string | undefined, isQuick = false): void {
    redraw = () => draw(graph, active, true)
    drawn = camera
    sheet().style.transform = ''
    shown = [...graph.nodes.values()]
    const heads = new Set(shown.map(({ parent }) => parent))
    const near = new Set(active ? [active, ...graph.around(active).map(({ key }) => key)] : [])
    const isFar = (key: string) => near.size > 0 && !near.has(key)
    const size = ({ key, parent }: Placed) => {
      if (key === active) return 46
      if (!parent?.parent) return parent ? 42 : 48
      return near.has(key) ? 34 : 26
    }
    const [, width] = range(shown.map(({ x }) => x))
    const [, height] = range(shown.map(({ y }) => y))
    /** From afar only what leads to others is named. */
    const isNamed = (one: Placed) =>
      camera.zoom >= NEAR || heads.has(one) || !one.parent?.parent || near.has(one.key)
    chart.setOption({
      animationDuration: MOVING,
      animationDurationUpdate: isQuick ? 0 : MOVING,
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
          ...view(),
          scaleLimit: LIMITS,
          nodeScaleRatio: 0.5,
          data: shown.map((placed) => ({
            name: placed.key,
            x: placed.x,
            y: placed.y,
            symbol: nodePicture(placed.node),
            symbolSize: size(placed),
            itemStyle: { opacity: isFar(placed.key) ? 0.35 : 1 },
            label: {
              show: isNamed(placed),
              formatter: placed.node.showName,
              opacity: isFar(placed.key) ? 0.45 : 1,
              fontWeight: placed.key === active ? 'bold' : 'normal',
            },
          })),
          links: graph.links.map(([source, target]) => {
            const isActive = source.key === active || target.key === active
            // What merely meets again stays in the background.
            const usual = target.parent === source ? 0.6 : 0.2
            return {
              source: source.key,
              target: target.key,
              lineStyle: {
                color: palette[target.node.category],
                opacity: !active || isActive ? usual : 0.12,
              },
            }
          }),
          label: {
            position: 'bottom',
            distance: 4,
            color: '#e6ebf7',
            fontSize: 11,
            textBorderColor: '#101a33',
            textBorderWidth: 2,
          },
          // Labels without room wait until the member comes closer; those of large nodes go first.
          labelLayout: { hideOverlap: true },
        },
      ],
    })
  }

  const sheet = () => box.querySelector('svg')!
  const view = () => ({ center: [camera.x, camera.y], zoom: camera.zoom })

  const toPixel = ({ x, y }: Point): Point => ({
    x: box.clientWidth / 2 + (x - camera.x) * camera.zoom,
    y: box.clientHeight / 2 + (y - camera.y) * camera.zoom,
  })

  return {
    draw,
    resize: () => chart.resize(),
    dispose: () => chart.dispose(),

    /** Follows the fingers: moves by so many pixels and grows around a point. */
    roam(dx: number, dy: number, growth = 1, around: Point = { x: 0, y: 0 }): void {
      const zoom = limited(camera.zoom * growth)
      const shrink = 1 / camera.zoom - 1 / zoom
      camera = {
        zoom,
        x: camera.x - dx / zoom + (around.x - box.clientWidth / 2) * shrink,
        y: camera.y - dy / zoom + (around.y - box.clientHeight / 2) * shrink,
      }
      const scale = zoom / drawn.zoom
      const x = (box.clientWidth / 2) * (1 - scale) + (drawn.x - camera.x) * zoom
      const y = (box.clientHeight / 2) * (1 - scale) + (drawn.y - camera.y) * zoom
      sheet().style.transform = `translate(${x}px, ${y}px) scale(${scale})`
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
      const reached = shown.map((placed) => {
        const { x, y } = toPixel(placed)
        const below = finger.y - y
        const isOnLabel = below > 0 && below < 36 && Math.abs(finger.x - x) < 40
        const distance = Math.hypot(finger.x - x, finger.y - y)
        return { placed, distance: isOnLabel ? Math.min(distance, 20 + below / 4) : distance }
      })
      const [nearest] = reached.toSorted((one, other) => one.distance - other.distance)
      return nearest && nearest.distance < 32 ? nearest.placed : undefined
    },
  }
}
