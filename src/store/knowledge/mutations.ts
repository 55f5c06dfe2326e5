/*
 * Writes the member's choices and the category lists into the knowledge state. Nearly all of them
 * store the given value as it is; the flat list of the organisation's categories alone is turned
 * into a tree first. The names are taken from constants, so a mutation is found by the constant's
 * value.
 */
import * as types from './mutation-types'
import type { KnowledgeState } from './store'
import type { KnowledgeCategory, ScormNode } from './types'

export default {
  /** The file type, whatever the name says; the order has the next one. */
  [types.SEARCH_KNOWLEDGE_ORDER_BY](knowledge: KnowledgeState, type: string) {
    knowledge.searchKnowledgeType = type
  },
  [types.CHANGE_KNOWLEDGE_ORDER_BY](knowledge: KnowledgeState, order: string) {
    knowledge.searchKnowledgeOrderBy = order
  },
  [types.SEARCH_KNOWLEDGE_CATEGORY](knowledge: KnowledgeState, id: string) {
    knowledge.categoryId = id
  },
  [types.SET_ISHIDEMODETIP](knowledge: KnowledgeState, isShown: boolean) {
    knowledge.isHideModeTip = isShown
  },
  [types.SET_KNOWLEDGE_CATEGORY](
    knowledge: KnowledgeState,
    { categories }: { categories: (KnowledgeCategory | null)[] },
  ) {
    knowledge.categories = categoryTree(categories)
  },
  [types.SET_KNOWLEDGE_ALL_LIST](knowledge: KnowledgeState, categories: KnowledgeCategory[]) {
    knowledge.knowledgeAllList = categories
  },
  /** Nothing for all categories. */
  [types.SET_MENU_CATEGORY](knowledge: KnowledgeState, category?: KnowledgeCategory) {
    knowledge.menuCategory = category
  },
  [types.SET_KNOWLEDGE_FOURTH_LIST](knowledge: KnowledgeState, categories: KnowledgeCategory[]) {
    knowledge.knowledgeFourthList = categories
  },
  [types.SET_TABDATA](knowledge: KnowledgeState, tab: KnowledgeState['tabData']) {
    knowledge.tabData = tab
  },
  [types.SET_SCROM_TREE](knowledge: KnowledgeState, tree: ScormNode[]) {
    knowledge.scromTree = tree
  },
}

/** The two upper levels of a flat list of categories. */
function categoryTree(categories: (KnowledgeCategory | null)[]): KnowledgeCategory[] {
  // The level is the number of commas in the path: "0,a" is on level 1 and "0,a,b" on level 2. A
  // category without a path counts as level 0 and is left out, as are null entries and deeper
  // levels.
  const ofLevel = (level: number) =>
    categories.filter((one) => one !== null && (one.path ?? '').split(',').length - 1 === level)
  const second = ofLevel(2) as KnowledgeCategory[]
  const first = ofLevel(1) as KnowledgeCategory[]
  // Writes into the given records themselves. A top category without children gets an empty list,
  // and ids are compared strictly, so the text "1" does not match the number 1.
  for (const top of first) top.childCatalogs = second.filter(({ parentId }) => parentId === top.id)
  return first
}
