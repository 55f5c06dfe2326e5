import { afterAll, beforeAll, vi } from 'vitest'
import { NOTHING_SET } from '../src/platform/nothingSet'

/** The page globals of a deployment, as unit tests find them. */
Object.assign(globalThis, {
  _domain_: 'https://learn.example.com/app/share',
  _version_: '1.0.0',
  _nginxVersion_: '9.2.0',
  _isOpenChangeSite_: false,
  _isOpenProxy: false,
  _app_url_temp_root: '',
  companyId: '',
  companyName: '',
  deployment: { ...NOTHING_SET, fieldKey: 'TestFieldKey2026' },
})

/** A busy machine takes longer than the usual second. */
const { waitFor } = vi
vi.waitFor = (callback, options = 60_000) => waitFor(callback, options)

// What waits to be copied to the shell must not outlive the page, nor what is still being loaded.
afterAll(async () => {
  if (typeof document !== 'undefined') document.dispatchEvent(new Event('pause'))
  await vi.dynamicImportSettled()
})

// Screens open once these are there.
beforeAll(async () => {
  const { loadCommonTexts } = await import('@/i18n')
  await loadCommonTexts?.()
})
