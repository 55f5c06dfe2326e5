/*
 * Supplies a part of the profile state together with getters and mutations for it. `createUnread`
 * builds new arrays at each call, so two states made from it share no list. The getters are typed
 * by the whole `ProfileState`, since some of them read fields that are not declared here.
 */
import type { Fields } from '@/commons/network/http'
import { sets } from '../sets'
import type { ProfileState } from './state'

/** Fields, getters and mutations that the platform names and no screen here reads. */
export const createUnread = () => ({
  profileCollectionCourse: [] as Fields[],
  profileCollectionSubject: [] as Fields[],
  profileCollectionGensee: [] as Fields[],
  profileCollectionKnowledge: [] as Fields[],
  profileCoursePage: 2,
  profileSubjectPage: 2,
  profileGenseePage: 2,
  profileKnowledgePage: 2,
  profileCollectionLoad: false,
  profileMyTaskLoad: false,
  profileTaskCount: 0,

  profileServiceTimeNow: '' as number | '',
  profileStartText: '',
  profileStartPageShowText: '',
  profileEndText: '',
  profileEndPageShowText: '',

  expertDetailsList: [] as Fields[],
  expertDetailsListMore: false,
  traineesDetail: undefined as Fields | undefined,
  enlistDetail: undefined as Fields | undefined,
  manageStatus: '',
})

/**
 * Derived from the factory, so the mutations below follow when a field is added or renamed there.
 */
type Unread = ReturnType<typeof createUnread>

/**
 * Makes a getter from a field name; the key type carries over, so each getter returns the exact
 * type of its field.
 */
const reads =
  <K extends keyof ProfileState>(field: K) =>
  (state: ProfileState): ProfileState[K] =>
    state[field]

export const unreadGetters = {
  profileMySelfMessage: reads('profileMySelfMessage'),
  profileCollectionCourse: reads('profileCollectionCourse'),
  profileCollectionSubject: reads('profileCollectionSubject'),
  profileCollectionGensee: reads('profileCollectionGensee'),
  profileCollectionKnowledge: reads('profileCollectionKnowledge'),
  profileCollectionSelect: reads('profileCollectionSelect'),
  curOffLineData: reads('curOffLineData'),
}

const set = sets<Unread>()

export const unreadMutations = {
  SET_COLLECTION_KNOWLEDGETRUE: set('profileCollectionKnowledge'),
  SET_TRAINEES_DETAIL: set('traineesDetail'),
  SET_MY_DETAILS_LIST: set('expertDetailsList'),
  SET_MY_DETAILS_LIST_MORE: set('expertDetailsListMore'),
  // Changes the list in place and discards the removed row. An index past the end removes nothing,
  // but -1 would remove the last row, because `splice` counts negative indexes from the end.
  DEL_LIST_ITEM: (state: Unread, index: number): void =>
    void state.expertDetailsList.splice(index, 1),
}
