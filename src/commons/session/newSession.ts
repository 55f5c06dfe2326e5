import { keep } from '@/platform/storage'
import { mayBeBehind } from '../network/copies'

const KEY = 'session_began'

/** For each stored token. The page that goes on with it may be another one. */
export const noteNewSession = (): unknown => keep(KEY, String(Date.now()))

/** A server that reads sessions from a copy may not know the stored one yet. */
export const isNewSession = (): boolean => mayBeBehind(Number(localStorage.getItem(KEY)))
