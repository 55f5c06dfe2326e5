/*
 * Gives the English counterparts of the Chinese texts that no screen reads. The type-only import
 * ties both tables together: a key added to or taken from the Chinese one has to change here too,
 * or this no longer compiles.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  componentsTips1: 'You have commented successfully!!',
  componentsTips2:
    'Sorry, your statement contains any illegal words, please identify the issues, then revise and submit again.',
  componentsSort: 'Sort',
  componentsNewest: 'New',
  componentsHottest: 'Hot',
  componentsDefaultAddress: 'Default address',
  componentsOriginalPainting: 'Original',
  componentsTypeAndSort: 'Category/Sort',
  componentsDiscussLimit1: 'Comment',
  componentsDiscussLimit2: '3000 characters long limited',
  componentsScoreTips3: 'Please rate',
  componentsCheckWifi: 'Please check device network',
  componentsCourseMenu: { courseMenu: 'Catalog' },
}

export default en
