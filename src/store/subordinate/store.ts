import { lazily } from '../lazily'
import type { SubordinateRow } from './actions'

/** The members who report to this one. */
export const subordinate = {
  state: { subordinateList: [] as SubordinateRow[], subordinateMore: false },
  actions: lazily(() => import('./actions'), {
    getSubordinateList: 0,
    getSubordinateFigures: 0,
  }),
}
