import { Editor } from '@tiptap/core'
import { StarterKit } from '@tiptap/starter-kit'
import { expect, test } from 'vitest'
import { picture, tables } from './nodes'

test('pictures and tables of a stored text outlive a change of it', () => {
  const table =
    '<table><tbody><tr><th colspan="2"><p>A</p></th></tr><tr><td><p>B</p></td><td><p>C</p></td></tr></tbody></table>'
  const stored = `<p><img src="files/team.jpg"></p>${table}`
  const editor = new Editor({
    element: document.createElement('div'),
    extensions: [StarterKit.configure({ trailingNode: false }), picture, ...tables],
    content: `<p>old</p>${stored}`,
  })
  editor.commands.insertContentAt(1, 'very ')
  expect(editor.getHTML()).toBe(`<p>very old</p>${stored}`)
  expect(editor.view.dom.querySelector<HTMLImageElement>('img[src]')!.src).toMatch(
    /^http.*\/files\/team\.jpg$/,
  )
  editor.destroy()
})
