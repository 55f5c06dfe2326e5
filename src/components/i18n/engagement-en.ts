/*
 * Gives the English wording for works, sharing, rewards and exams. Its type comes from the Chinese
 * table by a type-only import, so a missing key fails to compile and no Chinese table is loaded
 * with it. The compiler sees plain strings, though, and wouldn't notice a lost {0}.
 */
import type zh from './engagement-zh'

const en: typeof zh = {
  lecturer: 'Lecturer',
  headTeacher: 'Head teacher',
  rateWork: 'Please rate this work',
  filter: 'Filter',
  /** Filters of works; competitions speak Chinese in both languages. */
  works: {
    allTypes: '全部类别',
    allStages: '全部赛程',
    rated: '已评',
    withdrawAsk: '确定取消报名吗？',
    release: 'Send',
  },
  share: {
    copy: 'Copy link',
    message: 'Text message',
    copied: 'Copied',
    copyFailed: 'Copying failed',
    failed: 'Sharing failed',
  },
  reward: {
    give: 'Reward',
    giveNow: 'Reward now',
    count: 'Rewards: {0}',
    nobody: 'No rewards yet. Be the first to show support!',
    points: 'Points to give',
    own: 'Another amount',
    ownHint: 'Enter points',
    noAmount: 'Please choose an amount',
    done: 'Thank you for your reward',
  },
  exam: {
    source: 'Source: ',
    seeRecords: 'See earlier attempts',
    duration: ' ({0} minutes)',
  },
}

export default en
