/*
 * The English wording, whose type demands the same keys as the Chinese table.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  knowledgeCategory: 'Category/Sort',
  knowledgeSort: 'Sort :',
  knowledgeType: 'Types :',
  knowledgeLoading: 'Loading. . .',
  knowledgeFree: 'Free',
  knowledgeMsg6: 'Please rate',
}

export default en
