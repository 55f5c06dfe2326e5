import { Node } from '@tiptap/core'
import { Image } from '@tiptap/extension-image'
import { wholeSource } from '@/commons/html/kit'

/** Stored texts name pictures by a path of the back end's: it is completed where it is shown, not in the text. */
export const picture = Image.extend({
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
export const tables = [
  Node.create({
    name: 'table',
    group: 'block',
    content: 'tableRow+',
    isolating: true,
    parseHTML: () => [{ tag: 'table' }],
    renderHTML: () => ['table', ['tbody', 0]],
  }),
  Node.create({
    name: 'tableRow',
    content: 'tableCell+',
    parseHTML: () => [{ tag: 'tr' }],
    renderHTML: () => ['tr', 0],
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
