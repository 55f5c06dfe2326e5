import type { Page } from '@playwright/test'
import type { AppStore } from '../src/store/types'

declare global {
  interface Window {
    /** The running client's store, for what a test can't reach by a screen. */
    readonly appStore: AppStore
  }
}

type Mounted = Element & { __vue_app__?: { config: { globalProperties: { $store: AppStore } } } }

/** Vue leaves the application on its root element, also in the built client. */
export const exposeStore = (page: Page): Promise<unknown> =>
  page.addInitScript(() =>
    Object.defineProperty(window, 'appStore', {
      get: () =>
        (document.querySelector('#app') as Mounted).__vue_app__?.config.globalProperties.$store,
    }),
  )
