import kit from '@/commons/html/kit'
import { xssFilter } from '@/commons/html/xssFilter'

/** An article as the page may show it. The filter comes last, so that nothing gets past it. */
export const articleHtml = (content = ''): string =>
  xssFilter(kit.setFullImgUrl(content), 'content')
