import { createOwnChange } from '../ownChange'

/* What the member has just changed in a class. */

export type SignState = 'signed' | 'leave'
/** By the id of the sign-in. */
export const signIns = createOwnChange<SignState>('sign-in')
/** By the id of the class. */
export const places = createOwnChange<'enrolled' | 'reported'>('place')
