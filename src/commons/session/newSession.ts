import { keep } from '@/platform/storage'

const KEY = 'session_began'
/** In ms. */
const NEW = 6000

/** For each stored token. The page that goes on with it may be another one. */
export const noteNewSession = (): unknown => keep(KEY, String(Date.now()))

/** A server that reads sessions from a copy may not know the stored one yet. */
export const isNewSession = (): boolean =>
  Math.abs(Date.now() - Number(localStorage.getItem(KEY))) < NEW
