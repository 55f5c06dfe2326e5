import getBlackBoxData from '../custom/async-load'
import './start/custom-extend'
import { ensureStorage } from './platform/storage'

/** A packaged page may be older than a setting. */
const NOTHING_SET: Deployment = {
  fieldKey: '',
  customOrigins: [],
  trustedOrigins: [],
  ticketKey: '',
  genseeHost: '',
  genseeTestHost: '',
  testSiteMarker: '',
  shareHost: '',
  shareTestHost: '',
  ownShareDomain: '',
  chatScript: '',
  chatKey: '',
  webcastScript: '',
  assistantHost: '',
  socketScheme: 'wss',
  scripts: [],
  analyticsService: '',
  analyticsCollector: '',
}

/** Start-up: the organisation's own modules run before any module of the application is evaluated. */
async function start(): Promise<void> {
  if (!/^https?:\/\/[^/]+\//.test(window._domain_ ?? '')) {
    showTrouble(
      '尚未配置站点地址，请联系管理员。',
      'The site address is not configured (_domain_).',
    )
    return
  }
  window.deployment = { ...NOTHING_SET, ...window.deployment }
  ensureStorage()
  if (!('toSorted' in Array.prototype)) await import('./start/olderWebViews')
  await new Promise<void>(getBlackBoxData)
  if (window.klvCustomModules) await window.customRequire('app').catch(() => {})
  const { setup } = await import('./start/enter')
  await setup()
}

/** In place of a white page: texts of two languages, since none has been chosen yet. */
function showTrouble(...lines: string[]): void {
  const screen = document.querySelector('.init-loading')!
  screen.replaceChildren(
    ...lines.map((line) => Object.assign(document.createElement('p'), { textContent: line })),
  )
  screen.setAttribute('role', 'alert')
}

start().catch((error: Error) => {
  console.error(error)
  showTrouble('页面加载失败，请检查网络后重试。', 'The page could not be loaded. Please try again.')
  const again = Object.assign(document.createElement('button'), { textContent: '重试 / Retry' })
  again.addEventListener('click', () => window.location.reload())
  document.querySelector('.init-loading')!.append(again)
})
