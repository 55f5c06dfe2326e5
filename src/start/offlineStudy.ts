/*
 * Loads ahead what studying downloads takes, so that it is there once the network is gone.
 * `followDownloads` watches whether the store lists a download; when that turns true,
 * `fetchOfflineStudy` works through its loads one by one.
 */
import { watch } from 'vue'
import { offlineReady } from '../commons/network/offlineReady'
import { loadMediaOperations } from '../commons/plugin/plugins'
import { store } from '../store/store'

const CHARACTERS = ['UniGB-UCS2-H', 'UniGB-UTF16-H', 'GBK-EUC-H', 'GB-EUC-H', 'Adobe-GB1-UCS2']

/** What the files on this phone are found and played with, for when there is no network. */
async function fetchOfflineStudy(): Promise<void> {
  const loads = [
    () => offlineReady(),
    () => import('../pages/profile/download/DownloadScreen.vue'),
    () => import('../pages/profile/offline/OfflineScreen.vue'),
    () => import('../commons/download/downloadManager'),
    () => import('../store/study/sendStudy'),
    () => loadMediaOperations(),
    () => import('../components/pdf/CPdfPage.vue'),
    () => import('../components/pdf/CPdfScroll.vue'),
    () => import('pdfjs-dist/legacy/build/pdf.mjs'),
    () => import('../components/pdf/pdfWorker?worker'),
    async () => {
      // Importing the worker brings only its constructor, so its script is fetched by address, and
      // its body read to the end.
      const { default: script } = await import('../components/pdf/pdfWorker?worker&url')
      await (await fetch(script)).blob()
    },
    ...CHARACTERS.map((name) => () => fetch(new URL(`pdf/cmaps/${name}.bcmap`, document.baseURI))),
  ]
  // A load that fails is passed over, so that those after it still get their turn.
  for (const load of loads) await load().catch(() => {})
}

/** Once there is anything to study without a network. */
export function followDownloads(): void {
  const hasFiles = () => Object.keys(store.state.download.downloadListInfo).length > 0
  // Runs at once for downloads of an earlier start, and later only when the answer flips: a second
  // download starts nothing.
  watch(hasFiles, (has) => has && void fetchOfflineStudy(), { immediate: true })
}
