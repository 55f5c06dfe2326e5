import type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist'
import { usualSigns } from './searchText'

export type { PDFDocumentProxy }
type Written = Awaited<ReturnType<PDFPageProxy['getTextContent']>>

const folder = (name: string) => new URL(`pdf/${name}/`, document.baseURI).href

export interface OpenPdf {
  document: Promise<PDFDocumentProxy>
  close: () => void
}

/** Loads a document piece by piece, as its pages are read. */
export async function openPdf(
  url: string,
  /** Asked again after a wrong one. */
  askPassword: (answer: (password: string) => void, isAgain: boolean) => void,
): Promise<OpenPdf> {
  const [{ PDFWorker, PasswordResponses, getDocument }, { default: Worker }] = await Promise.all([
    import('pdfjs-dist/legacy/build/pdf.mjs'),
    import('./pdfWorker?worker'),
  ])
  const port = new Worker()
  const loading = getDocument({
    url,
    worker: PDFWorker.create({ port }),
    disableAutoFetch: true,
    disableStream: true,
    rangeChunkSize: 262_144,
    cMapUrl: folder('cmaps'),
    standardFontDataUrl: folder('standard_fonts'),
    wasmUrl: folder('wasm'),
    iccUrl: folder('iccs'),
  })
  loading.onPassword = (answer: (password: string) => void, reason: number) =>
    askPassword(answer, reason === PasswordResponses.INCORRECT_PASSWORD)
  // The library waits for ever for a worker that didn't arrive, or can't run here.
  const failure = new Promise<never>((_, reject) => {
    port.addEventListener('error', ({ message }) => {
      const error = new Error(message || 'The worker did not arrive')
      reject(error)
      // A new version may have taken it away, as it does with scripts, which say so by this event.
      if (message) return
      const event = new Event('vite:preloadError')
      window.dispatchEvent(Object.assign(event, { payload: error }))
    })
  })
  const close = () => void loading.destroy().finally(() => port.terminate())
  return { document: Promise.race([loading.promise, failure]), close }
}

/** Older phones draw nothing at all on a larger canvas. */
const MOST_PIXELS = 5_000_000

/** Draws a page as wide as `width` CSS pixels. The canvas keeps its old picture until the new one is whole. */
export async function drawPage(
  page: PDFPageProxy,
  canvas: HTMLCanvasElement,
  width: number,
  isWanted: () => boolean,
): Promise<void> {
  const natural = page.getViewport({ scale: 1 })
  const wanted = (width * window.devicePixelRatio) / natural.width
  const most = Math.sqrt(MOST_PIXELS / (natural.width * natural.height))
  const viewport = page.getViewport({ scale: Math.min(wanted, most) })
  const drawing = document.createElement('canvas')
  drawing.width = Math.floor(viewport.width)
  drawing.height = Math.floor(viewport.height)
  try {
    await page.render({ canvas: drawing, viewport }).promise
    if (!isWanted()) return
    canvas.width = drawing.width
    canvas.height = drawing.height
    canvas.getContext('2d')?.drawImage(drawing, 0, 0)
  } finally {
    release(drawing)
    page.cleanup()
  }
  void describe(page, canvas, isWanted)
}

/** Its words, line by line. */
export async function writtenOn(page: PDFPageProxy): Promise<string> {
  // `getTextContent` goes through the same stream by a loop that Safari and older Chromium don't know.
  const reader = (page.streamTextContent() as ReadableStream<Written>).getReader()
  let words = ''
  for (let read = await reader.read(); !read.done; read = await reader.read())
    for (const item of read.value.items)
      if ('str' in item) words += item.str + (item.hasEOL ? '\n' : '')
  return usualSigns(words)
}

/** Screen readers read what stands within a canvas. */
async function describe(
  page: PDFPageProxy,
  canvas: HTMLCanvasElement,
  isWanted: () => boolean,
): Promise<void> {
  // It can be seen all the same.
  const written = await writtenOn(page).catch(() => '')
  if (isWanted()) canvas.textContent = written
}

/** iOS counts a canvas until its memory is given back by hand. */
export function release(canvas: HTMLCanvasElement): void {
  canvas.width = 0
  canvas.height = 0
}
