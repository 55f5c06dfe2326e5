import type { Container, Plugin, Rule } from 'postcss'

/** Whatever has no `aspect-ratio` may lack `:where()`, too: Chromium below 88. */
const OLDER = 'not (aspect-ratio: 1)'

/**
 * Older engines leave a rule away for a selector that they don't know, and a declaration for its value.
 * What the house writes everywhere gets a second form for them; the build itself does so with the rest.
 */
export const olderStyles = (): Plugin => ({
  postcssPlugin: 'older-styles',
  OnceExit(sheet, { AtRule }) {
    const rules: Rule[] = []
    sheet.walkRules((rule) => void (rule.selector.includes(':where(') && rules.push(rule)))
    for (const rule of rules) {
      const older = new AtRule({ name: 'supports', params: OLDER })
      older.append(rule.clone({ selectors: rule.selectors.flatMap(spelledOut) }))
      rule.after(older)
    }
    sheet.walkDecls('overflow-wrap', (declaration) => {
      if (declaration.value !== 'anywhere' || hasWordBreak(declaration.parent!)) return
      declaration.cloneBefore({ prop: 'word-break', value: 'break-word' })
    })
  },
})

const hasWordBreak = (rule: Container) =>
  rule.some((node) => node.type === 'decl' && node.prop === 'word-break')

/** A selector for each choice that its first `:where()` gives, and so on with the next. */
export function spelledOut(selector: string): string[] {
  const start = selector.indexOf(':where(')
  if (start < 0) return [selector]
  const choices = ['']
  let depth = 1
  let end = start + ':where('.length
  for (; depth; end++) {
    const sign = selector[end]!
    if (sign === '(') depth++
    if (sign === ')') depth--
    if (sign === ',' && depth === 1) choices.push('')
    else if (depth) choices[choices.length - 1] += sign
  }
  if (/[\w\])]$/.test(selector.slice(0, start)))
    throw new Error(`Begin with its :where(): ${selector}`)
  return choices.flatMap((choice) =>
    spelledOut(selector.slice(0, start) + choice.trim() + selector.slice(end)),
  )
}
