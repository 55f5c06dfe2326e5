/*
 * Chooses between two store actions: courses, subjects and knowledge have popular topics of their
 * own, other scopes share the hot topics of an organization.
 */
import { signedInMember } from '@/commons/session/signedInMember'
import type { HotTopic } from '@/store/home/searchTypes'
import { store } from '@/store/store'

const LIMIT = 10

/** What is offered to search for, by what is searched. */
export function hotTopicsOf(scope: string): Promise<HotTopic[]> {
  if (scope === 'course' || scope === 'subject' || scope === 'knowledge')
    return store.dispatch('getPopularTopics', scope)
  // Without a signed-in member or a root organization, the company id of the page stands in.
  const organizationId = signedInMember()?.rootOrganization?.id || window.companyId
  return store.dispatch('getHotTopicDatas', { limit: LIMIT, organizationId })
}
