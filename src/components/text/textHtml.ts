import { xssFilter } from '@/commons/html/xssFilter'

type Html = string | null | undefined

const STRUCK = /<(\/?)(?:s|del|strike)(?=[\s/>])([^<>]*)>/gi

/** The filter knows no tag for words that are struck out; it lets their look pass. */
const struck = (html: Html): string =>
  String(html ?? '').replace(STRUCK, (_, end: string, attributes: string) =>
    end ? '</span></span>' : `<span style="text-decoration: line-through"><span${attributes}>`,
  )

/** What a member wrote, safe to show. */
export const memberHtml = (html: Html): string => xssFilter(struck(html), 'member')

/** What the organisation wrote, safe to show. */
export const organisationHtml = (html: Html): string => xssFilter(struck(html), 'content')

/** A sheet of the organisation's, such as a certificate: everything keeps its size and place. */
export const sheetHtml = (html: Html): string => xssFilter(html, 'sheet')

/** The words of a text with their emoji, without links, pictures and looks of its own. */
export const briefHtml = (html: Html): string => xssFilter(html, 'brief')
