import getBlackBoxData from '../custom/async-load'
import './start/custom-extend'
import { NOTHING_SET } from './platform/nothingSet'
import { ensureStorage } from './platform/storage'

/** Start-up: the organisation's own modules run before any module of the application is evaluated. */
async function start(): Promise<void> {
  if (!/^https?:\/\/[^/]+\//.test(window._domain_ ?? '')) {
    window.showTrouble([
      '尚未配置站点地址，请联系管理员。',
      'The site address is not configured (_domain_).',
    ])
    return
  }
  window.deployment = { ...NOTHING_SET, ...window.deployment }
  // A page around this one could have the member tap what they don't see.
  if (window.top !== window && (await import('./start/framed')).isRefused()) return
  await ensureStorage()
  if (!('toSorted' in Array.prototype)) await import('./start/olderWebViews')
  await new Promise<void>(getBlackBoxData)
  if (window.klvCustomModules) await window.customRequire('app').catch(() => {})
  const { setup } = await import('./start/enter')
  await setup()
}

start().catch((error: Error) => {
  console.error(error)
  window.startFailed(error)
})
