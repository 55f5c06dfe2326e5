import { sets } from '../sets'
import type { OwnKnowledge } from './recordTypes'

const state = {
  knowledgeList: [] as OwnKnowledge[],
  knowledgeListMore: false,
  /** Empty for all, otherwise the code of an audit's state. */
  knowledgeType: '',
  /** The latest first. */
  knowledgeOrderBy: true,
}
const set = sets<typeof state>()

/** What the member uploaded to the library. */
export const knowledge = {
  state,
  mutations: {
    SET_MY_KNOWLEDGE_LIST: set('knowledgeList'),
    SET_MY_KNOWLEDGE_MORE: set('knowledgeListMore'),
    SET_KNOWLEDGE_ORDERBY: set('knowledgeOrderBy'),
    SET_KNOWLEDGE_TYPE: set('knowledgeType'),
  },
}
