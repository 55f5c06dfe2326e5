/*
 * Offers four folders of `pdfjs-dist` under `pdf/`. The dev server reads a file from the package
 * at each request and sends it as it is; the build emits every file as an asset and first bundles
 * the scripts among them for older engines.
 */
import { readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { type Plugin, build } from 'vite'

const source = fileURLToPath(new URL('../node_modules/pdfjs-dist', import.meta.url))
const FOLDERS = ['cmaps', 'standard_fonts', 'wasm', 'iccs']

/** For engines that can't run the WebAssembly beside it: old ones. */
async function inOldScript(entry: string): Promise<string> {
  // Nothing is written to disk: the one format gives one output, whose code the caller emits.
  const [bundle] = (await build({
    configFile: false,
    logLevel: 'warn',
    build: {
      write: false,
      target: 'chrome80',
      lib: { entry, formats: ['es'] },
      rolldownOptions: { output: { minify: true } },
    },
  })) as { output: { code: string }[] }[]
  return bundle!.output[0]!.code
}

/** Serves what the PDF renderer fetches when a document needs it: Chinese encodings, fonts, decoders. */
export function pdfFiles(): Plugin {
  return {
    name: 'pdf-files',
    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        const [, folder = '', file = ''] = /\/pdf\/(\w+)\/([\w.-]+)$/.exec(request.url ?? '') ?? []
        // An address with a query doesn't match the pattern, so it goes on to the next handler
        // like any folder outside the list.
        if (!FOLDERS.includes(folder)) return next()
        if (file.endsWith('.wasm')) response.setHeader('content-type', 'application/wasm')
        response.end(readFileSync(join(source, folder, file)))
      })
    },
    async generateBundle() {
      for (const folder of FOLDERS) {
        for (const file of readdirSync(join(source, folder))) {
          const path = join(source, folder, file)
          // `fileName` keeps the path as given, where `name` would let the bundler add a hash.
          this.emitFile({
            type: 'asset',
            fileName: `pdf/${folder}/${file}`,
            source: file.endsWith('.js') ? await inOldScript(path) : readFileSync(path),
          })
        }
      }
    },
  }
}
