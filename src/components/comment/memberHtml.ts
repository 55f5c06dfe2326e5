import { xssFilter } from '@/commons/xssFilter'

/**
 * What a member wrote, safe to show. Editors may embed frames; in a comment one could lead the whole
 * app to another page.
 */
export const memberHtml = (html: string | null | undefined): string =>
  xssFilter(html, 'content').replace(/<\/?iframe\b[^>]*>/gi, '')
