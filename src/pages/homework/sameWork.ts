import type { StudyTaskProgress } from '@/store/home/messageTypes'

/** A server may clean what it gets. */
export const words = (html = ''): string => html.replace(/<(?!img)[^>]*>|&nbsp;|\s/g, '')

type Written = Pick<StudyTaskProgress, 'title' | 'content' | 'attachmentId'>

/** Whether a work says and brings the same as before. */
export const isSameWork = (one: Written, other: Written): boolean =>
  (one.title ?? '') === (other.title ?? '') &&
  words(one.content ?? '') === words(other.content ?? '') &&
  String(one.attachmentId ?? '') === String(other.attachmentId ?? '')
