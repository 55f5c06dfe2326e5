import { xssFilter } from '@/commons/html/xssFilter'

/** "3 < 5" is no markup, but a filter takes it for the start of some. */
const LONE_SIGN = /<(?![a-z/!])/gi

/**
 * What a member wrote, safe to show. Editors may embed frames; in a comment one could lead the whole
 * app to another page.
 */
export const memberHtml = (html: string | null | undefined): string =>
  xssFilter(String(html ?? '').replace(LONE_SIGN, '&lt;'), 'content').replace(
    /<\/?iframe\b[^>]*>/gi,
    '',
  )
