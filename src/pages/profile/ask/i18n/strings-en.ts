/*
 * English words for posting and tagging, held to the Chinese keys by type.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  repAuditcancel: 'Cancel',
  profileReleaseSuccess: 'Posted successfully',
  profileReleaseError: 'Failed to post',
  myAsk: { ShareSuccess: 'Posted! Please wait for review' },
  tagAdded: 'Added successfully',
}

export default en
