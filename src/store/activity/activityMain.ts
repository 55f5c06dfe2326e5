import { lazily } from '../lazily'
import type { Id } from '../records'

/** 1 class, 2 live session, 3 exam, 4 questionnaire, 5 Mooc, 6 activity on another site. */
export type RecommendationType = 1 | 2 | 3 | 4 | 5 | 6

export interface Recommendation {
  type: RecommendationType
  targetId: Id
  name: string
  startTime?: number | null
  /** These two come later than the others. */
  coverId?: string | null
  url?: string
}

export const activityMain = {
  state: {},
  actions: {
    ...lazily(() => import('./mainActions'), {
      getActivityBannerAction: 0,
      getRecommendsCoverByClassIdAction: 0,
      getGenseeSubByIds: 0,
      getExternalActivityIds: 0,
      getExternalSubectIds: 0,
      getGenseeAction: 0,
      externalRegister: 0,
      mainListItemsGetDataListAction: 0,
    }),
    ...lazily(() => import('./roomActions'), {
      joinGensee: 0,
      getRoomUserList: 0,
      quitLive: 0,
    }),
  },
}
