import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

export interface ExternalActivity {
  url?: string
  id: string
  type?: number
  subjectType?: number
  isOutSubject?: boolean
  targetId?: string
  courseId?: string
  dataId?: string
}

export const activityHome = {
  state: {},
  actions: {
    gotoEexternalActivity(_context: Context, _link: ExternalActivity): Promise<void> {
      return notBuilt()
    },
  },
}
