/*
 * English for the unread texts; the type demands every Chinese key except `oderplace`.
 */
import type zh from './unread-zh'

const en: Omit<typeof zh, 'oderplace'> = {
  loading: 'Loading',
  orderSubTitle10: 'Points',
  orderNumHint: 'Low stock',
  report: 'Report',
  deleting: 'Delete',
  Prompt: 'Notice',
  isdetele: 'Make sure to delete?',
}

export default en
