import type zh from './strings-zh'

const en: typeof zh = {
  title: 'News',
  all: 'All',
  newNotSummary: 'No Content',
}

export default en
