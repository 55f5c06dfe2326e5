import { xssFilter } from '@/commons/html/xssFilter'

type Html = string | null | undefined

/** What a member wrote, safe to show. */
export const memberHtml = (html: Html): string => xssFilter(html, 'member')

/** What the organisation wrote, safe to show. */
export const organisationHtml = (html: Html): string => xssFilter(html, 'content')

/** A sheet of the organisation's, such as a certificate: everything keeps its size and place. */
export const sheetHtml = (html: Html): string => xssFilter(html, 'sheet')

/** The words of a text with their emoji, without links, pictures and looks of its own. */
export const briefHtml = (html: Html): string => xssFilter(html, 'brief')
