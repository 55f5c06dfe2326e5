import { expect, test } from 'vitest'
import { fromEditor, toEditor } from './markup'

test('an emoji of a stored text survives the editor', () => {
  const stored = '<p>好&#xemoji5;&amp;&#20013;</p>'
  const shown = new DOMParser().parseFromString(toEditor(stored), 'text/html').body
  expect(shown.textContent).toBe('好&#xemoji5;&中')
  expect(fromEditor(shown.innerHTML)).toBe('<p>好&#xemoji5;&amp;中</p>')
})

test('an empty line is one line, here and for readers', () => {
  const stored = '<p>一</p><p><br></p><p>二</p>'
  expect(toEditor(stored)).toBe('<p>一</p><p></p><p>二</p>')
  expect(fromEditor(toEditor(stored))).toBe(stored)
})

test('a word whose letters the keyboard parts is stored as one', () => {
  expect(fromEditor('<p>p\u2006d\u2006c\u2006a</p>')).toBe('<p>pdca</p>')
})
