/*
 * Reads the entries of a package from the store, turns them into a tree and finds the page to
 * begin with. Entries without an address stay in the tree, and `firstPage` passes over them.
 */
import { storedAddress } from '@/commons/addresses/storedAddress'
import type { ScormNode } from '@/store/knowledge/types'
import { listOf, sameId } from '@/store/records'
import { store } from '@/store/store'
import type { ScormItem } from '@/store/study/store'

const treeOf = (items: ScormItem[]): ScormNode[] =>
  items.map(({ id, name, url, children }) => ({
    id: String(id),
    title: name,
    url: url && storedAddress(url),
    open: true,
    children: treeOf(listOf(children)),
  }))

/** The entries of a package of web pages. */
export async function readPackage(resourceId: string): Promise<ScormNode[]> {
  return treeOf(
    listOf((await store.dispatch('getScormTree', resourceId)) as { items?: ScormItem[] }),
  )
}

/**
 * Each entry stands before its children, so the flat list has the order in which the tree reads
 * from top to bottom.
 */
const allOf = (tree: ScormNode[]): ScormNode[] =>
  tree.flatMap((entry) => [entry, ...allOf(entry.children ?? [])])

/** The first entry with a page, from a given one on. */
export function firstPage(tree: ScormNode[], from?: string | number): ScormNode | undefined {
  const all = allOf(tree)
  // The given entry counts itself: among a, b, c, starting from b looks at b first, then at c.
  const start = from === undefined ? 0 : all.findIndex(({ id }) => sameId(id, from))
  return all.slice(start).find(({ url }) => url)
}
