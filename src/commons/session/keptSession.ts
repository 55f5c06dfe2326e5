import { keep, kept } from '@/platform/storage'
import type { SessionRecord } from './setVm'

const KEY = 'localStorage_cache_user_data'

/** What the last run knew of the member. Of one who has signed out only the id is left. */
export const keptSession = (): SessionRecord | undefined => kept<SessionRecord>(KEY)

export const keepSession = (session: SessionRecord): boolean => keep(KEY, JSON.stringify(session))

export const forgetSession = (): void => localStorage.removeItem(KEY)
