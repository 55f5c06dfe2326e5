import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

export const profile = {
  state: {},
  actions: {
    getMemberInfo(_context: Context): Promise<{ openLiveGrant?: boolean }> {
      return notBuilt()
    },
  },
}
