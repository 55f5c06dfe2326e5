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
  /** The tip of the page-by-page reader is still to be shown. */
  isHideModeTip: true,
  knowledgeFirstList: [] as KnowledgeCategory[],
  knowledgeAllList: [] as KnowledgeCategory[],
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
