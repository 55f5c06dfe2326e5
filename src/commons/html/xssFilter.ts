import { FilterXSS, type IFilterXSSOptions } from 'xss'

const TEXT = 'p span strong i font sup sub b em h1 h2 h3 h4 br u div ol dd dt'.split(' ')
const CONTENT = [
  ...TEXT,
  ...'img svg table tbody thead tr th td a blockquote iframe li ul pre'.split(' '),
]
const CONTENT_ATTRIBUTES =
  'style href alt class src width height colspan align valign cellspacing cellpadding border list-type list-style-type list-style-position'.split(
    ' ',
  )

const pictures = import.meta.glob<string>('../../assets/img/emoji/*.svg', {
  eager: true,
  import: 'default',
  query: '?url&no-inline',
})

const allow = (tags: string[], attributes: string[]) =>
  Object.fromEntries(tags.map((tag) => [tag, attributes]))

/** Unknown tags leave their text behind; scripts and styles leave nothing. */
const filter = (options: IFilterXSSOptions = {}) =>
  new FilterXSS({
    stripIgnoreTag: true,
    stripIgnoreTagBody: ['script', 'style'],
    onTagAttr: completeLink,
    ...options,
  })

/** Members write "www.example.com"; without a scheme it would name a page of the client's own site. */
function completeLink(_tag: string, name: string, value: string, isAllowed: boolean) {
  const [address] = /^www\.[^\s"'<>]+$/i.exec(value.trim()) ?? []
  return isAllowed && name === 'href' && address ? `href="https://${address}"` : undefined
}

const standard = filter()
const message = filter({ whiteList: { ...allow(TEXT, ['style', 'class']), img: [], svg: [] } })
const content = filter({ whiteList: allow(CONTENT, CONTENT_ATTRIBUTES) })

/**
 * Server and user HTML, safe to show: "msg" for formatted lines, "content" for rich texts with
 * pictures and emoji, "custom" with a whitelist of the caller's own, anything else for plain markup.
 */
export function xssFilter(
  html: string | null | undefined,
  mode?: 'msg' | 'content' | 'custom',
  options?: IFilterXSSOptions,
): string {
  if (!html) return ''
  if (mode === 'msg') return message.process(html)
  if (mode === 'content') return withEmoji(content.process(html))
  return (mode === 'custom' ? filter(options) : standard).process(html)
}

/** Editors write an emoji as the reference "&#xemoji5;". Tags are matched to be left as they are. */
const withEmoji = (html: string) =>
  html.replace(/<[^>]*>|&#x(emoji(\d+));/g, (found, key?: string, number?: string) => {
    const picture = pictures[`../../assets/img/emoji/${number}.svg`]
    if (!picture) return found
    return `<img class="emoji" style="width:23px;height:23px" src="${picture}" unicode="${key}">`
  })
