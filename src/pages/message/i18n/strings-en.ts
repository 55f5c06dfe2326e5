/*
 * English words of the message pages, held to the keys of the Chinese ones; for the code
 * "reply-note", `deedTo` joins "replied to your" and "note" into "replied to your note".
 */
import type zh from './strings-zh'

const en: typeof zh = {
  noticeFailed: 'The notice could not be loaded',
  failed: 'That failed, please try again',
  mentionedYou: 'mentioned you',
  note: 'note',
  /** Stands before the title, not behind it. */
  object: 'the {0}',
  deeds: {
    discuss: 'commented on your',
    reply: 'replied to your',
    praise: 'liked your',
    mention: 'mentioned you in the',
  },
  homework: {
    changed: 'The homework has been changed. Please go back and read it again',
    sentBack: 'Returned',
    file: 'File {0}',
    remove: 'Remove',
    addFile: 'Add an attachment',
  },
}

export default en
