import { rootVm } from '@/commons/session/setVm'
import type { RankStudyItem } from '@/store/home/types'

/** Opens the whole list behind a module; `dataRange` is that of a ranking. */
export async function openMore(
  type: string,
  id: string,
  title = '',
  dataRange?: number,
): Promise<void> {
  const { $router, $store } = rootVm
  await $store.dispatch('setHomeMoreTitle', title)
  await $router.push({ name: 'home-more-type', params: { type, id }, query: { dataRange } })
}

/** What a module of ranked courses and subjects asks its list for. */
export interface StudyModule {
  title?: string | undefined
  type?: string | number | undefined
  companyType?: number | undefined
  dataRange?: number | undefined
}

/** `orderBy` 0: the newest; 1: the hottest. */
export async function openStudies(orderBy: 0 | 1, module: StudyModule): Promise<void> {
  const { title, type, companyType, dataRange } = module
  const query = { title, orderBy, type, companyType, dataRange }
  await rootVm.$router.push({ name: 'newAndHotList', query })
}

/** The lists of all newest and hottest modules, by their place; a business home passes the list itself. */
export type StudyLists = RankStudyItem[] | Record<string, RankStudyItem[]>

export function listAt<T>(lists: T[] | T[][] | Record<string, T[]>, index?: number): T[] {
  return (index === undefined ? (lists as T[]) : (lists as Record<string, T[]>)[index]) ?? []
}
