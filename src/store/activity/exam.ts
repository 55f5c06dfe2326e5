import { mirrorSoon } from '@/commons/storage/mirror'
import { keep } from '@/platform/storage'
import { lazily } from '../lazily'
import type { Id } from '../records'
import { sets } from '../sets'
import type { Context } from '../types'
import type { ExamPwdRequest, ExamUserRecord, PaperTypeLists, QuestionTitleMap } from './examTypes'

const PREVIEW_KEY = 'store.state.exam.sIsPreviewPage'
const PREVIEWED_KEY = 'store.state.exam.previewedExam'

const state = {
  /** 1: a paper was opened from an exam's entry. 2: it failed to load, or the session ended. */
  examStatus: 0,
  examPwdPopupVisible: false,
  examPwdResult: undefined as ExamPwdRequest | undefined,
  isApplicantNeedAudit: 0,
  sIsPreviewPage: localStorage.getItem(PREVIEW_KEY) === 'true',
  /** The exam that the preview flag speaks of. */
  previewedExam: localStorage.getItem(PREVIEWED_KEY) ?? '',
  /** The exam whose attempts were last asked for. */
  attemptsOf: undefined as
    | {
        id: Id
        name?: string | null | undefined
        sectionId?: Id | undefined
        /** Where the screen has it already. */
        record?: ExamUserRecord
      }
    | undefined,

  // The loaded paper.
  questionTitle: {} as QuestionTitleMap,
  questionType: {} as PaperTypeLists,
  showAnswerRule: 0,
  /** 1: all questions on one page. */
  paperShowRule: 0,
  isShowParsing: false,
  examRecordId: '' as Id,
  /** A result is shown. */
  examType: false,
  isMarkPaper: false,
}
export type ExamState = typeof state

const set = sets<ExamState>()

export const exam = {
  state,

  getters: {
    examPwdPopupVisible: (exam: ExamState): boolean => exam.examPwdPopupVisible,
    examPwdResult: (exam: ExamState): ExamPwdRequest | undefined => exam.examPwdResult,
    /** Whether that exam's paper is only looked at: nothing of it is kept, sent or timed. */
    gettersExamIsPreviewPage:
      (exam: ExamState): ((examId: Id) => boolean) =>
      (examId) =>
        exam.sIsPreviewPage && exam.previewedExam === String(examId),
  },

  mutations: {
    SET_EXAMPWD_POPUP_VISIBLE: set('examPwdPopupVisible'),
    SHOW_ATTEMPTS: set('attemptsOf'),
    SET_EXAMPWD_RESULT: set('examPwdResult'),
    SET_PAPER_SHOWRULE: set('paperShowRule'),
    SET_EXAM_ISSHOWPARSING: set('isShowParsing'),
    SET_EXAM_MARKPAPER: set('isMarkPaper'),
    /** The list of a member's exams shares this name, with a text as its filter. */
    SET_EXAM_TYPE(exam: ExamState, isResult: boolean | string) {
      exam.examType = isResult === true
    },
    SET_EXAM_STATUS: set('examStatus'),
    SET_EXAM_RECORD_ID: set('examRecordId'),
    SET_QUESTION_TITLE: set('questionTitle'),
    SET_QUESTION_TYPE: set('questionType'),
    SET_SHOWANSWER_RULE: set('showAnswerRule'),
    SET_IS_NEEDAUDIT(exam: ExamState, needsAudit: number | null | undefined) {
      exam.isApplicantNeedAudit = needsAudit ?? 0
    },
    SET_EXAM_IS_PREVIEW_PAGE(
      exam: ExamState,
      { examId, preview }: { examId: Id; preview: boolean },
    ) {
      exam.sIsPreviewPage = preview
      exam.previewedExam = String(examId)
      keep(PREVIEW_KEY, String(preview))
      keep(PREVIEWED_KEY, exam.previewedExam)
      mirrorSoon()
    },
  },

  actions: {
    ...lazily(() => import('./examPaperActions'), {
      getExamPaper: 0,
      getAnswerRecord: 0,
      submit_answers: 0,
      getExamBasicAction: 0,
      getOpenedExam: 0,
      checkOverExamTime: 0,
      setSwitchScreen: 0,
      submitMarks: 0,
    }),
    async beforeShowExam({ commit }: Context<ExamState>, asked: ExamPwdRequest): Promise<void> {
      commit('SET_EXAMPWD_RESULT', asked)
      commit('SET_EXAMPWD_POPUP_VISIBLE', true)
    },
    ...lazily(() => import('./examEntry'), {
      before_exam: 0,
      before_exam_for_activity: 0,
      noteExamEntry: 0,
      openStartBox: 0,
      answerExamBox: 0,
    }),
    ...lazily(() => import('./examActions'), {
      exam_sigUp: 0,
      cancel_exam_sigUp: 0,
      check_exam_code: 0,
      removeMarkAction: 0,
      checkRepeatExam: 0,
    }),
  },
}
