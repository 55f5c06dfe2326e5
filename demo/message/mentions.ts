/*
 * Makes up a member's list of mentions from a small table of deeds, the other colleagues and the
 * catalogue's questions. Everything but the times depends on the position in the list and on who
 * the member is. Loading the module also hands each text with its English wording to say.
 */
import { questions } from '../company/catalogue'
import { say } from '../english'
import { type Member, createMembers } from '../company/members'

/** What a colleague has done to something of the member's. */
export interface Mention {
  /**
   * Unique within one member's list only, as each list starts again at mention-1.
   */
  id: string
  readStatus: 0 | 1
  createTime: number
  senderName: string
  senderHeadPortrait: string
  /** The deed and its object; later versions of the platform may add some. */
  code: string
  textContent: string
  sourceTitle: string
  businessId: string
  /** 1 question, 2 article, 3 share. */
  businessType: number
}

const words: [code: string, text: string, foreign: string][] = [
  [
    'discuss-question',
    '建议先把问题写在一页纸上，再约相关部门开一次短会。',
    'Put the problem on one page, then call a short meeting.',
  ],
  [
    'reply-discuss',
    '谢谢分享，我们部门也试了这个办法，效果不错！',
    'Thank you. We tried the same, and it works!',
  ],
  ['praise-question', '', ''],
  [
    'mention-question',
    '这个问题你最有经验，能说说当时是怎么做的吗？',
    'You know this best. How did you do it?',
  ],
  ['invite-question', '邀请您参加讨论', 'asks you to join'],
  ['mention-note', '课堂笔记里引用了您的观点。', 'quotes you in the notes of a lesson.'],
  ['praise-discuss', '', ''],
  ['discuss-article', '写得很实在，已转给组里的新人。', 'Well said. I sent it to our new people.'],
  ['reply-reply', '好的，明天会上见。', 'Fine, see you at the meeting.'],
]
// Praise has no text, so there is nothing to pass on for it.
for (const [, text, foreign] of words) if (text) say(text, foreign)

const COUNT = 23
const UNREAD = 4

export function createMentions(now: number, { id: memberId }: Member): Mention[] {
  // Leaves out the first three members, and the receiver, who can't be their own sender.
  const colleagues = createMembers()
    .slice(3)
    .filter(({ id }) => id !== memberId)
  return Array.from({ length: COUNT }, (_, place) => {
    // The table has nine rows, so place 9 starts again with the first.
    const [code, text] = words[place % words.length]!
    const { fullName, headPortraitPath } = colleagues[(place * 5) % colleagues.length]!
    const question = questions[place % questions.length]!
    // Newest first: 2 hours ago, then 19, then 36, in steps of 17. The four newest are therefore
    // the unread ones. An empty text stays empty instead of becoming an empty paragraph.
    return {
      id: `mention-${place + 1}`,
      readStatus: place < UNREAD ? 0 : 1,
      createTime: now - (place * 17 + 2) * 3_600_000,
      senderName: fullName,
      senderHeadPortrait: headPortraitPath,
      code,
      textContent: text && `<p>${text}</p>`,
      sourceTitle: question.title,
      businessId: question.id,
      businessType: code.endsWith('article') ? 2 : 1,
    }
  })
}
