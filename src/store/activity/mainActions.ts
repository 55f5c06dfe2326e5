import { reactive } from 'vue'
import { askList } from '../askList'
import api from '@/api/activity'
import classAPI from '@/api/class'
import { indexApi } from '@/api/home'
import { subjectAPI } from '@/api/subject'
import { http } from '@/commons/network/http'
import { type Id, type Page, sameId } from '../records'
import type { Context } from '../types'
import type { Recommendation, RecommendationType } from './activityMain'
import type { LiveSession } from './genseeTypes'

interface Found {
  id: Id
  coverPath?: string | null
  url?: string
}

/** Without the encoding of query fields: the commas stay. */
const byIds = <T>(url: string, ids: Id[]): Promise<T[]> =>
  askList(`${url}?ids=${ids.map(encodeURIComponent).join(',')}`)

/** The same records in the same order, so that a screen that shows them already gets their covers. */
function withCovers(list: Recommendation[], type: RecommendationType, found: Found[]) {
  for (const item of list) {
    if (item.type !== type) continue
    for (const { id, coverPath, url } of found ?? []) {
      if (!sameId(id, item.targetId)) continue
      item.coverId = coverPath ?? null
      if (url) item.url = url
    }
  }
  return [...list]
}

interface Wanted {
  ids: Id[]
  datalist: Recommendation[]
}

export const getRecommendsCoverByClassIdAction = async (
  _: unknown,
  { ids, datalist }: Wanted,
): Promise<Recommendation[]> =>
  withCovers(datalist, 1, await byIds(classAPI.getRecommendsCoverByClassId, ids))

export const getGenseeSubByIds = async (
  _: unknown,
  { ids, datalist }: Wanted,
): Promise<Recommendation[]> => withCovers(datalist, 2, await byIds(subjectAPI().subGensee, ids))

/** Without a list to complete, what was found itself. */
export async function getExternalActivityIds(
  _: unknown,
  { ids, datalist }: Pick<Wanted, 'ids'> & Partial<Wanted>,
): Promise<Found[] | Recommendation[]> {
  const found = await byIds<Found>(api.home.getExternalActivityIds, ids)
  return datalist ? withCovers(datalist, 6, found) : found
}

export const getExternalSubectIds = (_: unknown, { ids }: Pick<Wanted, 'ids'>): Promise<Found[]> =>
  byIds(indexApi().homeLayoutDatas_special, ids)

/** What the organisation recommends. The covers arrive later, in the same records. */
export async function getActivityBannerAction(
  { dispatch }: Context,
  { platform }: { platform?: string | number },
): Promise<Recommendation[]> {
  const isDesktop = platform === '1'
  const all = await askList<Recommendation>(api.recommends, { clientType: 2 })
  const datalist = reactive(all.filter(({ type }) => type !== 6 || !isDesktop))
  const lookUps = [
    [1, 'getRecommendsCoverByClassIdAction'],
    [2, 'getGenseeSubByIds'],
    [6, 'getExternalActivityIds'],
  ] as const
  for (const [wanted, action] of lookUps) {
    const ids = datalist.flatMap(({ type, targetId }) => (type === wanted ? targetId : []))
    // A default picture stands in for a cover that doesn't come.
    if (ids.length) dispatch(action, { ids, datalist }).catch(() => {})
  }
  return datalist
}

export const getGenseeAction = (_: unknown, searchStatus: Id): Promise<Page<LiveSession>> =>
  http.get(api.gensee, { page: 1, pageSize: 3, searchStatus, clientType: 2 })

/** Answers 200 once the member takes part in an activity on another site. */
export function externalRegister(_: unknown, id: Id): Promise<unknown> {
  const segment = encodeURIComponent(id)
  // An uncounted visit is a visit all the same.
  http.post(`${api.home.externalVisits}/${segment}`).catch(() => {})
  return http.post(api.home.externalRegister + segment)
}

export const mainListItemsGetDataListAction = (_: unknown, url: string): Promise<unknown> =>
  http.get(url)
