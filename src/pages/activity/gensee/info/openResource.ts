import { openObject } from '@/commons/links/objectKinds'
import { rootVm } from '@/commons/session/setVm'
import type { LiveResourceItem } from '@/store/activity/genseeTypes'
import type { Id } from '@/store/records'

type Business = LiveResourceItem['genseeBusiness']

function entry({ businessType, businessId }: Business, genseeId: Id): Promise<unknown> {
  const id = String(businessId)
  if (businessType === 0) return openObject('exam', id)
  if (businessType === 1) return openObject('questionnaire', id)
  if (businessType === 3) return openObject('course', id)
  // An evaluation judges this very session.
  return rootVm.$store.dispatch('before_research', { id, businessId: String(genseeId) })
}

/** Opens what belongs to a session. The entries tell the member themselves what went wrong. */
export const openResource = (business: Business, genseeId: Id): Promise<unknown> =>
  entry(business, genseeId).catch(() => {})
