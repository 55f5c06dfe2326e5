import '@/start/olderLanguage'
import 'pdfjs-dist/legacy/build/pdf.worker.min.mjs'

/** Browsers ask the server whether a kept file is still the newest. Without a network it serves as it is. */
const ask = self.fetch.bind(self)
self.fetch = (wanted, options) =>
  ask(wanted, options).catch(() => ask(wanted, { ...options, cache: 'force-cache' }))
