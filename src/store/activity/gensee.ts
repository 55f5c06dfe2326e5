import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

export const gensee = {
  state: {},
  actions: {
    getGenseeJoinId(
      _context: Context,
      _live: { genseeId: string },
    ): Promise<{ insiderUrl: string; outsideUrl: string; attendeeToken: string }> {
      return notBuilt()
    },
  },
}
