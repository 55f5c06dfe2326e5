import { createOwnDeeds } from '../own/ownDeeds'
import type { ClassSignDetail } from './types'

/** As scanned: the result opens right after it. */
export const signIns = createOwnDeeds<ClassSignDetail>('sign-in')
