/*
 * Keeps the state behind the member's notices and five kinds of to-do lists, and the mutations
 * that fill them. The rows and the flags about them are set by separate commits, so a screen that
 * loads a page has to commit both. Apart from the overall count, the actions are only named here:
 * their code is imported lazily from three modules. Those actions return what they read and leave
 * it to the caller to commit it.
 */
import { unreadApi } from '@/api/firstHome'
import { http } from '@/commons/network/http'
import { lazily } from '../lazily'
import type { Context } from '../types'
import type {
  ApprovalToGive,
  NoticeRecord,
  PaperToMark,
  ReportToFill,
  SatisfiedResearch,
  WorkToAudit,
} from './messageTypes'

/**
 * The types of the whole module are taken from these initial values. The casts on the empty arrays
 * are needed, since a bare [] says nothing of the rows it will hold.
 */
const state = {
  messageSatisfiedResearchs: [] as SatisfiedResearch[],
  messageMarkPapers: [] as PaperToMark[],
  messageAuditWorks: [] as WorkToAudit[],
  messageReport: [] as ReportToFill[],
  messageApproval: [] as ApprovalToGive[],
  messageLoadEndAgency: false,
  /** A review was saved, and the list of works to review doesn't know it yet. */
  messageWorkUpdata: false,
  messageAgenctSatisfiedResearchDatasNot: false,
  messageAgenctExamDatasNot: false,
  messageAgenctWorkDatasNot: false,
  messageAgenctReportDatasNot: false,
  messageAgenctApprovalDatasNot: false,
  messageNoticeNotMore: false,
  messageLoadEndNotice: false,
  messageNoticePageDatas: [] as NoticeRecord[],
}
export type MessageState = typeof state
type State = MessageState

export type AgencyList =
  | 'messageSatisfiedResearchs'
  | 'messageMarkPapers'
  | 'messageAuditWorks'
  | 'messageReport'
  | 'messageApproval'
/**
 * Picks the flags out of the state by the beginning of their names, spelled exactly as above. A
 * new flag with another beginning would not be accepted by MESSAGE_SET_AGENCY_LOAD_MORE_NOT.
 */
export type AgencyEnd = Extract<keyof State, `messageAgenct${string}`>

/** Begins a to-do list anew, or adds a page to it. */
const fills =
  <K extends AgencyList>(list: K) =>
  (message: State, { init, value }: { init: boolean; value: State[K] }): void => {
    // With rows a and b in the list, a page of c gives a, b, c, or c alone when init is set. Rows
    // that come twice are kept twice. The cast is there because TypeScript can't tell that the
    // joined array still fits the list that K names.
    message[list] = (init ? value : [...message[list], ...value]) as State[K]
  }

export const message = {
  state,

  mutations: {
    MESSAGE_SET_NOTICE_DATAS(
      message: State,
      { init, datas }: { init: boolean; datas: NoticeRecord[] },
    ) {
      // Pages have to be committed in the order in which they are to be read, as nothing is sorted
      // or compared here.
      message.messageNoticePageDatas = init ? datas : [...message.messageNoticePageDatas, ...datas]
    },
    MESSAGE_SET_NOTICE_DATAS_INDEX(
      message: State,
      { index, value }: { index: number; value: number },
    ) {
      // The index is a place in the joined list, not within a page. One beyond its end changes
      // nothing.
      const notice = message.messageNoticePageDatas[index]
      if (notice) notice.readStatus = value
    },
    MESSAGE_SET_NOTICE_LOAD_MORE_NOT(message: State, isLast: boolean) {
      message.messageNoticeNotMore = isLast
    },
    MESSAGE_SET_NOTICE_LOAD_END(message: State, isLoaded: boolean) {
      message.messageLoadEndNotice = isLoaded
    },
    MESSAGE_SET_AGENCY_DATAS1: fills('messageSatisfiedResearchs'),
    MESSAGE_SET_AGENCY_DATAS2: fills('messageMarkPapers'),
    MESSAGE_SET_AGENCY_DATAS3: fills('messageAuditWorks'),
    MESSAGE_SET_AGENCY_DATAS4: fills('messageReport'),
    MESSAGE_SET_AGENCY_DATAS5: fills('messageApproval'),
    // Empties the rows alone. The flags for loaded lists and last pages stand as they were, and
    // need commits of their own.
    MESSAGE_SET_AGENCY_EMPTY_DATAS(message: State) {
      message.messageSatisfiedResearchs = []
      message.messageMarkPapers = []
      message.messageAuditWorks = []
      message.messageReport = []
      message.messageApproval = []
    },
    MESSAGE_SET_AGENCY_LOAD_MORE_NOT(
      message: State,
      { name, value }: { name: AgencyEnd; value: boolean },
    ) {
      // One mutation serves the five lists, as the caller names the flag; true means that the list
      // has no more pages.
      message[name] = value
    },
    MESSAGE_SET_AGENCY_LOAD_END(message: State, isLoaded: boolean) {
      message.messageLoadEndAgency = isLoaded
    },
    MESSAGE_SET_WORK_SCORE_UPDATED(message: State, isUpdated: boolean) {
      message.messageWorkUpdata = isUpdated
    },
  },

  actions: {
    /** How much the member hasn't read or done yet; `toDo` counts the latter alone. */
    messageAllMessageNumber(_: Context<State>): Promise<{ count?: number; toDo?: number }> {
      return http.get(unreadApi().homeAllMessageNumber)
    },
    ...lazily(() => import('./messageNoticeActions'), {
      messageNoticeMessageNumber: 0,
      messageAtMyMessageNumber: 0,
      getMessageNoticeDatas: 0,
      getMessageDetails: 0,
      deleteMessageNoticeSomeOne: 0,
      deleteMessageNoticeItems: 0,
      messageNoticeListDeleteAll: 0,
    }),
    ...lazily(() => import('./messageAgencyActions'), {
      getMessageSatisfiedResearchs: 0,
      getMessageMarkPapers: 0,
      getMessageAuditWorks: 0,
      getMessageReport: 0,
      getApprovalRows: 0,
      getMessageApproval: 0,
      messageMarkPaper: 0,
      messageAgencyMark: 0,
    }),
    ...lazily(() => import('./messageWorkActions'), {
      messageServiceTime: 0,
      messageStudyTask: 0,
      messageStudyTaskStudent: 0,
      messageStudyTaskStudentOther: 0,
      messageStudyTaskStudentWork: 0,
      submitWork: 0,
      messageWorkAudit: 0,
      messageWorkStudyProgress: 0,
    }),
  },
}
