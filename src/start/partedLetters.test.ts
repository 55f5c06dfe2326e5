import { expect, test } from 'vitest'
import './partedLetters'

test.each([
  ['text', 'current-password', 'learner'],
  ['search', '', 'learner'],
  ['password', 'new-password', 'learner'],
  // A phone fills a password in as it was once set.
  ['password', 'current-password', 'lear\u2006ner'],
] as const)('a field of type %s for "%s" is read as %j', (type, autocomplete, read) => {
  const field = Object.assign(document.createElement('input'), { type, autocomplete })
  field.value = 'lear\u2006ner'
  expect(field.value).toBe(read)
})
