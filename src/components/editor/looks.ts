import { Extension, Mark } from '@tiptap/core'
import { xssFilter } from '@/commons/html/xssFilter'
import { withoutSession } from '@/commons/session/withoutSession'
import { withSpelledSigns } from '../text/phoneLooks'

/*
 * Colours, sizes, alignment and such are given on desktops. They can't be given here, but must outlive a
 * change of the text.
 */

const OF_BLOCKS = 'style class align valign width height border cellspacing cellpadding'.split(' ')
const OF_WORDS = ['style', 'class']
const AROUND_WORDS = 'span font a b strong i em u s del strike sub sup'.split(' ')

/** Marks what was pasted from elsewhere: it takes on the looks of the text. */
const FOREIGN = 'data-foreign'
export const isForeign = (element: HTMLElement): boolean => element.hasAttribute(FOREIGN)

/** Bold, italic and underlined: as a style they would overrule the buttons for them. */
const BUTTONS = /(?:font-(?:weight|style)|text-decoration(?:-line)?(?=[^;]*underline))\s*:[^;]*;?/gi

/** An attribute as readers get it. */
function lookOf(element: HTMLElement, name: string): string | null {
  const value = element.getAttribute(name)?.replace(BUTTONS, '').trim()
  if (!value || isForeign(element)) return null
  const bare = document.createElement('p')
  bare.setAttribute(name, value)
  const shown = new DOMParser().parseFromString(xssFilter(bare.outerHTML, 'member'), 'text/html')
  return shown.querySelector('p')!.getAttribute(name) || null
}

const attributes = (names: string[]) =>
  Object.fromEntries(
    names.map((name) => [
      name,
      { default: null, parseHTML: (element: HTMLElement) => lookOf(element, name) },
    ]),
  )

export const hasLooks = (element: HTMLElement, names = OF_BLOCKS): boolean =>
  names.some((name) => lookOf(element, name))

const isFont = (element: HTMLElement) => element.localName === 'font' && !isForeign(element)

export const looks = [
  Extension.create({
    name: 'looksOfBlocks',
    addGlobalAttributes: () => [{ types: 'nodes', attributes: attributes(OF_BLOCKS) }],
    transformPastedHTML: (html) => {
      const clean = withoutSession(html)
      return clean.includes('data-pm-slice')
        ? clean
        : withSpelledSigns(clean).replace(/<[a-z][\w:-]*/gi, `$& ${FOREIGN}`)
    },
  }),
  Mark.create({
    name: 'looksOfWords',
    // They stand around marks such as bold, and within each other.
    priority: 110,
    excludes: '',
    addAttributes: () => ({
      tag: {
        default: 'span',
        parseHTML: (element) => (isFont(element) ? 'font' : 'span'),
        rendered: false,
      },
      color: { default: null },
      face: { default: null },
      size: { default: null },
      ...attributes(OF_WORDS),
    }),
    parseHTML: () =>
      AROUND_WORDS.map((tag) => ({
        tag,
        // What else the element is, such as bold, is read besides.
        priority: 60,
        consuming: false,
        getAttrs: (element) => (isFont(element) || hasLooks(element, OF_WORDS)) && null,
      })),
    renderHTML: ({ mark, HTMLAttributes }) => [String(mark.attrs.tag), HTMLAttributes, 0],
  }),
  Mark.create({
    name: 'index',
    // What is written behind it is neither raised nor lowered.
    inclusive: false,
    addAttributes: () => ({
      tag: { default: 'sup', parseHTML: ({ localName }) => localName, rendered: false },
    }),
    parseHTML: () => [{ tag: 'sub' }, { tag: 'sup' }],
    renderHTML: ({ mark, HTMLAttributes }) => [String(mark.attrs.tag), HTMLAttributes, 0],
  }),
]
