/*
 * English words of the news pages, including those of `unread-en`.
 */
import unread from './unread-en'
import type zh from './strings-zh'

const en: typeof zh = {
  ...unread,
  title: 'News',
  all: 'All',
}

export default en
