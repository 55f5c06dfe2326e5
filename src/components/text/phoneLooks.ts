import { spelledOut, symbolFont } from './symbolFonts'

const UNITS = { px: 1, pt: 4 / 3, pc: 16, in: 96, cm: 38, mm: 3.8, em: 16, rem: 16, ex: 8, '': 1 }
const LENGTH = /^(-?\d*\.?\d+)(px|p[tc]|in|[cm]m|r?em|ex|)$/i

/** In px, as a desktop takes it; nothing for a share of the page. */
function lengthOf(value: string | null): number | undefined {
  const [, figure, unit] = LENGTH.exec(value?.trim() ?? '') ?? []
  return figure === undefined
    ? undefined
    : Number(figure) * UNITS[unit!.toLowerCase() as keyof typeof UNITS]
}

/** Fixed heights let lines run over each other, fixed widths let them run out of the page. */
const OF_DESKTOPS =
  'height min-height max-height min-width word-break overflow-wrap text-wrap box-sizing'.split(' ')
const SPACES = ['margin', 'padding'].flatMap((kind) =>
  ['top', 'right', 'bottom', 'left'].map((side) => `${kind}-${side}`),
)
/** Desktop pages leave hundreds of px around a text. */
const MOST_SPACE = 24
/** The third step of a list whose items are indented paragraphs. */
const MOST_INDENT = 84
/** What is wider has room for nothing beside it. */
const WIDE = 300
const SMALLEST = 12
const LARGEST = 32
/** No phone has the fonts of an office, but code needs letters of one width. */
const EQUAL_LETTERS = /mono|courier|consolas|menlo/i

/** Longer rows are moved sideways. Each cell of one with thousands would read all others. */
const MOST_CELLS = 20

/** By the widths of all its cells a row shares what room there is. */
const sharesWidth = ({ parentElement: row }: HTMLElement) =>
  row instanceof HTMLTableRowElement &&
  row.cells.length <= MOST_CELLS &&
  [...row.cells].every((cell) => cell.style.width || cell.getAttribute('width'))

function loosen(element: HTMLElement): void {
  const { localName, style } = element
  // The frame of a desktop page, with room around it that no phone has.
  const widths = [style.width, style.minWidth, element.getAttribute('width')]
  const isWide = widths.some((width) => (lengthOf(width) ?? 0) > WIDE)
  const isTooWide = isWide && !sharesWidth(element)
  if (isTooWide) element.removeAttribute('width')
  for (const name of OF_DESKTOPS) style.removeProperty(name)
  if (style.whiteSpace) style.whiteSpace = 'pre-wrap'
  if (!EQUAL_LETTERS.test(style.fontFamily)) style.fontFamily = ''
  if (!EQUAL_LETTERS.test(element.getAttribute('face') ?? '')) element.removeAttribute('face')
  const letters = lengthOf(style.fontSize)
  if (letters !== undefined && !/\dem$/.test(style.fontSize))
    style.fontSize = `${Math.min(Math.max(letters, SMALLEST), LARGEST)}px`

  if (isTooWide || (style.width === '100%' && !/inline/.test(style.display)))
    style.width = localName === 'table' ? '100%' : ''
  for (const name of SPACES) {
    // The numbers of a list stand in its own space.
    if (isWide || /^[uo]l$/.test(localName)) style.removeProperty(name)
    else limit(element, name)
  }

  const indent = lengthOf(style.textIndent) ?? 0
  const room = (lengthOf(style.marginLeft) ?? 0) + (lengthOf(style.paddingLeft) ?? 0)
  if (-indent > room) style.textIndent = `${-room}px`
}

function limit({ localName, style }: HTMLElement, name: string): void {
  const value = style.getPropertyValue(name)
  const most = localName === 'p' && name.endsWith('left') ? MOST_INDENT : MOST_SPACE
  if (/^-|^\d\d[\d.]*%/.test(value)) style.removeProperty(name)
  else if ((lengthOf(value) ?? 0) > most) style.setProperty(name, `${most}px`)
}

/** As large as its author made it, where there is room, and never distorted. */
function shrink(picture: HTMLImageElement): void {
  const { width, height, verticalAlign } = picture.style
  const sizeOf = (name: 'width' | 'height', styled: string) => {
    const px = lengthOf(styled || picture.getAttribute(name))
    // From both a browser knows the room that the picture will take.
    if (px) picture.setAttribute(name, String(Math.round(px)))
    else picture.removeAttribute(name)
    return px ? `${px}px` : ''
  }
  const size = { width: sizeOf('width', width), maxHeight: sizeOf('height', height) }
  picture.removeAttribute('style')
  Object.assign(picture.style, size, { verticalAlign })
}

const NUMBERS: Record<string, string> = {
  a: 'lower-alpha',
  A: 'upper-alpha',
  i: 'lower-roman',
  I: 'upper-roman',
}
const LEVELS = ['', 'lower-alpha', 'lower-roman']

/** Some editors write the items of all levels into one list, with the level as a class. */
function numberLevels(list: HTMLOListElement): void {
  if (!list.innerHTML.includes('ql-indent-')) return
  const counts = [list.start - 1]
  for (const item of list.children as HTMLCollectionOf<HTMLLIElement>) {
    const level = Number(/ql-indent-(\d)/.exec(item.className)?.[1] ?? 0)
    counts.length = level + 1
    item.value = counts[level] = (counts[level] ?? 0) + 1
    item.style.marginLeft = `${level * 1.5}em`
    item.style.listStyleType = LEVELS[level % 3]!
  }
}

/** Numbers stand left of their items, and large ones would be cut there; enlarged letters take half as much again. */
function makeRoom(list: HTMLOListElement): void {
  const last = String(list.start + list.children.length - 1)
  const signs = list.style.listStyleType.endsWith('roman') ? 3 : last.length
  if (signs > 1) list.style.paddingLeft = `${1.2 + signs * 0.8}em`
}

const CHINESE = '[\\u3000-\\u9fff\\uff00-\\uffef]'
const BROKEN_LINE = new RegExp(`(${CHINESE})[^\\S\\n]*\\n\\s*(?=${CHINESE})`, 'g')

function fontOf(node: Node, text: HTMLElement): string {
  for (let one = node.parentElement!; one !== text; one = one.parentElement!) {
    const family = one.style.fontFamily || one.getAttribute('face')
    if (family) return family
  }
  return ''
}

const MAY_CHANGE = /[\n\u00a0\uf020-\uf0ff]/

function respell(text: HTMLElement, hasSigns: boolean): void {
  if (!hasSigns && !MAY_CHANGE.test(text.textContent)) return
  const walker = document.createTreeWalker(text, NodeFilter.SHOW_TEXT)
  while (walker.nextNode()) {
    const node = walker.currentNode as Text
    const isLined = node.parentElement!.closest('pre, [style*="white-space"], .shown-text--plain')
    const words = spelledOut(node.data, hasSigns ? symbolFont(fontOf(node, text)) : '')
      // Words that no line can end between would be cut in their middle.
      .replace(/(\S)\u00a0(?=\S)/g, '$1 ')
    const joined = isLined ? words : words.replace(BROKEN_LINE, '$1')
    if (joined !== node.data) node.data = joined
  }
}

const WITH_SIGNS = /symbol|wingdings/i

/** For what loses its fonts on its way into a text. */
export function withSpelledSigns(html: string): string {
  if (!WITH_SIGNS.test(html)) return html
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  respell(body, true)
  return body.innerHTML
}

/** Fits to a phone what was written and laid out elsewhere. `html` is what the text was drawn from. */
export function fitToPhone(text: HTMLElement, html: string): void {
  respell(text, WITH_SIGNS.test(html))
  if (!html.includes('<')) return
  text.querySelectorAll<HTMLElement>('[style]:not(img), [width]:not(img), [face]').forEach(loosen)
  for (const one of text.querySelectorAll<HTMLElement>('[type]:not(source)'))
    one.style.listStyleType ||= NUMBERS[one.getAttribute('type')!] ?? ''
  for (const list of text.querySelectorAll('ol')) {
    numberLevels(list)
    makeRoom(list)
  }
  text.querySelectorAll<HTMLImageElement>('img:not(.emoji)').forEach(shrink)
}
