import { readFile } from 'node:fs/promises'
import type { Plugin } from 'vite'

const BLOCK = /(\bvar start\b.*\n)([\s\S]*?\n)(.*\bvar end\b)/

/** The page with the settings of another one. Its own version stays, and so does what the other doesn't know. */
export function withSettings(page: string, inService: string): string {
  const [, , found] = BLOCK.exec(inService) ?? []
  if (!found) throw new Error('No "var start" and "var end": that page has no settings')
  const taken = found.replace(/.*\b_version_ =.*\n/, '')
  const isNew = (line: string) => {
    const [, name] = /^\s*(?:var )?(\w+)(?: =|:)/.exec(line) ?? []
    return name !== undefined && !new RegExp(`\\b${name}\\b`).test(taken)
  }
  return page.replace(BLOCK, (_, start: string, own: string, end: string) => {
    const news = own.split(/(?<=\n)/).filter(isNew)
    const variables = news.filter((line) => /\bvar /.test(line))
    const fields = news.filter((line) => !variables.includes(line)).join('')
    const settings = taken.replace(/\bdeployment = \{.*\n/, (line) => line + fields)
    return start + variables.join('') + settings + end
  })
}

/** `SETTINGS` names the page in service, by its path or its address: the build takes its settings over. */
export function takenSettings(source = process.env.SETTINGS): Plugin {
  async function read(place: string): Promise<string> {
    if (!/^https?:/.test(place)) return readFile(place, 'utf8')
    const reply = await fetch(place)
    if (!reply.ok) throw new Error(`${place} answers ${reply.status}`)
    return reply.text()
  }
  return {
    name: 'taken-settings',
    apply: 'build',
    transformIndexHtml: {
      order: 'pre',
      handler: async (html, { path }) =>
        source && path.endsWith('/index.html') ? withSettings(html, await read(source)) : html,
    },
  }
}
