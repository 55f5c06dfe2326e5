/*
 * Holds six colours and numbers six branches from 0 to 5, the positions in `palette`, so a change
 * of order in one needs the same in the other.
 */
import type { Legends } from '@/store/knowledgeMap/types'

/** Colours of the branches. */
export const palette = [
  'RGBA(233, 157, 73, 1)',
  'RGBA(91, 206, 226, 1)',
  'RGBA(91, 183, 123, 1)',
  'RGBA(240, 133, 145, 1)',
  'RGBA(171, 169, 239, 1)',
  'RGBA(223, 136, 116, 1)',
]

export const legendsData: Legends = {
  content: 0,
  subordinate: 1,
  interested: 2,
  post: 3,
  tags: 4,
  position: 5,
}
