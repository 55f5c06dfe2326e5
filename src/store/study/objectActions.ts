import { courseAPI } from '@/api/study'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { toast } from '@/commons/screen/feedback'
import { type Fields, http } from '@/commons/network/http'
import { loadTexts, texts } from '@/i18n'
import { latest } from '../latest'
import { logged } from '../logged'
import { type Id, sameId } from '../records'
import type { Context } from '../types'
import type { StudyState } from './store'
import type { Topic } from './types'

type StudyContext = Context<StudyState>

const forget = ({ commit }: StudyContext) => {
  commit('SET_STUDY_COLLECT_ID', '')
  commit('SET_COLLECT_BUSINESS_ID', '')
}

/** Under way. Whoever asks the same meanwhile waits for it: a second question would void the first. */
let reading: { of: Id; end: Promise<void> } | undefined

/** Reads whether the member has made an object a favourite. Until then that of a new one is unknown. */
export async function getCollect(context: StudyContext, businessId: Id): Promise<void> {
  if (!sameId(reading?.of, businessId)) reading = { of: businessId, end: read(context, businessId) }
  const { end } = reading!
  await end
  if (reading?.end === end) reading = undefined
}

async function read(context: StudyContext, businessId: Id): Promise<void> {
  const { state, commit } = context
  const isWanted = latest('collect')
  if (!sameId(state.collectBusinessId, businessId)) forget(context)
  const url = `${courseAPI().systemCollectUrl}?businessId=${encodeURIComponent(businessId)}`
  try {
    const found = await logged('collect', http.get<{ id?: Id } | null>(url))
    if (!isWanted()) return
    commit('SET_STUDY_COLLECT_ID', found?.id ?? '')
    commit('SET_COLLECT_BUSINESS_ID', businessId)
  } catch {
    // The next tap asks again.
  }
}

const changing = new Set<string>()

/** What is still being read was true before the change. */
function outdate(): void {
  latest('collect')
  reading = undefined
}

/** Changes a favourite; a second tap while the first one runs does nothing. */
async function change(
  context: StudyContext,
  businessId: Id,
  isToBeFull: boolean,
  send: () => Promise<Id | undefined>,
): Promise<void> {
  const { state, commit } = context
  const key = String(businessId)
  if (changing.has(key)) return
  changing.add(key)
  const isKnown = () => sameId(state.collectBusinessId, businessId)
  try {
    if (!isKnown()) {
      await getCollect(context, businessId)
      // An unknown heart shows as empty: the tap means "add".
      if (!isToBeFull || !isKnown()) return
    }
    const collectId = await send()
    if (collectId === undefined || !isKnown()) return
    outdate()
    commit('SET_STUDY_COLLECT_ID', collectId)
  } catch (failure) {
    console.warn('请求失败！原因如下:', (failure as Error).message)
    if (!isKnown()) return
    const { collectId } = state
    outdate()
    forget(context)
    // An answer that got lost may hide a change, and a refusal one from elsewhere.
    await getCollect(context, businessId)
    // Where nobody can tell, a heart that was full stays so.
    if (collectId && !state.collectBusinessId) {
      commit('SET_STUDY_COLLECT_ID', collectId)
      commit('SET_COLLECT_BUSINESS_ID', businessId)
    }
  } finally {
    changing.delete(key)
  }
}

async function tell(message: 'msg8' | 'msg9'): Promise<void> {
  await loadTexts()
  await toast(texts.studyStrings.toast[message])
}

/** Makes an object a favourite. */
export const collect = (
  context: StudyContext,
  record: { businessId: Id } & Fields,
): Promise<void> =>
  change(context, record.businessId, true, async () => {
    if (context.state.collectId) return undefined
    const { id } = await http.post<{ id: Id }>(courseAPI().systemCollectUrl, record)
    void tell('msg8')
    return id
  })

/** Ends it, by the id of the object: another one's favourite is never touched. */
export const cancelCollect = (context: StudyContext, businessId: Id): Promise<void> =>
  change(context, businessId, false, async () => {
    const { collectId } = context.state
    if (!collectId) return undefined
    await http.delete(addressOf(courseAPI().systemCollectUrl, collectId))
    void tell('msg9')
    return ''
  })

/** Counts a favourite of the knowledge base. */
export async function collectKnowledge(
  _: StudyContext,
  record: { id: Id } & Fields,
): Promise<void> {
  await http.put(addressOf(courseAPI().knowledgeCollectUrl, record.id), record)
}

/** The topics of a course or subject. */
export async function getStudyTopics({ commit }: StudyContext, id: Id): Promise<Topic[]> {
  const isWanted = latest('studyTopics')
  const { courseTopicUrl, systemTopicUrl } = courseAPI()
  const links = await askList<{ topicId?: Id }>(addressOf(courseTopicUrl, id))
  const ids = (Array.isArray(links) ? links : []).flatMap(({ topicId }) => topicId ?? [])
  const topics = ids.length ? await askList<Topic>(systemTopicUrl, { ids: ids.join(',') }) : []
  if (isWanted()) commit('SET_COURSE_TOPICS', topics)
  return topics
}

/** How an organisation shows its categories: `hierarchy` is the number of their levels. */
export const getMenuData = (_: StudyContext, organizationId: Id): Promise<{ hierarchy?: number }> =>
  http.get(courseAPI().organizationMenuSet, { organizationId })
