import { withoutToken } from '@/commons/addresses/addresses'
import { clientPage } from '@/commons/addresses/globalMethods'
import { nativeObject } from '@/platform/shell'
import type { Id } from '@/store/records'

/* What the scanner of a trainee reads. To the camera of a phone they are links into the client. */

function linkTo(route: string): string {
  // In the shell the page may lie on the phone itself.
  const site = nativeObject('NativeBridge')
    ? clientPage('')
    : withoutToken(window.location.href.split('#')[0]!)
  return `${site}?routerPath=${encodeURIComponent(route)}`
}

/** Opens the class, or for whoever isn't in it the enrolment, which then knows where they come from. */
export const classCode = (id: Id): string => linkTo(`/classdetails/${id}?from=code`)

/** Good for about a minute from `timeStamp`, the back end's time. */
export const signCode = (classId: Id, signId: Id, timeStamp: number): string =>
  `${linkTo(`/class/sign/${classId}`)}&businessType=8&signId=${signId}&businessId=${classId}&timeStamp=${timeStamp}`

export const reportCode = (classId: Id, timeStamp: number): string =>
  `${linkTo(`/class/sign/${classId}`)}&businessType=9&businessId=${classId}&timeStamp=${timeStamp}`
