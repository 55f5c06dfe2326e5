export type NoticeType =
  'notTalk' | 'openTalk' | 'allNotTalk' | 'allOpenTalk' | 'otherNotTalk' | 'otherOpenTalk'

/** A line of the chat, or a notice about who may chat. */
export interface LiveChatEntry {
  type: 'default' | NoticeType
  /** The sender's id in the room. */
  nickName?: string | undefined
  uname?: string | undefined
  content?: string
  /** Whom a notice about somebody else concerns. */
  name?: string | undefined
}
