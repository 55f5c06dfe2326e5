import type { Id } from '@/store/records'

/* What the scanner of a trainee reads. */

/** Opens the class. */
export const classCode = (id: Id): string =>
  JSON.stringify({
    type: 'url',
    url: `/classdetails/${id}`,
    businessId: String(id),
    businessType: 6,
  })

/** Good for about a minute: it carries the time at which it was drawn. */
export const signCode = (classId: Id, signId: Id): string =>
  `businessType=8&signId=${signId}&businessId=${classId}&timeStamp=${Date.now()}`

export const reportCode = (classId: Id): string => `businessType=9&businessId=${classId}`
