import externalActivities from '@/api/externalActivities'
import { firstHomeApi } from '@/api/firstHome'
import type { HomeContentItem } from './types'

/** Contents of one kind, whose detail records come by one request. */
export interface DetailGroup {
  kind: number
  ids: string[]
}

/** Class, live session, exam, questionnaire, course, subject, external activity. */
export const KINDS = [1, 2, 3, 4, 9, 10, 6]

/** Groups contents by kind. Those of any other kind are shown as they are. */
export const detailGroups = (items: HomeContentItem[]): DetailGroup[] =>
  KINDS.map((kind) => ({
    kind,
    ids: items.filter(({ dataType }) => dataType === kind).flatMap((item) => item.dataId),
  })).filter(({ ids }) => ids.length > 0)

/** Detail records name the same thing by different fields. */
export const NAMES = ['name', 'subject', 'className', 'title']

/** A content that is gone has no record any more, and nothing of its own that a card could show. */
export const isNamed = (item: HomeContentItem): boolean =>
  !KINDS.includes(item.dataType) || NAMES.some((field) => Boolean(item[field]))

export function detailAddress(kind: number): string {
  const api = firstHomeApi()
  const addresses: Record<number, string> = {
    1: api.homeLayoutDatas_class,
    2: api.homeLayoutDatas_directSeeding,
    3: api.homeLayoutDatas_examination,
    4: api.homeLayoutDatas_survey,
    6: externalActivities.getExternalActivityIds,
    9: api.homeLayoutDatas_course,
    10: api.homeLayoutDatas_special,
  }
  return addresses[kind]!
}
