/*
 * English side of `unread-zh`, held to its keys by type.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  newNotSummary: 'No Content',
}

export default en
