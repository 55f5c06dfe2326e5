import api from '@/api/activity'
import { type BoxAnswer, closeMessageBox, messageBox, toast } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { HttpFailure } from '@/commons/network/http'
import { type Way, screenCanAskAgain } from '@/commons/links/screenCanAskAgain'
import { vouchFor } from '@/commons/links/vouched'
import { rootVm } from '@/commons/session/setVm'
import { loadTexts, texts } from '@/i18n'
import { answered } from '../answered'
import { askAmongMany } from '../askAmongMany'
import { existing } from '../existing'
import { latest } from '../latest'
import { masked } from '../masked'
import { CROWD_LIMIT } from '../patience'
import type { Id } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import { forgetAnswers } from './answers/examSender'
import type { ExamState } from './exam'
import type { ExamCodes } from './examActions'
import { handelExam, isSureToRetake, withNotes, wordsFor } from './examBoxes'
import {
  canBegin,
  canGoOn,
  canSignUp,
  canWithdraw,
  examHelp,
  hasAttemptsLeft,
  isBusy,
  waitsForMarks,
} from './examHelp'
import { examPath, visitOf } from './examVisit'
import type { ExamUserRecord, PaperLink } from './examTypes'
import { upToDate } from './ownExam'
import { wishFor } from './sectionExam'
import { bringServerTime } from './bringServerTime'

export interface ExamEntryRequest extends Way {
  id: Id
  /** Only to look at the paper: nothing is tested, timed, kept or sent. */
  preview?: boolean
  /** To the exam's own screen, from wherever the member is. */
  toBasic?: boolean
  /** Takes the exam again without asking first. */
  isImmediate?: boolean
  /** Chosen beneath the member's attempts: no box offers to show them once more. */
  fromRecords?: boolean
  /** The section of a course that the exam is taken for. */
  sectionId?: Id
  /** Called when the member has withdrawn from the exam. */
  handler?: () => void
  from?: 'qrcode' | 'train'
}

/** What the member chose for an exam in the status that `code` names. */
export interface ExamChoice {
  exam: ExamUserRecord
  id: Id
  code: number
  handler?: (() => void) | undefined
}

type ExamContext = Context<ExamState>

/** Paths with an exam's own screen between them and the paper. */
const LEADS_TO_BASIC = new Set([
  'home-index',
  'activity',
  'activity-exam-list',
  'message-details-id',
  'qrScan',
  'login',
])
const SECTION_KEY = '_exam_section_id'

const route = () => rootVm.$router.currentRoute.value

const paper = (type: PaperLink['params']['type'], id: Id): PaperLink => ({
  name: 'activity-exam',
  params: { type, id },
  state: vouchFor(String(id)),
})

/** The paper of an attempt that runs: should it be handed in meanwhile, no other one begins. */
const runningPaper = (id: Id): PaperLink => ({
  ...paper('answer-paper', id),
  state: { ...vouchFor(String(id)), ...visitOf(id) },
})

async function open(link: PaperLink): Promise<void> {
  await rootVm.$router.push(link)
}

/** The one way into an exam, from every screen. Tells the member itself what went wrong. */
export const before_exam = (context: ExamContext, request: ExamEntryRequest): Promise<void> =>
  masked(context, () => context.dispatch('before_exam_for_activity', request))

/** What the paper has to know of the way to it. Nothing of an earlier entry counts any more. */
export async function noteExamEntry(
  { commit }: ExamContext,
  { id: examId, preview = false, sectionId }: ExamEntryRequest,
): Promise<void> {
  commit('SET_EXAM_IS_PREVIEW_PAGE', { examId, preview })
  if (sectionId) sessionStorage.setItem(SECTION_KEY, String(sectionId))
  else sessionStorage.removeItem(SECTION_KEY)
}

export async function before_exam_for_activity(
  context: ExamContext,
  request: ExamEntryRequest,
): Promise<void> {
  const { id, preview } = request
  const isLatest = latest('exam entry')
  await noteExamEntry(context, request)
  if (preview) return open(paper('answer-paper', id))

  const isHere = staying()
  try {
    const record = askAmongMany<ExamUserRecord>(`${api.user_record}/${id}`)
    const exam = await bringServerTime(upToDate(id, existing(await answered(record))))
    await loadTexts().catch(() => Promise.reject(new HttpFailure(0)))
    if (isLatest() && isHere()) await enter(context, request, exam)
  } catch (failure) {
    if (!isLatest()) return
    if (isHere() && screenCanAskAgain(failure, request)) throw failure
    await sayFailure(failure)
  }
}

async function enter(
  context: ExamContext,
  request: ExamEntryRequest,
  exam: ExamUserRecord,
): Promise<void> {
  const { id, handler, isImmediate } = request
  const { name } = route()
  context.commit('SET_IS_NEEDAUDIT', exam.applicantNeedAudit)
  if (exam.clientType === 1) {
    const { point: title, forPC: message, yesBtn: confirm } = texts.activityStrings.exam
    void messageBox({ title, message, confirm })
    return
  }
  if (request.toBasic || LEADS_TO_BASIC.has(String(name))) {
    await rootVm.$router.push(examPath(id))
    return
  }
  const isMyExams = name === 'profile-myexam'
  const { code, box } = handelExam(exam, isMyExams)
  if (exam.sourceType !== 1) {
    // The question lies beneath the loader, which the tap has raised.
    context.commit('UNMASK')
    const wish = await wishFor(exam, request)
    if (wish === 'paper') return enterFromCourse(context, { exam, id, code })
    const result = { exam, id, code: 7, answer: 'confirm' } as const
    if (wish === 'result') await masked(context, () => answerExamBox(context, result))
    return
  }

  const choice: ExamChoice = { exam, id, code, handler }
  // Where the exam has ended since its list was read, the box says so.
  if (isMyExams && isImmediate && examHelp.isReExam(code)) {
    await answerExamBox(context, { ...choice, answer: 'cancel' })
    return
  }
  closeMessageBox()
  if (request.fromRecords && (canGoOn(code) || examHelp.isReExam(code))) {
    void goOn(context, choice)
    return
  }
  // Before an exam that may begin it only shows the notes.
  if (code > 0 && (code !== 5 || exam.examNotes)) {
    const message = box.message || wordsFor(exam, code)
    void messageBox(withNotes(exam, { ...box, message })).then((answer) =>
      answerExamBox(context, { ...choice, answer }),
    )
  }
  if (canBegin(code)) void openStartBox(context, choice)
}

async function goOn(context: ExamContext, choice: ExamChoice): Promise<void> {
  if (examHelp.isReExam(choice.code) && !(await isSureToRetake(choice.exam))) return
  await answerExamBox(context, { ...choice, answer: 'cancel' })
}

/** The code that a paper is refused with until the member has named the exam's own. */
const WANTS_CODE = 30144

/** Courses and classes may hand out a paper without its code: it is asked for only where they don't. */
async function wantsCode({ dispatch }: ExamContext, examId: Id): Promise<boolean> {
  try {
    // It lies beneath the loader, where nobody can ask again.
    await dispatch('getExamPaper', { mode: 'answer', examId, ...CROWD_LIMIT })
    return false
  } catch (failure) {
    if (Number((failure as HttpFailure).body?.errorCode) === WANTS_CODE) return true
    throw failure
  }
}

async function enterFromCourse(context: ExamContext, choice: ExamChoice): Promise<void> {
  const { exam, id } = choice
  const { commit } = context
  const { examOpt, sysProsExam } = texts.activityStrings.exam
  if (waitsForMarks(exam)) return toast('监考老师已在加速评卷，请耐心等候')
  if (isBusy(exam)) return toast(exam.status === 2 ? examOpt : sysProsExam)
  commit('SET_EXAM_STATUS', 1)
  const show = (link: PaperLink) => masked(context, () => open(link))
  const isOver = examHelp.currentRecordOver(exam)
  if (isOver && !hasAttemptsLeft(exam)) return show(paper('score-detail', id))
  if (isOver) await forgetAnswers(id)
  const isRunning = examHelp.currentRecordStarting(exam)
  if (!exam.isSetAccessSecret && !exam.isSetPersonalCode)
    return show(isRunning ? runningPaper(id) : paper('answer-paper', id))
  const isHere = staying()
  const isAsked = await masked(context, () => wantsCode(context, id))
  if (!isHere()) return
  if (!isAsked) return show(runningPaper(id))
  return isRunning ? askForCodes(context, choice, runningPaper(id)) : passGate(context, choice)
}

/** Asks whether to begin now. */
export async function openStartBox(context: ExamContext, choice: ExamChoice): Promise<void> {
  const { exampoint, nextTimeExam: cancel, startExam: confirm } = texts.activityStrings.exam
  const message = exampoint.replace('{0}', String(choice.exam.duration ?? ''))
  const answer = await messageBox(withNotes(choice.exam, { message, cancel, confirm }))
  if (answer === 'confirm') await passGate(context, choice)
}

/** Does what the buttons of an exam's status say. Whoever closes the box has chosen nothing. */
export async function answerExamBox(
  context: ExamContext,
  { answer, ...choice }: ExamChoice & { answer: BoxAnswer },
): Promise<void> {
  const { exam, id, code, handler } = choice
  const { commit, dispatch } = context
  if (answer === 'confirm') {
    if (canSignUp(code)) return signUp(context, choice)
    if (canWithdraw(code)) {
      return dispatch('cancel_exam_sigUp', { id: exam.signUp?.id ?? '', examId: id, handler })
    }
    if (!examHelp.isExamDetail(code)) return undefined
    const best = exam.examRecord?.topScoreRecordId
    commit('SET_EXAM_STATUS', 1)
    return open(best ? paper('answer-records', best) : paper('score-detail', id))
  }
  if (answer === 'closed') return undefined
  if (examHelp.isReExam(code)) {
    await forgetAnswers(id)
    commit('SET_EXAM_STATUS', 1)
    return passGate(context, choice)
  }
  if (!canGoOn(code)) return undefined
  commit('SET_EXAM_STATUS', 1)
  const link = runningPaper(id)
  if (!exam.isSetAccessSecret && !exam.isSetPersonalCode) return open(link)
  return askForCodes(context, choice, link)
}

async function signUp({ dispatch }: ExamContext, { exam, id }: ExamChoice): Promise<void> {
  if (!exam.needFillOutInfo) return dispatch('exam_sigUp', { id })
  const params = { examId: id, signId: exam.signUp?.id || '0' }
  await rootVm.$router.push({ name: 'activity-apply-info', params })
}

/** A personal code alone is only asked for when the member comes back to a running paper. */
async function passGate(context: ExamContext, choice: ExamChoice): Promise<void> {
  const { exam, id } = choice
  if (exam.isSetAccessSecret) return askForCodes(context, choice)
  const codes: ExamCodes = {
    examId: id,
    accessSecret: '',
    personalCode: '',
    needCheckPersonalCode: 0,
  }
  const isHere = staying()
  const isOpen = !exam.isSetPersonalCode || (await context.dispatch('check_exam_code', codes))
  if (isOpen && isHere()) await open(paper('answer-paper', id))
}

const askForCodes = (
  { dispatch }: ExamContext,
  { exam: res, code: status, id }: ExamChoice,
  link = paper('answer-paper', id),
): Promise<void> => dispatch('beforeShowExam', { res, status, id, link })
