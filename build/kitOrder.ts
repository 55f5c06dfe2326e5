import { existsSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Plugin } from 'postcss'

const KIT_STYLE = /[\\/]vant[\\/]es[\\/]([a-z-]+)[\\/]index\.css$/

/** Parts that everything else is built of; none of them dresses another. */
const BASICS = new Set(['badge', 'icon', 'loading', 'overlay'])

const PREFIXES = ['', 'html ', 'html body ']

/**
 * The kit expects a part's styles before those of the parts built on it, but they arrive with the screens
 * that need them, in any order. A toast would be white on a popup's white. So each part outranks what it
 * is built on by its selectors.
 */
export function kitOrder(): Plugin {
  return {
    postcssPlugin: 'kit-order',
    Once(sheet) {
      const file = sheet.source?.input.file ?? ''
      const [, part] = KIT_STYLE.exec(file) ?? []
      const prefix = part ? PREFIXES[rank(part, dirname(dirname(file)))] : ''
      if (!prefix) return
      sheet.walkRules((rule) => {
        rule.selectors = rule.selectors.map((one) => (one.startsWith('.') ? prefix + one : one))
      })
    },
  }
}

/** 0 for a basic part, 1 for one built of basic parts, 2 for all others. */
function rank(part: string, kit: string): number {
  const list = join(kit, part, 'style', 'index.mjs')
  if (BASICS.has(part) || !existsSync(list)) return 0
  const others = [...readFileSync(list, 'utf8').matchAll(/"\.\.\/\.\.\/([a-z-]+)\/index\.css"/g)]
  return others.some(([, other]) => !BASICS.has(other!)) ? 2 : 1
}
