import type { HistoryState } from 'vue-router'
import type { Id } from '../records'

/** The back end leaves a field out or sends null; both mean that it has nothing to say. */
type Known<T> = { [K in keyof T]?: T[K] | null }

/** 2 to 4: in progress. 5: waits to be marked. 6: passed. Above 4: over. */
export type ExamRecordStatus = number

/** An attempt at an exam. Times in milliseconds. */
export type ExamRecord = Known<{
  id: Id
  status: ExamRecordStatus
  startTime: number
  submitTime: number
  /** The server's clock at the moment of the reply. */
  currentTime: number
  /** 1: the administrator took the attempt back. */
  isReset: number
  score: number
  topScoreRecordId: Id
}>

/** What the back end knows of a member and an exam. */
export type ExamUserRecord = Known<{
  id: Id
  name: string
  coverIdPath: string
  /** In hundredths. */
  credit: number
  topicIds: string
  /** 1: cancelled. 2: its paper is being made. 7: its paper is being synchronised. */
  status: number
  type: number
  /** 1: an activity of its own; anything else belongs to a course or a class. */
  sourceType: number
  /** 1: on a PC only. */
  clientType: number
  startTime: number
  endTime: number
  applicantStartTime: number
  applicantEndTime: number
  needApplicant: number
  applicantNeedAudit: number
  needFillOutInfo: number
  /** Status 1: waits for approval. 3: rejected. 4: withdrawn. */
  signUp: Known<{ id: Id; status: number }>
  /** Pass status 0: passed. The score is the best one, in hundredths. */
  examRegist: Known<{ passStatus: number; status: number; topScore: number }>
  examRecord: ExamRecord
  examedTimes: number
  /** 0: as often as one likes. */
  allowExamTimes: number
  /** 1: also after passing. */
  isRepeat: number
  /** Answers can be seen 0: after the end, 1: at once, 2: when passed. */
  paperViewRule: number
  isShowAnswerImmed: number
  paperClass: unknown
  /** 1: for named members. */
  sendToCenter: number
  hasCert: number | boolean
  isOverByPassExam: number
  isSetAccessSecret: number | boolean
  isSetPersonalCode: number | boolean
  /** HTML. */
  examNotes: string
  /** In minutes. */
  duration: number
}>

/** The route of a paper, a result or an attempt's answers. */
export interface PaperLink {
  name: 'activity-exam'
  params: { type: 'answer-paper' | 'score-detail' | 'answer-records'; id: Id }
  state: HistoryState
}

/** What the popup for access codes works on. */
export interface ExamPwdRequest {
  res: ExamUserRecord
  status: number
  id: Id
  link: PaperLink
  /** Takes the place of opening the link. */
  goto?: (() => void) | undefined
}

/** 1 single choice, 2 multiple choice, 3 true or false, 4 blanks, 5 essay, 6 reading, 8 sorting. */
export type ExamQuestionType = 1 | 2 | 3 | 4 | 5 | 6 | 8

/** An option or a standard answer as the back end sends it; type "0" marks a correct one. */
export type ServerOption = Known<{
  id: Id
  name: string
  type: string
  value: string
  order: number | string
}>

export type ServerAnswerRecord = Known<{
  id: Id
  answer: string
  markpaper: string
  isCheck: boolean
  isRight: number | boolean
  /** In hundredths. */
  score: number
}>

export interface ServerQuestion {
  id: Id
  type: ExamQuestionType
  /** In hundredths. */
  score: number
  /** HTML. */
  content: string
  order?: number | null
  /** HTML. */
  parsing?: string | null
  keyIndex?: number
  parentId?: Id | null
  questionAttrCopys?: ServerOption[] | null
  subs?: ServerQuestion[] | null
  answerRecord?: ServerAnswerRecord | null
}

export interface AnswerState {
  /** A list for multiple choice, a text for all others. */
  answer: string | string[]
  /** What a marker typed, in points. */
  markpaper?: string
  id?: Id
  isCheck?: boolean
  isRight?: number | boolean | '' | null
  /** In hundredths. */
  score?: number | '' | null
}

export interface QuestionOption {
  id: Id
  /** Counted from 0. */
  name: number
  /** "0": a correct one. */
  type: string
  value: string
  /** Its place and its letter. */
  order: number
}

/** A question as the screens draw and edit it. */
export interface PaperQuestion {
  id: Id
  type: ExamQuestionType
  score: number
  content: string
  order?: number | null | undefined
  parsing?: string | null | undefined
  /** The number shown beside it. */
  keyIndex?: number | undefined
  parentId?: Id | undefined
  answerRecord: AnswerState
  questionAttrCopys: QuestionOption[]
  /** Sorting only; filled by its view. */
  options?: unknown[]
  /** Reading only. */
  subs?: PaperQuestion[]
  /** Reading only: an essay among its questions waits to be marked. */
  noRead?: boolean
}

/** Keys stand in the order in which the types appear on the paper. */
export type PaperTypeLists = { [Type in `type${ExamQuestionType}`]?: PaperQuestion[] }

/** The sum of scores by question type, in hundredths. */
export type QuestionTitleMap = { [Type in ExamQuestionType]?: { score: number } }

interface Order {
  order: number
}
export interface QuestionOrder extends Order {
  questionId: Id
  attrOrder?: (Order & { attrId: Id })[] | null
  subsOrder?: QuestionOrder[] | null
}
export type OrderContent = QuestionOrder[]

/** What all requests for a paper answer: to be taken, seen again or marked. */
export interface ExamPaperReply {
  id: Id
  name: string
  duration: number
  sourceType: number
  showAnswerRule: number
  /** 1: one question a page. 2: all on one. */
  paperShowRule: number
  paperSortRule?: number | null
  /** 1: the screen may be left `allowSwitchTimes` times. */
  isAllowSwitch?: number | null
  allowSwitchTimes?: number | null
  examNotes?: string | null
  /** In points. */
  passScore?: number | null
  isPermitViewCode?: number | null
  isShowAnswerImmed?: number | null
  endTime?: number | null
  examRegist?: { passStatus?: number | null } | null
  examRecord: {
    id: Id
    score?: number | null
    personalCode?: string | null
    /** `OrderContent` as JSON. */
    orderContent?: string | null
    currentTime?: number | null
    endTime?: number | null
    lastSubmitTime?: number | null
    lastCacheTime?: number | null
  }
  paper: {
    questions: ServerQuestion[] | null
    isSubjective?: number | null
    questionNum: number
    totalScore: number
  } | null
}
