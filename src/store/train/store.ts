/*
 * Holds the member's lists of classes and quotas, and who teaches the class that was opened last.
 * The lists are set by mutations alone, while the two actions fetch ids through `readIds`, which
 * empties the target before it asks and fills it by the same mutation.
 */
import api from '@/api/class'
import { askList } from '../askList'
import { latest } from '../latest'
import { type Id, listOf } from '../records'
import { sets } from '../sets'
import type { Context } from '../types'
import type { ClassRecord } from './types'

const state = {
  classList: [] as ClassRecord[],
  classListMorm: false,
  classQuotaList: [] as unknown[],
  classQuotaListMorm: false,
  /** Ids of the lecturers and head teachers of the class that was opened last. */
  teacherList: [] as Id[],
  banzhurenList: [] as Id[],
}
type TrainState = typeof state

const set = sets<TrainState>()

async function readIds(url: string, id: Id, fill: (ids: Id[]) => void): Promise<void> {
  // Keyed by the address without the class id: when class 6 is opened after class 5, a late answer
  // for 5 is dropped.
  const isLatest = latest(url)
  // Nobody of another class is taken for a teacher of this one.
  fill([])
  const ids = await askList<Id>(url + encodeURIComponent(id))
  // If the request fails, this isn't reached, and the list stays empty.
  if (isLatest()) fill(listOf(ids))
}

export const train = {
  state,
  mutations: {
    SET_MY_CLASS_LIST: set('classList'),
    SET_MY_CLASS_LIST_MORE: set('classListMorm'),
    SET_MY_CLASS_QUOTA_LIST: set('classQuotaList'),
    SET_MY_CLASS_QUOTA_LIST_MORE: set('classQuotaListMorm'),
    SET_CLASSTEACHER_LIST: set('teacherList'),
    SET_CLASSBANZHUREN_LIST: set('banzhurenList'),
  },
  actions: {
    getTeacherList({ commit }: Context<TrainState>, id: Id): Promise<void> {
      return readIds(api.teachList, id, (ids) => commit('SET_CLASSTEACHER_LIST', ids))
    },
    getBanzhurenList({ commit }: Context<TrainState>, id: Id): Promise<void> {
      return readIds(api.isBanzhuren, id, (ids) => commit('SET_CLASSBANZHUREN_LIST', ids))
    },
  },
}
