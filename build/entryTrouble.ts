import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const mainPage = fileURLToPath(new URL('../index.html', import.meta.url))

/**
 * The messengers' entry pages tell a member of a script that is missing as the main page does. They have its very
 * words, so that one hash in the content policy does for all.
 */
export function entryTrouble(): Plugin {
  return {
    name: 'entry-trouble',
    transformIndexHtml(_, { path }) {
      if (!path.endsWith('-auth.html')) return []
      const scripts = [...readFileSync(mainPage, 'utf8').matchAll(/<script>([\s\S]*?)<\/script>/g)]
      return [{ tag: 'script', children: scripts.at(-1)![1]!, injectTo: 'body' }]
    },
  }
}
