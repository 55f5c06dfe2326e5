/*
 * Brings the two numberings of activities, that of listed items and that of recommendations, down
 * to one set of kinds, and opens an activity by its kind. `openActivity` picks the opener from a
 * table, and its promise resolves even where the opener's rejects.
 */
import { openObject } from '@/commons/links/objectKinds'
import type { Recommendation } from '@/store/activity/activityMain'
import type { ActivityItem } from '@/store/activity/home'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

export type ActivityKind = 'live' | 'class' | 'exam' | 'questionnaire' | 'external'

/** By the `dataType` of an activity. */
const ITEM_KINDS: ActivityKind[] = ['live', 'class', 'exam', 'questionnaire', 'external']
/**
 * `dataType` is the index, counted from 0: 2 gives an exam. The `!` checks nothing at run time, so
 * a value past 4 gives undefined.
 */
export const kindOfItem = ({ dataType }: ActivityItem): ActivityKind => ITEM_KINDS[dataType]!

/**
 * Another numbering than `dataType`: 2 is live here, but an exam there. Both 5 and 6 are external.
 */
const RECOMMENDED = {
  1: 'class',
  2: 'live',
  3: 'exam',
  4: 'questionnaire',
  5: 'external',
  6: 'external',
} as const
export const kindOfRecommendation = ({ type }: Recommendation): ActivityKind => RECOMMENDED[type]

/** The default pictures of the kinds. */
export const COVERS: Record<ActivityKind, string> = {
  live: 'gensee',
  class: 'class',
  exam: 'exam',
  questionnaire: 'research',
  external: 'cover_external',
}

type Opener = (id: Id, known: Partial<ActivityItem>) => Promise<unknown>

/**
 * Only `external` reads `known`; the others get by with the id.
 */
const openers: Record<ActivityKind, Opener> = {
  live: (id) => openObject('live', String(id)),
  exam: (id) => openObject('exam', String(id), { toBasic: true }),
  questionnaire: (id) => openObject('questionnaire', String(id)),
  class: (id) => store.dispatch('before_goto_class', { key: { id: String(id) } }),
  external: (id, { url, type }) =>
    store.dispatch('gotoEexternalActivity', { id, url, type, isOutSubject: true }),
}

/** The entries tell the member themselves what went wrong. */
export const openActivity = (kind: ActivityKind, id: Id, known: Partial<ActivityItem> = {}) =>
  openers[kind](id, known).catch(() => {})

/**
 * Passes no `known`, so an external activity is dispatched with its id but without `url` and
 * `type`.
 */
export const openRecommendation = (item: Recommendation) =>
  openActivity(kindOfRecommendation(item), item.targetId)
