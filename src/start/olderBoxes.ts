/**
 * Chromium below 84 and Safari below 14.1 know gaps in grids, but not in flex boxes: whatever stands in a
 * row would touch. And there a button is no grid: what it holds would stand at the left. Each stylesheet gets
 * margins for that. They come first in the page, so that what is written for an element outranks them.
 */

const style = document.createElement('style')

/** A shorthand with tokens in it has no longhands. */
const lengths = (value: string): string[] => value.match(/(?:[^\s(]|\([^)]*\))+/g) ?? []

function marginsOf({ selectorText, style: look }: CSSStyleRule): string[] {
  const of = (children: string, margins: string) =>
    `${selectorText.split(/,(?![^(]*\))/).map((one) => one + children)} { ${margins} }`
  const rules: string[] = []
  // A child's own margin that takes up what is left must still do so.
  if (look.marginLeft === 'auto') rules.push(`:root:root ${selectorText} { margin-left: auto }`)
  if (look.display.includes('grid') && look.justifyItems === 'center')
    rules.push(of(' > *', 'margin-left: auto; margin-right: auto'))
  const [rows, columns = rows] = lengths(look.getPropertyValue('gap'))
  if (!rows || !look.display.includes('flex')) return rules
  if (look.flexDirection === 'column') return [...rules, of(' > * + *', `margin-top: ${rows}`)]
  // Beside a bare text, which no selector finds.
  rules.push(of(' > svg:only-child', `margin: 0 calc(${columns} / 2)`))
  if (look.flexWrap === 'wrap')
    return [...rules, of(' > *', `margin-right: ${columns}; margin-bottom: ${rows}`)]
  return [...rules, of(' > * + *', `margin-left: ${columns}`)]
}

function addMargins({ sheet }: HTMLLinkElement | HTMLStyleElement): void {
  const rules = [...(sheet?.cssRules ?? [])] as CSSStyleRule[]
  style.append(rules.flatMap((rule) => (rule.selectorText ? marginsOf(rule) : [])).join('\n'))
}

if (!('WeakRef' in window)) {
  document.head.prepend(style)
  document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]').forEach(addMargins)
  document.addEventListener(
    'load',
    ({ target }) => {
      if (target instanceof HTMLLinkElement && target.rel === 'stylesheet') addMargins(target)
    },
    true,
  )
}
