import { texts } from '@/i18n'
import type { Mention } from '@/store/ask/mentionActions'

type Texts = typeof texts.homeStrings

/** What can be done to something of a member's. */
const deeds = new Map<string, keyof Texts>([
  ['discuss', 'homeAnswerYou'],
  ['reply', 'homeReplyYou'],
  ['praise', 'homePraiseYou'],
])

const objects = new Map<string, keyof Texts>([
  ['question', 'SQuestion'],
  ['article', 'SArticle'],
  ['share', 'homeShare'],
  ['discuss', 'homeDiscuss'],
  ['reply', 'homeReply'],
])

/** Codes read like "reply-discuss". */
const deedOf = (code: string) => String(code ?? '').split('-')[0]!
const objectOf = (code: string) => String(code ?? '').split('-')[1] ?? ''

export const isDiscussion = (code: string): boolean => deedOf(code) === 'discuss'
export const isReply = (code: string): boolean => deedOf(code) === 'reply'

/** Notes are kept by the desktop alone. */
const isForDesktop = (code: string): boolean => objectOf(code) === 'note'

/** A deed that isn't known is told by its own words, if it has any. */
export function getCodeText({ code, textContent }: Mention): string {
  const deed = deeds.get(deedOf(code))
  if (deed) return texts.homeStrings[deed] as string
  return deedOf(code) === 'mention' || !textContent ? texts.messageStrings.mentionedYou : ''
}

export function getCodeLevel({ code }: Mention): string {
  if (isForDesktop(code)) return texts.messageStrings.note
  const object = objects.get(objectOf(code))
  return object ? (texts.homeStrings[object] as string) : ''
}

/** Where a language names the object before its title, deed and object in one. */
export function deedTo(mention: Mention): string {
  const deeds: Partial<Record<string, string>> = texts.messageStrings.deeds
  const deed = deeds[deedOf(mention.code)]
  const object = getCodeLevel(mention).toLowerCase()
  return deed && object ? `${deed} ${object}` : ''
}

const contentTypes = [1, 2, 3]

/** The community's page of what it is about; nothing for what only the desktop can open. */
export function pageOf({ code, businessId, businessType }: Mention): string | undefined {
  if (isForDesktop(code) || !businessId || !contentTypes.includes(businessType!)) return undefined
  return `/qDetails/${encodeURIComponent(businessId)}/${businessType}`
}
