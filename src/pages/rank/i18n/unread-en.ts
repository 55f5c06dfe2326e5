/*
 * English side of the ranking's unread texts, typed after the Chinese one.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  title: 'Rank',
  rank: {
    val1: 'Your current ranking',
    val2: 'Ranking',
  },
}

export default en
