import { Node, type PasteRuleFinder } from '@tiptap/core'
import { Image } from '@tiptap/extension-image'
import { Link } from '@tiptap/extension-link'
import { StarterKit } from '@tiptap/starter-kit'
import { wholeSource } from '@/commons/html/kit'
import { hasLooks, isForeign, looks } from './looks'

/** Stored texts name pictures by a path of the back end's: it is completed where it is shown, not in the text. */
const picture = Image.extend({
  parseHTML: () => [
    {
      tag: 'img[src]',
      getAttrs: (img) => !/^(file|blob|cid):/i.test(img.getAttribute('src')!) && null,
    },
  ],
  addNodeView:
    () =>
    ({ node }) => {
      const dom = document.createElement('img')
      dom.src = wholeSource(String(node.attrs.src ?? ''))
      dom.alt = String(node.attrs.alt ?? '')
      return { dom }
    },
}).configure({ inline: true, allowBase64: true })

/** Tables are made on desktops. They can't be made here, but must outlive a change of the text. */
const tables = [
  Node.create({
    name: 'table',
    group: 'block',
    content: 'tableRow+',
    isolating: true,
    parseHTML: () => [{ tag: 'table' }],
    renderHTML: ({ HTMLAttributes }) => ['table', HTMLAttributes, ['tbody', 0]],
  }),
  Node.create({
    name: 'tableRow',
    content: 'tableCell+',
    parseHTML: () => [{ tag: 'tr' }],
    renderHTML: ({ HTMLAttributes }) => ['tr', HTMLAttributes, 0],
  }),
  Node.create({
    name: 'tableCell',
    content: 'block+',
    isolating: true,
    addAttributes: () => ({
      tag: { default: 'td', parseHTML: ({ localName }) => localName, rendered: false },
      colspan: { default: null },
      rowspan: { default: null },
    }),
    parseHTML: () => [{ tag: 'td' }, { tag: 'th' }],
    renderHTML: ({ node, HTMLAttributes }) => [String(node.attrs.tag), HTMLAttributes, 0],
  }),
]

const OF_PLAYERS =
  'src type width height style class poster controls preload allowfullscreen frameborder'.split(' ')
const attributesOf = (element: Element): Record<string, string> =>
  Object.fromEntries(
    OF_PLAYERS.flatMap((name) => {
      const value = element.getAttribute(name)
      return value === null ? [] : [[name, value]]
    }),
  )

/** Players and frames are put in on desktops. They don't run here, but must outlive a change of the text. */
const player = Node.create({
  name: 'player',
  group: 'inline',
  inline: true,
  atom: true,
  addAttributes: () => ({
    tag: { default: 'video', parseHTML: ({ localName }) => localName, rendered: false },
    given: { default: {}, parseHTML: attributesOf, rendered: false },
    sources: {
      default: [],
      parseHTML: (element) => [...element.querySelectorAll('source')].map(attributesOf),
      rendered: false,
    },
  }),
  parseHTML: () =>
    ['video', 'audio', 'iframe'].map((tag) => ({
      tag,
      getAttrs: (element) => !isForeign(element) && null,
    })),
  renderHTML: ({ node: { attrs } }) => [
    String(attrs.tag),
    attrs.given,
    ...attrs.sources.map((source: object) => ['source', source]),
  ],
  addNodeView:
    () =>
    ({ node: { attrs } }) => {
      const dom = document.createElement('span')
      dom.className = 'rich-editor__player'
      const address = String(attrs.given.src ?? attrs.sources[0]?.src ?? '')
      dom.textContent = `▶ ${address.split(/[?#]/)[0]!.split('/').pop()}`
      return { dom }
    },
})

const BLOCKS = 'p, div, section, ul, ol, dl, table, blockquote, pre, hr, h1, h2, h3, h4, h5, h6'

/** Some editors write each line as a `div`, which readers see without a gap. */
const paragraph = Node.create({
  name: 'paragraph',
  priority: 1000,
  group: 'block',
  content: 'inline*',
  addAttributes: () => ({
    tag: { default: 'p', parseHTML: ({ localName }) => localName, rendered: false },
  }),
  parseHTML: () => [
    { tag: 'p' },
    {
      tag: 'div',
      getAttrs: (element) => !isForeign(element) && !element.querySelector(BLOCKS) && null,
    },
  ],
  renderHTML: ({ node, HTMLAttributes }) => [String(node.attrs.tag), HTMLAttributes, 0],
})

/** Gives its looks to all that stands in it. */
const division = Node.create({
  name: 'division',
  group: 'block',
  content: 'block+',
  parseHTML: () => [
    {
      tag: 'div',
      // A list's item begins with a line.
      getAttrs: (element) => !element.matches('li > div') && hasLooks(element) && null,
    },
  ],
  renderHTML: ({ HTMLAttributes }) => ['div', HTMLAttributes, 0],
})

const link = Link.extend({
  inclusive: false,
  addPasteRules() {
    return this.parent!().map(({ find, handler }) => ({
      // The kit takes all up to the next blank for the address, and Chinese has none.
      find: (text) => (find as Exclude<PasteRuleFinder, RegExp>)(text.replace(/[^!-~]/g, ' ')),
      handler: (props) => {
        const { from, to } = props.range
        // Pages shorten what their links show: its own address counts.
        if (!props.state.doc.rangeHasMark(from, to, this.type)) handler(props)
      },
    }))
  },
}).configure({ openOnClick: false, linkOnPaste: false })

/** All that a text may hold. */
export const extensions = [
  StarterKit.configure({
    link: false,
    paragraph: false,
    trailingNode: false,
  }),
  link,
  paragraph,
  division,
  picture,
  player,
  ...tables,
  ...looks,
]
