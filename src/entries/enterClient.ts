import { isLasting } from '../platform/storage'
import { type Session, encoded, isSignedIn, outlivesRefusal, saveSession } from './common'

/**
 * Takes the new session over. Where none came, the client may go on with the one that is here. Whoever was refused may
 * hold a phone that has changed hands: for them it has to be one that a refusal doesn't end.
 */
function mayEnter(session: Session | null | undefined, code: string): boolean {
  // No session would reach the client, and none may travel in an address.
  if (!isLasting()) return false
  if (session) saveSession(session, code)
  return session !== null || outlivesRefusal(code)
}

/** Opens what the messenger named. */
export function enterClient(
  session: Session | null | undefined,
  code: string,
  web_url: string,
  path: string,
): void {
  if (mayEnter(session, code) && (session || isSignedIn())) openPath(web_url, path)
  else openSignIn(web_url, path)
}

/** Opens home, which visitors have, too. */
export function enterHome(
  session: Session | null | undefined,
  code: string,
  web_url: string,
): void {
  const isVisitor = isLasting() && !isSignedIn()
  if (mayEnter(session, code) || isVisitor) window.location.replace(`${web_url}/home`)
  else openSignIn(web_url, '/home')
}

/* None of the ways leaves this page behind to come back to. */

const openPath = (web_url: string, path: string): void =>
  window.location.replace(`${web_url}/qrScan?autoPath=${encoded(path)}`)

/** The sign-in screen takes the path as it stands; only a session token must not travel in it. */
function openSignIn(web_url: string, path: string): void {
  const loginPath = path.replace(/[^ -~]+/g, encoded).replace(/token=/gi, 'token%3D')
  window.location.replace(`${web_url}/login?loginPath=${loginPath}`)
}
