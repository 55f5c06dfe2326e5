import type { Id } from '../records'

/* By these names is noted what the member has just changed in a class. */

export const SIGN_INS = 'sign-ins'
export const placeIn = (classId: Id): string => `place in class ${classId}`
