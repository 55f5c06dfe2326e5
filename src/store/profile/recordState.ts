import type { Page } from '../records'
import { sets } from '../sets'
import type { ApprovalRow, Approver } from './approvalActions'
import type { Collected, OwnExam, OwnLive, OwnResearch, StudiedCourse } from './recordTypes'
import type { MemberTask } from './state'
import { createUnread, unreadMutations } from './unreadState'

const period = () => ({ chinaTest: '', englishTest: '', timeString: '' })

/** The lists of what the member did, with their filters: they stay for as long as the app runs. */
export const createRecords = () => ({
  ...createUnread(),
  profileTasksSelectTab: 0,
  profileTasksDatas0: [] as MemberTask[],
  profileTasksDatas1: [] as MemberTask[],
  profileTasksDatas2: [] as MemberTask[],
  profileTasksDatas3: [] as MemberTask[],
  profileTasksDatas4: [] as MemberTask[],
  footBarBool0: false,
  footBarBool1: false,
  footBarBool2: false,
  footBarBool3: false,
  footBarBool4: false,

  examStatus: '',
  examType: '',
  /** 0: the latest first. */
  examOrderBy: 0,
  examDataList: [] as OwnExam[],
  examDataListMore: false,
  researchType: '',
  researchOrderBy: true,
  researchList: [] as OwnResearch[],
  researchListMore: false,

  genseeType: '' as number | '',
  genseeOrderBy: true,
  profileMyGenseeListDatas: [] as OwnLive[],
  profileMyGenseeListIsLoadMore: false,

  profileCollectionCourseDatas: [] as Collected[],
  profileCollectionSubjectDatas: [] as Collected[],
  profileCollectionGenseeDatas: [] as Collected[],
  profileCollectionKnowledgeDatas: [] as Collected[],
  noMoreCourseDatas: false,
  noMoreSubjectDatas: false,
  noMoreGenseeDatas: false,
  noMoreKnowledgeDatas: false,
  profileCollectionSelect: '课程',

  profileServiceTime: '' as number | '',
  profileLearnTimeSelectTime: '',
  /** Place of the period among this year, last year and one of the member's own. */
  profileLearnSelected: 0,
  profileStartObject: period(),
  profileEndObject: period(),
  profileLearnCourseDatas: [] as StudiedCourse[],
  profileLearnCourseDatasLength: 0,
  profileLearnLoadMoreNot: false,

  approvalsList: [] as ApprovalRow[],
  /** There are no further pages. */
  approvalsListMore: false,
  /** Place of the opened one. */
  approvalsListIndex: -1,
  approvalMemberList: [] as Approver[],
  approvalMemberMore: false,

  /** The downloaded file that is studied. */
  curOffLineData: undefined as OfflineItem | undefined,
})

/** A file on the phone, as the player without a network needs it. */
export interface OfflineItem {
  /** Of the queue of downloads. */
  key: string
}

type Records = ReturnType<typeof createRecords>
type Kind = 'Course' | 'Subject' | 'Gensee' | 'Knowledge'

const set = sets<Records>()

/** Exams and questionnaires share these names for codes of their own. */
const setText =
  (field: 'examStatus' | 'examType') =>
  (state: Records, value: unknown): void => {
    if (typeof value === 'string') state[field] = value
  }

const addPage =
  (kind: Kind) =>
  (state: Records, { page, datas }: { page: number; datas: Page<Collected> }): void => {
    const field = `profileCollection${kind}Datas` as const
    const items = datas.items ?? []
    state[field] = page === 1 ? items : [...state[field], ...items]
  }

export const recordMutations = {
  ...unreadMutations,
  /** For what no other mutation names. */
  PROFILE_SET_RECORDS: (state: Records, fields: Partial<Records>): void =>
    void Object.assign(state, fields),
  SET_RESEARCH_STATUS: setText('examStatus'),
  SET_EXAM_TYPE: setText('examType'),
  SET_EXAM_ORDERBY: set('examOrderBy'),
  SET_EXAM_DATALIST: set('examDataList'),
  SET_EXAM_DATALIST_MORE: set('examDataListMore'),
  SET_RESEARCH_TYPE: set('researchType'),
  SET_RESEARCH_ORDERBY: set('researchOrderBy'),
  SET_MY_RESEARCH_LIST: set('researchList'),
  SET_MY_RESEARCH_MORE: set('researchListMore'),
  SET_GENSEE_TYPE: set('genseeType'),
  SET_GENSEE_ORDERBY: set('genseeOrderBy'),
  SET_COLLECTION_SELECT: set('profileCollectionSelect'),
  SET_COLLECTION_COURSE_DETAILS: addPage('Course'),
  SET_COLLECTION_SUBJECT_DETAILS: addPage('Subject'),
  SET_COLLECTION_GENSEE_DETAILS: addPage('Gensee'),
  SET_COLLECTION_KNOWLEDGE_DETAILS: addPage('Knowledge'),
  SET_MY_APPROVAL_LIST: set('approvalsList'),
  SET_MY_APPROVAL_LIST_MORE: set('approvalsListMore'),
  SET_MY_APPROVAL_LIST_INDEX: set('approvalsListIndex'),
  SET_MY_APPROVAL_MEMBER_LIST: set('approvalMemberList'),
  SET_MY_APPROVAL_MEMBER_LIST_MORE: set('approvalMemberMore'),
  CUR_OFF_LINE_DATA: set('curOffLineData'),
}
