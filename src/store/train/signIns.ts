import { createOwnDeeds } from '../own/ownDeeds'
import type { ClassSignDetail, ClassStudent } from './types'

/** As scanned: the result opens right after it. */
export const signIns = createOwnDeeds<ClassSignDetail>('sign-in')

/** By sign-in, for the rows that offer to scan its code: a second scan is refused. */
export const ownSigns = createOwnDeeds<Pick<ClassSignDetail, 'id' | 'status' | 'signTime'>>('sign')

/** By class. When it was is left to the server: the phone's clock may be wrong. */
export const ownReports = createOwnDeeds<Pick<ClassStudent, 'isReport'>>('report-in')
