import kit, { wholeSource } from '@/commons/html/kit'
import { wholeImages } from '@/commons/html/markup'
import { xssFilter } from '@/commons/html/xssFilter'

type Html = string | null | undefined

/** What a member wrote, safe to show. */
export const memberHtml = (html: Html): string => xssFilter(kit.setFullImgUrl(html ?? ''), 'member')

/** What the organisation wrote, safe to show. The filter comes last, so that nothing gets past it. */
export const organisationHtml = (html: Html): string =>
  xssFilter(kit.setFullImgUrl(html ?? ''), 'content')

/** A sheet of the organisation's, such as a certificate: everything keeps its size and place. */
export const sheetHtml = (html: Html): string =>
  xssFilter(wholeImages(html ?? '', wholeSource), 'sheet')

/** The words of a text with their emoji, without links, pictures and looks of its own. */
export const briefHtml = (html: Html): string => xssFilter(html, 'brief')
