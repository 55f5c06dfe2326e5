import type { Fields } from '@/commons/network/http'
import type { Time } from '@/commons/format/time'
import { keep, kept } from '@/platform/storage'
import { lazily } from '../lazily'
import type { Id } from '../records'

export const ActivityItemType = {
  live: 0,
  class: 1,
  exam: 2,
  questionnaire: 3,
  external: 4,
} as const
export type ActivityItemType = (typeof ActivityItemType)[keyof typeof ActivityItemType]

export interface ActivityItem {
  id: Id
  /** Each kind names itself by a field of its own. */
  subject?: string
  className?: string
  name?: string
  coverPath?: string | null
  startTime?: Time
  endTime?: Time
  /** Of a live session, in minutes. */
  estimateDuration?: number | null
  /** Of activities on other sites. */
  beginTime?: Time
  url?: string
  type?: number
  dataType: ActivityItemType
  /** 0 in progress, 1 to come or over. */
  dataGroup: 0 | 1
  /** The start as it was received. */
  byST?: Time
}

/** What the sources gave, whether none of them has more, and how the others failed. */
export type ActivityList = ActivityItem[] & { isLast: boolean; failures: unknown[] }

export interface WantedActivities {
  page: number
  pageSize: number
  currentTime?: number
  config: { platform?: string | number }
}

export interface ExternalActivity {
  url?: string
  id: Id
  type?: number
  subjectType?: number
  /** An activity; else a subject. */
  isOutSubject?: boolean
  /** The member takes part in it already. */
  isRegistered?: boolean
  targetId?: Id
  courseId?: Id
  dataId?: Id
}

const STUDY_CONFIG = 'store.state.activity.home.sResourceStudyConfig'

const state = {
  sResourceStudyConfig: kept<Fields>(STUDY_CONFIG) ?? {},
}
type State = typeof state

export const activityHome = {
  state,
  getters: {
    gettersResourceStudyConfig: ({ sResourceStudyConfig }: State): Fields =>
      kept<Fields>(STUDY_CONFIG) ?? sResourceStudyConfig,
  },
  mutations: {
    /** Takes a record, or its JSON text. */
    SET_RESOURCE_STUDY_CONFIG(home: State, config: Fields | string) {
      keep(STUDY_CONFIG, typeof config === 'string' ? config : JSON.stringify(config))
      home.sResourceStudyConfig = kept<Fields>(STUDY_CONFIG) ?? {}
    },
  },
  actions: lazily(() => import('./homeActions'), {
    getInProcessingDataList: 0,
    getComeUpDataList: 0,
    getCompleteDataList: 0,
    gotoEexternalActivity: 0,
  }),
}
