import type { Plugin } from 'vite'
import { LINKED_SCREENS } from '../src/start/linkedScreens.ts'
import { fileOf, neededFiles } from './neededFiles.ts'

/** Letters of a script from which on it takes longer to arrive than to be asked for. */
const LARGE = 25_000

/** Texts of all screens but home. */
const TEXTS = ['i18n/common-zh.ts', 'i18n/study-zh.ts']

/** Writes into the page what each screen needs that a link may open first; `src/start/fetchLinked.ts` reads it. */
export function linkedFiles(): Plugin {
  return {
    name: 'linked-files',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, path }) {
        if (!path.endsWith('/index.html')) return []
        const filesOf = (modules: string[]) => {
          const own = modules.map((module) => fileOf(bundle, module))
          const { scripts, styles } = neededFiles(bundle, own)
          return [...scripts, ...styles].filter((name) => !html.includes(name))
        }
        const sizeOf = (name: string) => {
          const file = bundle[name]
          return file?.type === 'chunk' ? file.code.length : 0
        }
        const screens = Object.entries(LINKED_SCREENS).map(([address, { way, modules, asks }]) => ({
          address,
          own: filesOf([...TEXTS, ...way, ...modules]),
          asks,
        }))
        const files = [...new Set(screens.flatMap(({ own }) => own))]
        const content = JSON.stringify({
          files,
          large: files.flatMap((name, place) => (sizeOf(name) > LARGE ? place : [])),
          screens: screens.map(({ address, own, asks }) => [
            address,
            own.map((name) => files.indexOf(name)),
            asks,
          ]),
        })
        return [{ tag: 'meta', attrs: { name: 'linked-files', content }, injectTo: 'head-prepend' }]
      },
    },
  }
}
