import type { Plugin } from 'vite'
import { fileOf, neededFiles } from './neededFiles.ts'

/** V8 reads it at the very top of a file; to others it is a comment. */
const ALL_AT_ONCE = '//# allFunctionsCalledOnLoad\n'

/** A start calls most functions of its files: compiled one by one, as they are called, they take longer. */
export function compiledAtOnce(): Plugin {
  return {
    name: 'compiled-at-once',
    apply: 'build',
    generateBundle: {
      // The bundler writes its own table at the top before.
      order: 'post',
      handler(_, bundle) {
        const start = ['main.ts', 'start/enter.ts'].map((module) => fileOf(bundle, module))
        for (const name of neededFiles(bundle, start).scripts) {
          const file = bundle[name]
          if (file?.type === 'chunk') file.code = ALL_AT_ONCE + file.code
        }
      },
    },
  }
}
