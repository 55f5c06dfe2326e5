/*
 * Grows maps from the same three roots and checks the places, links and post distances that
 * `MapGraph` gives them. Each test plants its own graph, because `grow` changes it.
 */
import { expect, test } from 'vitest'
import { type MapNode, NodeKind } from '@/store/knowledgeMap/types'
import { HEIGHT, MapGraph, WIDTH, keyOf } from './graph'

const { course, group, post, content, interested } = NodeKind
const node = (disType: number, name: string): MapNode => ({
  name,
  showName: name,
  category: 0,
  disType,
})
const mine = node(content, 'mine')
const more = node(interested, 'more')
const planted = () =>
  new MapGraph({ key: 'member', x: 0, y: 0, node: node(-1, 'member') }, [
    mine,
    more,
    node(post, 'p'),
  ])

test('two hundred nodes grow without standing in each other’s way', () => {
  const graph = planted()
  const open = [mine, more]
  // Oldest first, nodes get 1 to 10 children in turn, so blocks of one to four rows have to find
  // room.
  for (let count = 0; graph.nodes.size < 200; count++) {
    const from = open.shift()!
    const children = Array.from({ length: 1 + (count % 10) }, (_, place) =>
      node(course, `${count}-${place}`),
    )
    graph.grow(from, children)
    open.push(...children)
  }
  // Leaves out the member and the roots, which stand at fixed places.
  const all = [...graph.nodes.values()].filter(({ parent }) => parent?.parent)
  // Each pair is compared once. The 2% leave room for the pixel by which `room` lets blocks
  // overlap.
  const close = all.flatMap((one, place) =>
    all
      .slice(place + 1)
      .filter(
        ({ x, y }) => Math.abs(x - one.x) < WIDTH * 0.98 && Math.abs(y - one.y) < HEIGHT * 0.98,
      ),
  )
  expect(close).toEqual([])
  expect(Math.max(...all.map(({ x, y }) => Math.hypot(x, y)))).toBeLessThan(2500)
})

test('what is known gets another link; the same id of another kind is another node', () => {
  const graph = planted()
  graph.grow(mine, [node(course, '5'), node(group, '5')])
  graph.grow(mine, [node(course, '5')])
  graph.grow(more, [node(course, '5'), more])
  expect(graph.around(keyOf(node(course, '5'))).map(({ node: one }) => one.name)).toEqual([
    'mine',
    'more',
  ])
  // Four planted nodes and two grown ones. Three links lead to the roots, two from `mine` and one
  // from `more`; the repeated course and `more` under itself add none.
  expect(graph.nodes.size).toBe(6)
  expect(graph.links).toHaveLength(6)
})

test('a post knows how far it is from the member’s own', () => {
  const graph = planted()
  graph.grow(node(post, 'p'), [node(post, 'q')])
  graph.grow(node(post, 'q'), [node(post, 'r'), node(course, 'r')])
  const indexOf = (one: MapNode) => graph.nodes.get(keyOf(one))!.node.index
  // `p` has no index and counts as 0, so `q` gets 1 and `r` 2.
  expect([indexOf(node(post, 'q')), indexOf(node(post, 'r'))]).toEqual([1, 2])
})
