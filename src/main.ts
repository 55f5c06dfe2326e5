import getBlackBoxData from '../custom/async-load'
import './start/custom-extend'
import { framingSites } from './platform/framing'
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
  const friends = [window.location.origin, ...window.deployment.framingOrigins]
  if (!framingSites().every((site) => friends.includes(site))) {
    window.showTrouble([
      '此页面不能在其他网站中显示，请直接打开。',
      'This page can’t be shown within another site. Please open it by itself.',
    ])
    return
  }
  ensureStorage()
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
