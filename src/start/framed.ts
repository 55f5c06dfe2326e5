import { framingSites } from '../platform/framing'

/** Whether a site shows the client that the deployment doesn't let; then the page says so. */
export function isRefused(): boolean {
  const friends = [window.location.origin, ...window.deployment.framingOrigins]
  if (framingSites().every((site) => friends.includes(site))) return false
  window.showTrouble([
    '此页面不能在其他网站中显示，请直接打开。',
    'This page can’t be shown within another site. Please open it by itself.',
  ])
  return true
}
