/*
 * Picks the title of a review and the notice for its author, both by a numeric type. Reports are
 * asked about first, as they take their words from other fields of the detail than posts and
 * remarks do, and `filled` then puts names and titles into the chosen text.
 */
import { asText } from '@/commons/html/plainText'
import { texts } from '@/i18n'
import { kinds } from '@/store/ask/records'
import type { DiscussionReview, PostReview, ReportDetail } from '@/store/profile/reviewActions'

/** Of reviews: posts and discussions as the community calls them, a reply, and reports. */
export const REPLY = 5
/**
 * The first report type, from which `noticeOf` counts its texts: 6, 7 and 8 take the places 0, 1
 * and 2.
 */
export const REPORT = 6
export const isReport = (type: number): boolean => type >= REPORT
export const isRemark = (type: number): boolean => type === kinds.discussion || type === REPLY

export type Detail = ReportDetail & PostReview & DiscussionReview

export function titleOf(type: number): string {
  const strings = texts.profileStrings
  if (isReport(type)) return strings.repAuditreportreview
  if (isRemark(type)) return strings.repAuditdiscuss
  if (type === kinds.question) return strings.repAuditqueereview
  if (type === kinds.article) return strings.repAuditarticlereview
  return type === kinds.share ? strings.repAuditsharereview : strings.repAuditreview
}

const LONGEST = 40
/**
 * 40 characters stay whole; 41 become the first 40 and an ellipsis.
 */
const brief = (text: string) => (text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : text)

/**
 * The first word goes to {0}, the second to {1}. Each is given as a function, since `replace`
 * would read signs like `$&` in a plain string as a pattern.
 */
const filled = (text: string, ...words: string[]) =>
  words.reduce((all, word, place) => all.replace(`{${place}}`, () => word), text)

/** What the author is told of a decision, unless the manager words it otherwise. */
export function noticeOf(type: number, isPass: boolean, detail: Detail): string {
  const strings = texts.profileStrings
  if (isReport(type)) {
    // No report was right: there is nothing to tell that would be true of all.
    if (!isPass) return ''
    if (detail.businessType === kinds.discussion)
      return filled(strings.repAuditContentPass7, detail.title ?? '')
    const { repAuditContentPass4, repAuditContentPass5, repAuditContentPass6 } = strings
    const notice = [repAuditContentPass4, repAuditContentPass5, repAuditContentPass6][type - REPORT]
    // Only the first line of the reported text is quoted, and `brief` shortens it.
    const [title = ''] = asText(detail.accuseContent ?? '').split('\n')
    return filled(notice ?? '', brief(title))
  }
  const title = detail.question?.title ?? ''
  if (type === kinds.share)
    return filled(isPass ? strings.repAuditContentPass2 : strings.repAuditverifyPass2, title)
  const { question, article, discuss } = strings.myManagement
  if (isRemark(type))
    return isPass
      ? filled(strings.repAuditContentPass1, discuss, title)
      : filled(strings.repAuditverifyPass3, title)
  // Whatever type is left by now is worded as an article unless it is a question.
  const kind = type === kinds.question ? question : article
  return filled(isPass ? strings.repAuditContentPass1 : strings.repAuditverifyPass1, kind, title)
}
