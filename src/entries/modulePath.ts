import { encoded } from './common'

/** Both leave no entry page behind to come back to. */

export const openPath = (web_url: string, path: string): void =>
  window.location.replace(`${web_url}/qrScan?autoPath=${encoded(path)}`)

/** The sign-in screen takes the path as it stands; only a session token must not travel in it. */
export function openSignIn(web_url: string, path: string): void {
  const loginPath = path.replace(/[^ -~]+/g, encoded).replace(/token=/gi, 'token%3D')
  window.location.replace(`${web_url}/login?loginPath=${loginPath}`)
}
