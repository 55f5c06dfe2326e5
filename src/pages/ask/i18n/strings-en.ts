/*
 * English texts, typed by the Chinese ones: a missing or additional key fails the type check.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  playVideo: 'Play',
  kFollow: 'Followed',
  kFollowActive: 'Followed',
  askFollowSuccess: 'Followed successfully',
  askCancelfollowSuccess: 'Unfollowed successfully',
  askOpen: 'Full Text',
  askTakeUp: 'Collapse',
}

export default en
