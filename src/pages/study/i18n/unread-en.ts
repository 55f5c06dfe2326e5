import type zh from './unread-zh'

const en: typeof zh = {
  courseCategory: 'Category',
  courseSort: 'Sort:',
  courseDescription: 'No description',
  cLoading: 'Loading…',
  subjectSort: 'Sort:',
  subjectDescription: 'No description',
  subjectRankNull: 'No one on the ranking board',
  reportPopup: {
    report: 'Report',
    delete: 'Delete',
    cancel: 'Cancel',
  },
}

export default en
