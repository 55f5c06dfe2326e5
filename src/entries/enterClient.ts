import { type Session, encoded, saveSession } from './common'

/**
 * Opens what the messenger named: with the new session, or with the one that is here where no answer came. Whoever
 * was refused signs in: the phone may have changed hands.
 */
export function enterClient(
  session: Session | null | undefined,
  web_url: string,
  path: string,
): void {
  if (session) saveSession(session)
  else if (session === null || !isSignedIn()) return openSignIn(web_url, path)
  openPath(web_url, path)
}

const isSignedIn = () => /=./.test(localStorage.getItem('save_cookie') ?? '')

/* Neither way leaves this page behind to come back to. */

const openPath = (web_url: string, path: string): void =>
  window.location.replace(`${web_url}/qrScan?autoPath=${encoded(path)}`)

/** The sign-in screen takes the path as it stands; only a session token must not travel in it. */
function openSignIn(web_url: string, path: string): void {
  const loginPath = path.replace(/[^ -~]+/g, encoded).replace(/token=/gi, 'token%3D')
  window.location.replace(`${web_url}/login?loginPath=${loginPath}`)
}
