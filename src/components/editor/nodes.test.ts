/*
 * Runs live editors built from `extensions` and compares their HTML, or the DOM that they show,
 * with exact strings. Stored markup mostly goes through `changed`, pasted content through the
 * view's own paste methods. Every editor is destroyed by the function that opened it.
 */
import { Editor } from '@tiptap/core'
import { expect, test } from 'vitest'
import { extensions } from './nodes'

const open = (content: string) =>
  new Editor({ element: document.createElement('div'), extensions, content })

/** After a word was put in front. */
function changed(stored: string): string {
  // The paragraph in front takes the edit, so the stored markup behind it is only parsed and
  // written out again.
  const editor = open(`<p>old</p>${stored}`)
  // Position 0 lies before the first paragraph and 1 at the start of its text: "old" becomes "very
  // old".
  editor.commands.insertContentAt(1, 'very ')
  const text = editor.getHTML()
  editor.destroy()
  return text.replace('<p>very old</p>', '')
}

test('a picture of a stored text is completed for the eye alone', () => {
  const stored = '<p><img src="files/team.jpg"></p>'
  expect(changed(stored)).toBe(stored)
  const editor = open(stored)
  // Read from the node view's DOM, which has the completed address, while `changed` gets the
  // attribute as it was stored.
  expect(editor.view.dom.querySelector<HTMLImageElement>('img[src]')!.src).toMatch(
    /^http.*\/files\/team\.jpg$/,
  )
  editor.destroy()
})

test.each([
  '<table border="1"><tbody><tr><th colspan="2"><p>A</p></th></tr><tr align="center"><td><p>B</p></td><td><p>C</p></td></tr></tbody></table>',
  '<p>10<sup>3</sup> H<sub>2</sub>O</p>',
  '<p align="center">A<br>B</p><h2 style="text-align: center;">C</h2><p class="ql-align-right">D</p>',
  '<p><span style="color: red;">A<span style="font-size: 20px;">B<strong>C</strong></span></span></p>',
  '<p><font color="#ff0000" size="5">A</font></p>',
  '<div>A</div><div>B</div><div style="text-align: center;"><p>C</p><p>D</p></div>',
  '<ul class="ql-indent-1"><li style="color: red;"><div>A</div></li></ul>',
  '<p>A<audio src="files/a.mp3" controls=""></audio></p>',
  '<p><video width="400" controls=""><source src="files/a.mp4" type="video/mp4"></video></p>',
])('what a desktop gave a text outlives a change of it: %s', (stored) => {
  // A bare `div` comes back through the paragraph's `tag` attribute, a styled one around
  // paragraphs as a division.
  expect(changed(stored)).toBe(stored)
})

test('the buttons have the last word, and what readers would not get is dropped', () => {
  expect(changed('<p><strong style="color:red; font-weight:700">A</strong></p>')).toBe(
    '<p><span style="color: red;"><strong>A</strong></span></p>',
  )
  expect(changed('<p><s style="color:red">A</s></p>')).toBe(
    '<p><span style="color: red;"><s>A</s></span></p>',
  )
  // Unlike the `ql-` classes above, `page` is lost, and of the two styles only the colour stays.
  expect(changed('<p class="page" style="position:fixed; color:red">A</p>')).toBe(
    '<p style="color: red;">A</p>',
  )
})

test('what is pasted from elsewhere takes on the looks of the text', () => {
  const editor = open('<p></p>')
  editor.view.pasteHTML(
    '<div><p style="color:white">A <b class="ql-x">B</b> x<sup>2</sup></p></div>' +
      // As word processors name theirs: nobody else could see it.
      '<p><img src="file:///C:/Users/li/clip_image001.png">C</p>',
  )
  // The picture's parse rule refuses `file:` sources, so its paragraph keeps just the "C".
  expect(editor.getHTML()).toBe('<p>A <strong>B</strong> x<sup>2</sup></p><p>C</p>')
  editor.destroy()
})

test("signs of an office program's own fonts are pasted as what they show", () => {
  const editor = open('<p></p>')
  editor.view.pasteHTML(
    "<p><span style='font-family:Wingdings'>l</span> 4<span style='font-family:Symbol'>W</span> W</p>",
  )
  // The last W has no font of its own and stays a letter, though the same letter in Symbol turns
  // into Ω.
  expect(editor.getHTML()).toBe('<p>● 4Ω W</p>')
  editor.destroy()
})

const linksOf = ({ view }: Editor) =>
  [...view.dom.querySelectorAll('a')].map((link) => [link.textContent, link.getAttribute('href')])

test('a pasted address ends where a Chinese sentence goes on', () => {
  const editor = open('<p></p>')
  // The paste rule sees a blank for each sign outside `!` to `~`, one for one, so the positions
  // that it finds still fit the text. Thus "。", "）" and "吧" each end an address.
  editor.view.pasteText(
    '详见https://x.cn/a_(b)?c=1&d=2#e。谢谢\n（https://x.cn/a）\n问li.na@example.com吧',
  )
  expect(linksOf(editor)).toEqual([
    ['https://x.cn/a_(b)?c=1&d=2#e', 'https://x.cn/a_(b)?c=1&d=2#e'],
    ['https://x.cn/a', 'https://x.cn/a'],
    ['li.na@example.com', 'mailto:li.na@example.com'],
  ])
  editor.destroy()
})

test('an address takes the place of the one that it is pasted over, and nothing from behind it', () => {
  const editor = open('<p><a href="https://x.cn/old">https://x.cn/old</a></p>')
  editor.commands.selectAll()
  editor.view.pasteText('https://x.cn/new')
  // Typed right behind the link: as the mark isn't inclusive, the new sign stays out of it.
  editor.view.dispatch(editor.state.tr.insertText('好'))
  expect(editor.getText()).toBe('https://x.cn/new好')
  expect(linksOf(editor)).toEqual([['https://x.cn/new', 'https://x.cn/new']])
  editor.destroy()
})

test('a link of a pasted page leads where it led there', () => {
  const editor = open('<p></p>')
  // Without its "…" the shown text would itself pass for an address. The paste rule leaves it
  // alone because the range already has a link mark.
  editor.view.pasteHTML('<p>看<a href="https://x.cn/very/long">https://x.cn/ve…</a>吧</p>')
  expect(linksOf(editor)).toEqual([['https://x.cn/ve…', 'https://x.cn/very/long']])
  editor.destroy()
})
