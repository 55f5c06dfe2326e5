import { readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const source = fileURLToPath(new URL('../node_modules/pdfjs-dist', import.meta.url))
const FOLDERS = ['cmaps', 'standard_fonts', 'wasm', 'iccs']

/** Serves what the PDF renderer fetches when a document needs it: Chinese encodings, fonts, decoders. */
export function pdfFiles(): Plugin {
  return {
    name: 'pdf-files',
    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        const [, folder = '', file = ''] = /\/pdf\/(\w+)\/([\w.-]+)$/.exec(request.url ?? '') ?? []
        if (!FOLDERS.includes(folder)) return next()
        if (file.endsWith('.wasm')) response.setHeader('content-type', 'application/wasm')
        response.end(readFileSync(join(source, folder, file)))
      })
    },
    generateBundle() {
      for (const folder of FOLDERS) {
        for (const file of readdirSync(join(source, folder))) {
          const fileName = `pdf/${folder}/${file}`
          this.emitFile({
            type: 'asset',
            fileName,
            source: readFileSync(join(source, folder, file)),
          })
        }
      }
    },
  }
}
