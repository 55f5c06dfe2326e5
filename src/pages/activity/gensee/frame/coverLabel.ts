import { texts } from '@/i18n'
import type { LiveSessionDetail } from '@/store/activity/genseeTypes'
import { isAhead } from '../session/useFreshStatus'

/** What stands on the cover of a session that can't be entered. */
export function coverLabel(gensee: LiveSessionDetail): string | undefined {
  const { unreleased, revoked } = texts.liveStrings
  if (gensee.status === 0) return unreleased
  if (gensee.status === 3) return texts.activityStrings.gensee.liveEnd
  return gensee.status === 4 && isAhead(gensee) ? revoked : undefined
}
