/*
 * English texts, typed after the Chinese table of the same name. The import is for types only, so
 * this module doesn't load the Chinese texts when it runs.
 */
import type zh from './unread-zh'

/**
 * The annotation makes a key of the Chinese table that is missing here a type error. It compares
 * keys and kinds of value, not wording: the Chinese texts count as plain strings, so nothing tells
 * when a translation falls behind a changed text.
 */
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
  subjectCategory: 'Filter',
  hot: 'Hot',
  courseInfo: {
    judge: 'Discussion',
    attachDownload: 'Downloads',
    description: 'Description',
    evaluate: 'Rate',
    openDesc: 'Description',
    directory: 'Category',
  },
  subjectInfo: {
    items: ['Including N courses', 'Media duration(h)', 'N trainees'],
    relatedCourse: 'Relevant subjects',
    description: 'Description',
    releaseOrg: 'Upload by',
    releaseTime: 'Upload time',
    photo: 'Gallery',
    photoMore: 'More',
    attachSubjectContent: 'Subject content',
    more: 'More',
    notMore: 'The end',
    part: 'Point',
    class: 'Class hour',
    crs: 'Credit',
    score: 'Rate',
    assess: 'Rated',
  },
  download: {
    all: 'Download all',
    cancel: 'Log Out',
  },
  tips: {
    msg1: 'Make sure to delete ？',
    msg2: 'You are using 3G/4G network, make sure to continue?',
    msg3: 'It will download the e-book while you open it, make sure to continue?',
    msg4: 'Sorry, we cannot open the file in App as it does not fit for the format.',
    msg5: 'Please complete the course according the order rules.',
    cancel: 'Cancel',
  },
  toast: {
    msg2: 'Have downloaded',
    msg3: 'Open ebook failed',
    msg4: 'No contents for download',
    msg7: 'Failed to save!',
  },
  examPrompt: {
    msg1: '监考老师正在加速评卷，请耐心等候。',
    msg2: '您目前已无考试次数，点击考试记录，查看考试详情。',
    msg3: '目前您已完成该考试,还要重新考试么',
    msg4: '您好，您未通过该考试，点击下方“重新考试”后将会立即重新考试',
  },
}

/**
 * Exported apart from its declaration, because a default export of a bare object has no place for
 * the type annotation.
 */
export default en
