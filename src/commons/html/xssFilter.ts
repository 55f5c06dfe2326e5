import { FilterXSS, type IFilterXSSOptions, getDefaultCSSWhiteList, safeAttrValue } from 'xss'
import { wholeSource } from './kit'
import { withoutLoneSigns } from './loneSigns'

const TEXT = 'p span strong i font sup sub b em h1 h2 h3 h4 br u div ol dd dt'.split(' ')
const CONTENT = [
  ...TEXT,
  ...'img svg table tbody thead tr th td a blockquote iframe li ul pre'.split(' '),
]
const CONTENT_ATTRIBUTES =
  'style href alt class src width height colspan rowspan align valign cellspacing cellpadding border color bgcolor face type start value list-type list-style-type list-style-position'.split(
    ' ',
  )

const pictures = import.meta.glob<string>('../../assets/img/emoji/*.svg', {
  eager: true,
  import: 'default',
  query: '?url&no-inline',
})

const allow = (tags: string[], attributes: string[]) =>
  Object.fromEntries(tags.map((tag) => [tag, attributes]))

/** Without these a phone plays a video over the whole screen, and asks for all recordings of a text at once. */
const PLAYER = { controls: 'controls', playsinline: 'playsinline', preload: 'none' }
const RECORDINGS = {
  ...allow(['audio', 'video'], ['src', 'poster', ...Object.keys(PLAYER)]),
  source: ['src', 'type'],
}

/** Unknown tags leave their text behind; scripts and styles leave nothing. */
function filter(more: IFilterXSSOptions = {}): Pick<FilterXSS, 'process'> {
  const options: IFilterXSSOptions = {
    stripIgnoreTag: true,
    stripIgnoreTagBody: ['script', 'style'],
    onTagAttr: tameAttribute,
    ...more,
  }
  const ofTag = new FilterXSS(options)
  const ofText = new FilterXSS({
    ...options,
    onTag: (_, tag, { isWhite, isClosing }) =>
      isWhite && !isClosing ? ofTag.process(tidied(tag)) : undefined,
  })
  return { process: (html) => levelled(ofText.process(html)) }
}

const MOST_LEVELS = 50
/** These stand in one of the others, or end where the next one begins: they can't pile up. */
const NO_LEVEL = /^(?:#text|p|li|t[rdh]|tbody|thead|br|hr|img)$/i
/** Without an end, they begin again in each paragraph that follows. */
const LOOKS = /<\/?(?:a|b|big|code|em|font|i|nobr|s|small|strike|strong|tt|u)\b[^>]*>/gi

/**
 * A few hundred levels, one in the other, end the page: the browser runs out of room while it lays them out. Only
 * its parser knows where an element ends that has no end of its own.
 */
function levelled(html: string): string {
  const tags = html.match(/<\/?[a-z]/gi)?.length ?? 0
  if (tags <= MOST_LEVELS) return html
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  if (body.querySelectorAll('*').length > 5 * tags) return levelled(html.replace(LOOKS, ''))
  const shallow = body.cloneNode() as HTMLElement
  return copyLevels(body, shallow, 0) ? html : shallow.innerHTML
}

/** What stands too deep only leaves its words and pictures. Tells whether all could stay. */
function copyLevels(from: Node, to: Node, level: number): boolean {
  let isWhole = true
  for (let one = from.firstChild; one; one = one.nextSibling) {
    const own = NO_LEVEL.test(one.nodeName) ? level : level + 1
    const isKept = own === level || own <= MOST_LEVELS
    const isWholeInside = copyLevels(one, isKept ? to.appendChild(one.cloneNode()) : to, own)
    isWhole &&= isKept && isWholeInside
  }
  return isWhole
}

const ATTRIBUTE = /([^\s=/"'<>]+)(?:\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"']\S*))?)?/g
const MOST_ATTRIBUTES = 50

/** Old editors write the names of a style in capitals, which the filter takes for others. */
const inSmall = (style: string) =>
  // Looking ahead for the colon would read a long word anew from each of its letters.
  style.replace(/[\w-]+\s*:?/g, (word) => (word.endsWith(':') ? word.toLowerCase() : word))

/** Editors write it for a picture whose author has said nothing of it. */
const FILE_NAME = /\.(?:png|jpe?g|gif|bmp|webp|svg)\s*$/i

/** The filter reads a tag anew at each space between its attributes: one with thousands would stop the page. */
function tidied(tag: string): string {
  const [start] = /^<[^\s/>]*/.exec(tag)!
  const end = /\/\s*>$/.exec(tag)?.[0] ?? '>'
  const isPlayer = /^<(?:audio|video)$/i.test(start)
  const attributes = new Map<string, string | undefined>(isPlayer ? Object.entries(PLAYER) : [])
  for (const found of tag.slice(start.length, -end.length).matchAll(ATTRIBUTE)) {
    const [, name, double, single, bare] = found
    const key = name!.toLowerCase()
    const value = double ?? single ?? bare
    if (!attributes.has(key)) attributes.set(key, key === 'style' && value ? inSmall(value) : value)
    if (attributes.size === MOST_ATTRIBUTES) break
  }
  const alt = attributes.get('alt') ?? ''
  // Without any, screen readers say the address.
  if (/^<img$/i.test(start)) attributes.set('alt', FILE_NAME.test(alt) ? '' : alt)
  const written = [...attributes].map(([name, value]) =>
    value === undefined ? name : `${name}="${value.replaceAll('"', '&quot;')}"`,
  )
  return `${[start, ...written].join(' ')}${end}`
}

function tameAttribute(tag: string, name: string, value: string, isAllowed: boolean) {
  if (!isAllowed) return undefined
  if (name === 'class') return editorClasses(value)
  if (name === 'href') return completedLink(value)
  return tag === 'iframe' && name === 'src' ? framed(value) : undefined
}

function tameMedia(tag: string, name: string, value: string, isAllowed: boolean) {
  if (tag === 'img') {
    if (name === 'src') return `${wholeAddress(name, value)} loading="lazy"`
    return /^(?:alt|style|width|height)$/.test(name) ? undefined : ''
  }
  return tag in RECORDINGS && isAllowed && /^(?:src|poster)$/.test(name)
    ? wholeAddress(name, value)
    : tameAttribute(tag, name, value, isAllowed)
}

const wholeAddress = (name: string, value: string) =>
  `${name}="${safeAttrValue('img', 'src', wholeSource(value.trim()), undefined as never)}"`

/** Any other name could be one of the client's own: its screens that cover the page, for example. */
const EDITOR_CLASS = /^(?:text-(?:left|center|right)|(?:ql|mce|cke|language)-[\w-]+)$/

function editorClasses(value: string): string {
  const names = value.split(/\s+/).filter((name) => EDITOR_CLASS.test(name))
  return names.length ? `class="${names.join(' ')}"` : ''
}

/** Members write "www.example.com"; without a scheme it would name a page of the client's own site. */
function completedLink(value: string): string | undefined {
  const [address] = /^www\.[^\s"'<>]+$/i.exec(value.trim()) ?? []
  return address ? `href="https://${address}"` : undefined
}

const PLAYER_RIGHTS =
  'allow-scripts allow-same-origin allow-forms allow-popups allow-presentation allow-top-navigation-by-user-activation'

/** Players of other sites may run; a page of the client's own site could act as the client. */
function framed(value: string): string | undefined {
  const source = safeAttrValue('iframe', 'src', value, undefined as never)
  if (!source) return undefined
  const rights = isOwnPage(source) ? '' : PLAYER_RIGHTS
  return `src="${source}" sandbox="${rights}" allowfullscreen`
}

/** Read as the browser will read it, whatever the references in it spell. */
function isOwnPage(source: string): boolean {
  const page = new DOMParser().parseFromString(`<i title="${source}"></i>`, 'text/html')
  try {
    const address = page.querySelector('i')!.title
    return new URL(address, document.baseURI).origin === window.location.origin
  } catch {
    return true
  }
}

const standard = filter()
/** For boxes that ask something: nothing in them comes late, or leads away from the question. */
const box = filter({
  whiteList: allow(
    CONTENT.filter((tag) => !['a', 'img', 'svg', 'iframe'].includes(tag)),
    CONTENT_ATTRIBUTES,
  ),
})
const LISTS = ['ul', 'li']
const message = filter({
  whiteList: { ...allow([...TEXT, ...LISTS], ['style', 'class', 'start']), img: [], svg: [] },
})
/** Looks that the filter doesn't know by itself, and without which words lose their sense. */
const SENSE = {
  'vertical-align':
    /^(?:sub|super|(?:text-)?(?:top|bottom)|middle|baseline|-?\d?(?:\.\d+)?(?:px|pt|e[mx]))\b/,
  'white-space': /^(?:pre|break-spaces)\b/,
}
const content = filter({
  whiteList: { ...allow(CONTENT, CONTENT_ATTRIBUTES), ...RECORDINGS },
  onTagAttr: tameMedia,
  css: { whiteList: { ...getDefaultCSSWhiteList(), ...SENSE } as never },
})
const frameless = allow(
  CONTENT.filter((tag) => tag !== 'iframe'),
  CONTENT_ATTRIBUTES,
)

/**
 * Many shadows, or wide ones, take a phone seconds to draw; so do endless lists of backgrounds, and the dots of a
 * long border with round corners.
 */
const SMALL_SHADOW =
  /^(?:(?:-?\d?\d(?:\.\d+)?(?:px)?|[a-z]+|#[\da-f]+|rgba?\([^()]*\))(?:\s+|$))+$/i
const isShort = (value: string) => value.length <= 300
const isSmallShadow = (value: string) => value.length <= 60 && SMALL_SHADOW.test(value)
const modest = Object.entries(getDefaultCSSWhiteList()).flatMap(([name, isAllowed]) =>
  isAllowed && !/^border-image|radius$/.test(name)
    ? [[name, name.endsWith('-shadow') ? isSmallShadow : isShort]]
    : [],
)
/** No frames: one could run a file that the member uploaded as the client. */
const member = filter({
  whiteList: { ...frameless, ...RECORDINGS },
  onTagAttr: tameMedia,
  css: { whiteList: { ...Object.fromEntries(modest), ...SENSE } as never },
})
const PLACES = ['position', 'top', 'right', 'bottom', 'left']
const sheet = filter({
  whiteList: frameless,
  onTagAttr: (tag, name, value, isAllowed) =>
    tag === 'img' && name === 'src'
      ? wholeAddress(name, value)
      : tameAttribute(tag, name, value, isAllowed),
  css: {
    whiteList: {
      ...getDefaultCSSWhiteList(),
      ...Object.fromEntries(PLACES.map((name) => [name, true])),
    } as never,
  },
})
const brief = filter({ whiteList: allow([...TEXT, ...LISTS], []) })

const WRITTEN_PICTURE = /(\bsrc\s*=\s*["']?data:image\/)([\w.+-]+;base64,[\w+/=]+)/gi
const ITS_PLACE = /(src="data:image\/)-(\d+)-/g

/** The filter reads letter by letter, a second for a large picture. Each comes back once: a text could name it often. */
function withPicturesApart(html: string, process: (html: string) => string): string {
  const pictures: string[] = []
  const bare = html.replace(
    WRITTEN_PICTURE,
    (_, start: string, picture: string) => `${start}-${pictures.push(picture) - 1}-`,
  )
  if (!pictures.length) return process(html)
  return process(bare).replace(
    ITS_PLACE,
    (_, start: string, at: string) => start + (pictures.splice(Number(at), 1, '')[0] ?? ''),
  )
}

/**
 * Server HTML, safe to show: "msg" for formatted lines, "content" for rich texts with pictures and emoji, "member" for
 * those of a member, "box" for those without pictures and links, "brief" for their words, "sheet" for what is laid out
 * to the point, "custom" with a whitelist of the caller's own, anything else for plain markup. Screens show it by
 * `MemberText` and `OrganisationText`.
 */
export function xssFilter(
  html: string | null | undefined,
  mode?: 'msg' | 'content' | 'member' | 'box' | 'brief' | 'sheet' | 'custom',
  options?: IFilterXSSOptions,
): string {
  if (!html) return ''
  const whole = String(html)
  // Many a paper has hundreds of texts without any markup.
  if (!/[<>&]/.test(whole)) return whole
  return withPicturesApart(whole, (written) => {
    const text = withoutLoneSigns(written)
    if (mode === 'msg') return message.process(text)
    if (mode === 'content') return withEmoji(content.process(text))
    if (mode === 'member') return withEmoji(member.process(text))
    if (mode === 'box') return withEmoji(box.process(text))
    if (mode === 'brief') return withEmoji(brief.process(text))
    if (mode === 'sheet') return sheet.process(text)
    return (mode === 'custom' ? filter(options) : standard).process(text)
  })
}

/** Editors write an emoji as the reference "&#xemoji5;". Tags are matched to be left as they are. */
const withEmoji = (html: string) =>
  html.replace(/<[^>]*>|&#x(emoji(\d+));/g, (found, key?: string, number?: string) => {
    const picture = pictures[`../../assets/img/emoji/${number}.svg`]
    if (!picture) return found
    return `<img class="emoji" style="width:23px;height:23px" src="${picture}" unicode="${key}">`
  })
