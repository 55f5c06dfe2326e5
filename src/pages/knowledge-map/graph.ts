import { type MapNode, NodeKind } from '@/store/knowledgeMap/types'

export interface Point {
  x: number
  y: number
}

/** A node with its place on the map; the member stands in the middle. */
export interface Placed extends Point {
  key: string
  node: MapNode
  /** The node that it grew from. */
  parent?: Placed | undefined
}

/** Ids are only unique among nodes of one kind. */
export const keyOf = ({ disType, name }: MapNode): string => `${disType}-${name}`

/** Room for a node with its label; a phone shows three side by side. */
export const WIDTH = 120
export const HEIGHT = 70
const COLUMNS = 3
/** The roots stand around the member, as a phone's screen has room. */
const ROOTS = { x: 112, y: 150 }

/**
 * What has grown so far. Nodes never overlap, and hardly ever move: a node that gets its first children
 * goes with them to where there is room.
 */
export class MapGraph {
  readonly nodes = new Map<string, Placed>()
  readonly links: [Placed, Placed][] = []

  constructor(
    readonly centre: Placed,
    roots: MapNode[],
  ) {
    this.nodes.set(centre.key, centre)
    for (const [place, root] of roots.entries()) {
      const angle = (place / roots.length) * 2 * Math.PI - Math.PI / 2
      const [x, y] = [Math.cos(angle) * ROOTS.x, Math.sin(angle) * ROOTS.y]
      this.put({ key: keyOf(root), node: root, x, y, parent: centre })
    }
  }

  private put(placed: Placed): void {
    this.nodes.set(placed.key, placed)
    this.links.push([placed.parent!, placed])
  }

  /** What is linked with a node. */
  around(key: string): Placed[] {
    return this.links.flatMap(([one, other]) => {
      if (one.key === key) return other
      return other.key === key ? one : []
    })
  }

  /** Lets nodes grow from another one. Those that are there already only get another link. */
  grow(from: MapNode, children: MapNode[]): void {
    const parent = this.nodes.get(keyOf(from))
    if (!parent) return
    const known = new Set([parent, ...this.around(parent.key)].map(({ key }) => key))
    const fresh: MapNode[] = []
    for (const child of children) {
      const key = keyOf(child)
      if (known.has(key)) continue
      known.add(key)
      const there = this.nodes.get(key)
      if (there) this.links.push([parent, there])
      else fresh.push(child)
    }
    if (fresh.length) this.settle(parent, fresh)
  }

  private settle(parent: Placed, children: MapNode[]): void {
    const isRoot = parent.parent === this.centre
    const moves = !isRoot && [...this.nodes.values()].every((one) => one.parent !== parent)
    const columns = Math.min(children.length, COLUMNS)
    // A node that moves along stands before the first row.
    const rows = Math.ceil(children.length / COLUMNS) + Number(moves)
    const size = { width: columns * WIDTH, height: rows * HEIGHT }
    const middle = this.room(parent, size, moves ? parent : undefined)
    // The first row is the nearest to where all came from.
    const onward = middle.y < (moves ? parent.parent!.y : parent.y) ? -1 : 1
    const rowAt = (row: number) => middle.y + (row - (rows - 1) / 2) * HEIGHT * onward
    if (moves) Object.assign(parent, { x: middle.x, y: rowAt(0) })

    for (const [place, node] of children.entries()) {
      const row = Math.floor(place / COLUMNS)
      const inRow = Math.min(children.length - row * COLUMNS, COLUMNS)
      this.put({
        key: keyOf(node),
        node: { ...node, index: stepsFrom(parent.node, node) },
        x: middle.x + ((place % COLUMNS) - (inRow - 1) / 2) * WIDTH,
        y: rowAt(row + Number(moves)),
        parent,
      })
    }
  }

  /** The middle of the nearest free place of a size, away from the member rather than towards. */
  private room(near: Point, size: { width: number; height: number }, except?: Placed): Point {
    const others = [...this.nodes.values()].filter((one) => one !== except)
    const isFree = (at: Point) =>
      others.every(
        ({ x, y }) =>
          Math.abs(x - at.x) >= (size.width + WIDTH) / 2 - 1 ||
          Math.abs(y - at.y) >= (size.height + HEIGHT) / 2 - 1,
      )
    const away = Math.atan2(near.y, near.x)
    for (let distance = 0; ; distance += STEP) {
      for (const turn of TURNS) {
        const angle = away + turn
        const at = {
          x: near.x + Math.cos(angle) * distance,
          y: near.y + Math.sin(angle) * distance,
        }
        if (isFree(at)) return at
      }
    }
  }
}

/**
 * Where the line to a node begins: the next one on the way to where both grew from. Lines from there to all
 * of them would run through every name.
 */
export function lineFrom(node: Placed, all: Placed[]): Placed {
  const parent = node.parent!
  if (!parent.parent) return parent
  const far = ({ y }: Point) => Math.abs(y - parent.y)
  const onWay = all.filter(
    (one) =>
      one.parent === parent &&
      far(one) < far(node) - 1 &&
      Math.sign(one.y - parent.y) === Math.sign(node.y - parent.y),
  )
  const distance = ({ x, y }: Point) => Math.hypot(x - node.x, y - node.y)
  return onWay.reduce((one, other) => (distance(other) < distance(one) ? other : one), parent)
}

const STEP = 20
/** Straight on first, then ever more to the sides. */
const TURNS = Array.from({ length: 24 }, (_, place) => {
  const turn = (Math.ceil(place / 2) / 12) * Math.PI
  return place % 2 ? turn : -turn
})

const isPost = ({ disType }: MapNode) => disType === NodeKind.post

/** How far a post is from the member's own. */
const stepsFrom = (parent: MapNode, node: MapNode): number =>
  isPost(node) && isPost(parent) ? Number(parent.index ?? 0) + 1 : 0
