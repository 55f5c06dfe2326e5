import { type Id, sameId } from '../records'
import type { CourseCategory } from './types'

/** The first two levels of a flat list of categories, as a tree. */
export function twoLevels(list: CourseCategory[]): CourseCategory[] {
  const known = list.filter(Boolean)
  const atDepth = (depth: number) =>
    known.filter(({ path = '' }) => path.split(',').length - 1 === depth)
  const second = atDepth(2)
  return atDepth(1).map((one) => ({
    ...one,
    childCatalogs: second.filter(({ parentId }) => parentId === one.id),
  }))
}

/** Records whose parent is neither the root nor among them are left out. */
export function treeBelow(root: Id, list: CourseCategory[]): CourseCategory[] {
  const byId = Object.fromEntries(list.map((one) => [one.id, { ...one }]))
  const all = Object.values(byId)
  for (const one of all) {
    const parent = one.parentId ? byId[one.parentId] : undefined
    if (parent && parent !== one) (parent.children ??= []).push(one)
  }
  return all.filter(({ parentId }) => sameId(parentId, root))
}
