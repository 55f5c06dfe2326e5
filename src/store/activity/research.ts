import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

export const research = {
  state: {},
  actions: {
    research_activity_access(
      _context: Context,
      _research: { researchQuestionaryId: string },
    ): Promise<void> {
      return notBuilt()
    },
    before_research(
      _context: Context,
      _research: { id: string; businessId: string; pushFrom?: string },
    ): Promise<void> {
      return notBuilt()
    },
  },
}
