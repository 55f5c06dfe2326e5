import type { Container, Plugin, Rule } from 'postcss'
import type { Plugin as BuildPlugin } from 'vite'

/** Whatever has no `aspect-ratio` may lack `:where()`, too: Chromium below 88. */
const OLDER = 'not (aspect-ratio: 1)'

/** Chromium below 87 drops them. The build spells them out itself, but not where they hold a token. */
const SHORT: Record<string, string[]> = {
  inset: ['top', 'right', 'bottom', 'left'],
  'margin-inline': ['margin-left', 'margin-right'],
  'margin-block': ['margin-top', 'margin-bottom'],
  'padding-inline': ['padding-left', 'padding-right'],
  'padding-block': ['padding-top', 'padding-bottom'],
}

const SIDES = new RegExp(`(?<=[{;])(?:${Object.keys(SHORT).join('|')}):[^;}]*`)

/**
 * Older engines leave a rule away for a selector that they don't know, and a declaration for its value.
 * What the house writes everywhere gets a second form for them; the build itself does so with the rest.
 */
export const olderStyles = (): Plugin => ({
  postcssPlugin: 'older-styles',
  OnceExit(sheet, { AtRule, list }) {
    const rules: Rule[] = []
    sheet.walkRules((rule) => void (rule.selector.includes(':where(') && rules.push(rule)))
    for (const rule of rules) {
      const older = new AtRule({ name: 'supports', params: OLDER })
      older.append(rule.clone({ selectors: rule.selectors.flatMap(spelledOut) }))
      rule.after(older)
    }
    sheet.walkDecls((declaration) => {
      const sides = SHORT[declaration.prop]
      if (!sides) return
      const [first, second = first, third = first, fourth = second] = list.space(declaration.value)
      const values = [first, second, third, fourth]
      declaration.replaceWith(
        sides.map((prop, place) => declaration.clone({ prop, value: values[place]! })),
      )
    })
    sheet.walkDecls('overflow-wrap', (declaration) => {
      if (declaration.value !== 'anywhere' || hasWordBreak(declaration.parent!)) return
      declaration.cloneBefore({ prop: 'word-break', value: 'break-word' })
    })
  },
})

/** Stops a build that leaves one of them. */
export const noShortSides = (): BuildPlugin => ({
  name: 'no-short-sides',
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      const [left] = SIDES.exec(String(file.source)) ?? []
      if (left) this.error(`${file.fileName} says "${left}", which older engines don't know`)
    }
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
