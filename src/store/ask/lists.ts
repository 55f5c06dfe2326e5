import type { Id } from '../records'
import type { Discussion, FeedRow, Post } from './records'

export type Row = FeedRow | Post | Discussion

interface KeptList {
  rows: () => Row[]
  /** Takes a row out that is gone, wherever it stands by now. */
  remove: (row: Row) => void
}

const lists = new Set<KeptList>()

/** Names a post or a discussion: each has ids of its own. */
export interface ItemKey {
  id: Id
  isDiscuss: boolean
}

/**
 * Screens stay behind the one in front, each with its rows. What a member does to a post changes it in all
 * of them. Returns what ends that.
 */
export function keepList(list: KeptList): () => void {
  lists.add(list)
  return () => lists.delete(list)
}

export const keptLists = (): KeptList[] => [...lists]
