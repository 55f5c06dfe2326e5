import { signedInMember } from '@/commons/session/signedInMember'
import { store } from '@/store/store'

const LIMIT = 10

/** Asks for the hot tags; those known from last time stay until new ones come. */
export function askHotTopics(scope: string): void {
  hotTopicsOf(scope).catch(() => {})
}

function hotTopicsOf(scope: string): Promise<unknown> {
  if (scope === 'course') return store.dispatch('getHotTopicCourseDatas')
  if (scope === 'subject') return store.dispatch('getHotTopicSubjectDatas')
  if (scope === 'knowledge') return store.dispatch('getHotTopicKnowledgeDatas')
  const organizationId = signedInMember()?.rootOrganization?.id || window.companyId
  return store.dispatch('getHotTopicDatas', { limit: LIMIT, organizationId })
}
