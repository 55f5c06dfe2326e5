import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import type { Plugin } from 'vite'

const list = join(
  dirname(createRequire(import.meta.url).resolve('@lucide/vue/package.json')),
  'dist/esm/lucide-vue.mjs',
)

/**
 * Imports each icon from its own file. Through the kit's list of all icons, every icon of any screen would
 * look to the build like a part of the start.
 */
export function ownIcons(): Plugin {
  const files = new Map<string, string>()
  const fileOf = (icon: string) => {
    if (!files.size) {
      for (const [, names, file] of readFileSync(list, 'utf8').matchAll(
        /{([^}]+)} from '(.+?)'/g,
      )) {
        for (const [, name] of names!.matchAll(/default as (\w+)/g))
          files.set(name!, join(dirname(list), file!))
      }
    }
    const file = files.get(icon)
    if (!file) throw new Error(`The kit has no icon ${icon}`)
    return file
  }
  return {
    name: 'own-icons',
    apply: 'build',
    enforce: 'post',
    transform(code, id) {
      if (id.includes('node_modules') || !code.includes('@lucide/vue')) return
      const direct = code.replace(
        /import\s*{([^}]+)}\s*from\s*['"]@lucide\/vue['"];?/g,
        (_, names: string) =>
          names
            .split(',')
            .map((one) => one.trim().split(/\s+as\s+/))
            .filter(([icon]) => icon)
            .map(([icon, own]) => `import ${own ?? icon} from ${JSON.stringify(fileOf(icon!))};`)
            .join(''),
      )
      return { code: direct, map: null }
    },
  }
}
