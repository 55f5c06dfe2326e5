/*
 * Turns bare posts and discussions into feed rows. Both kinds get the same head, in which the
 * record's id serves as row id and business id, and carry the whole record under `question` or
 * `discuss`.
 */
import type { Discussion, FeedItem, Post } from './records'
import { kinds } from './records'

/* Back ends send bare records in some lists; every list shows rows of one form. */

interface Options {
  /** The list holds published things alone, whatever its records say. */
  isPublished?: boolean
}

/**
 * The defaults come after the spread and therefore win: a share field that is 0, empty or missing
 * becomes null. With `isPublished`, a record whose auditStatus is 0 leaves with 1.
 */
function facts<T extends Post | Discussion>(record: T, isPublished = false): T {
  return {
    ...record,
    accuseStatus: record.accuseStatus || 0,
    auditStatus: isPublished ? 1 : record.auditStatus,
    shareNum: record.shareNum || null,
    shareObjectId: record.shareObjectId || null,
    shareTitle: record.shareTitle || null,
    shareType: record.shareType || null,
  } as T
}

const heading = (record: Post | Discussion) => ({
  id: record.id,
  businessId: record.id,
  createMember: record.createMember,
  createTime: record.createTime,
  attention: record.attention,
  praise: record.praise ?? { id: null },
  audit: record.audit,
})

export const contentRow = (record: Post, { isPublished }: Options = {}): FeedItem => ({
  ...heading(record),
  businessType: record.type ?? 0,
  question: facts(record, isPublished),
})

export const discussionRow = (record: Discussion, { isPublished }: Options = {}): FeedItem => ({
  ...heading(record),
  businessType: kinds.discussion,
  toMember: record.toMember,
  type: record.type,
  question: record.question,
  discuss: facts(record, isPublished),
})
