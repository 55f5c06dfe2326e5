import { lazily } from '../lazily'
import mutations from './mutations'
import type { KnowledgeCategory, KnowledgeItem, ScormNode } from './types'

const state = {
  searchKnowledgeOrderBy: '0',
  /** Empty: every type. */
  searchKnowledgeType: '',
  /** Empty: every category. */
  categoryId: '',
  categories: [] as KnowledgeCategory[],
  knowledgeList: [] as KnowledgeItem[],
  /** How far the list was read, and in which order: it belongs to every screen that shows it. */
  knowledgeReading: {
    page: 0,
    orderBy: '0',
    isLoading: false,
    isLast: false,
    hasFailed: false,
  },
  /** The tip of the page-by-page reader is still to be shown. */
  isHideModeTip: true,
  knowledgeFirstList: [] as KnowledgeCategory[],
  knowledgeAllList: [] as KnowledgeCategory[],
  /** The category chosen in the menu. `categoryId` may be one of the fourth level below it. */
  menuCategory: undefined as KnowledgeCategory | undefined,
  knowledgeFourthList: [] as KnowledgeCategory[],
  scromTree: [] as ScormNode[],
  /** The top category chosen in the menu, with its place there: 0 is all of them. */
  tabData: {} as Partial<KnowledgeCategory> & { index?: number },
}
export type KnowledgeState = typeof state

export const knowledge = {
  state,
  mutations,
  actions: lazily(() => import('./actions'), {
    loadKnowledge: 0,
    getKnowledgeList: 0,
    validateKnowledgeInfo: 0,
    getKnowledgeInfo: 0,
    getKnowledgeFirstList: 0,
    getKnowledgeChildren: 0,
    getKnowledgeCategory: 0,
    getEnclosureFile: 0,
    getJudgeDownload: 0,
    getKnowledgeGrade: 0,
    setKnowledgeDownCount: 0,
    getKnowledgeScore: 0,
    setKnowledgeScore: 0,
  }),
}
