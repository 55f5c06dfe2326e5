/*
 * Checks that typed text survives the way into markup and back, and that foreign markup turns into
 * lines of words.
 */
import { expect, test } from 'vitest'
import { asMarkup, asText } from './plainText'

test.each([
  'if a<b then c > d & e',
  'first line\nsecond line\n\n<b>not bold</b> &lt;',
  '报名截止：周五 18:00',
])('typed text comes back as it was: %j', (text) => {
  expect(asText(asMarkup(text))).toBe(text)
})

// The paragraph with only a break gives one empty line, not two.
test('markup from elsewhere reads as its lines', () => {
  expect(
    asText(
      '<p>One&nbsp;&amp; two</p>\n<p>three<br>four</p><p><br></p><p>five</p><script>six</script>',
    ),
  ).toBe('One & two\nthree\nfour\n\nfive')
})
