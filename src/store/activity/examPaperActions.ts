import api from '@/api/activity'
import { HttpFailure, http } from '@/commons/network/http'
import { startPlugin } from '@/commons/plugin/plugins'
import kit from '@/commons/html/kit'
import { answered } from '../answered'
import { askAmongMany } from '../askAmongMany'
import { type Id, sameId } from '../records'
import type { Answers } from './answers/keptParts'
import type { ExamPaperReply, ExamQuestionType, ExamUserRecord } from './examTypes'
import { handedIn, hearResult, noteBegun, noteHandedIn, upToDate } from './ownExam'

export type PaperRequest =
  { mode: 'answer' | 'detail'; examId: Id } | { mode: 'records' | 'mark'; examRecordId: Id }

interface Limit {
  /** How long a request may last, in ms; the usual time where nobody says. */
  timeout?: number
  /** As for any request. */
  once?: boolean
}

const addresses = {
  answer: api.exam_paper,
  detail: api.score_detail,
  records: api.score_detail,
  mark: api.exam_mark_paper,
}

/** In ms. A whole company begins at once, and nobody who asks again is in sooner. */
const QUEUE = 180_000

/** In the mode "answer" this begins an attempt where none is running: never repeat it unasked. */
export async function getExamPaper(
  _context: unknown,
  { mode, timeout = mode === 'answer' ? QUEUE : 20_000, ...whose }: PaperRequest & Limit,
): Promise<ExamPaperReply> {
  const limit = { timeout, once: mode === 'answer' }
  const exam = readable(await http.get<ExamPaperReply>(addresses[mode], whose, limit))
  if (!('examId' in whose)) return exam
  const { examId } = whose
  const { id } = exam.examRecord
  if (mode === 'answer') noteBegun(examId, id)
  const latest = mode === 'detail' && handedIn(examId)
  if (!latest) return exam
  // After a retake the former result would pass for the new one.
  const own = sameId(latest, id)
    ? exam
    : await getExamPaper(_context, { mode: 'records', examRecordId: latest })
  hearResult(examId, latest)
  return own
}

/** A paper without its record or its questions would look blank, and be handed in so. */
function readable(reply: ExamPaperReply): ExamPaperReply {
  if (!reply.examRecord || !Array.isArray(reply.paper?.questions)) throw new HttpFailure(0)
  return reply
}

interface ServerAnswer {
  questionId: Id
  answer?: string | number | null
}

export async function getAnswerRecord(
  _context: unknown,
  examId: Id,
  limit?: Limit,
): Promise<Answers> {
  const reply = await http.get<ServerAnswer[] | null>(api.answerRecord, { examId }, limit)
  // Nothing at all where there are none.
  const answers = reply && Object.keys(reply).length ? reply : []
  // Whatever has another form isn't the answers: it counts as a failure, or the paper would seem blank.
  if (!Array.isArray(answers) || answers.some((one) => one?.questionId === undefined))
    throw new HttpFailure(500)
  return Object.fromEntries(
    answers.map(({ questionId, answer }) => [questionId, String(answer ?? '')]),
  )
}

export interface SubmittedAnswers {
  examId: Id
  examRecordId: Id
  /** "Auto" for everything but the hand-in. */
  submitType: 'Auto' | 'Hand'
  /** 1: nobody asked for it. */
  submitDetailType?: 1 | undefined
  lastCacheTime?: number | undefined
  noAnswerCount: number
  answeredCount: number
  answers: Record<string, string | number>
}

/** 1: taken. 3: taken, and the end of the attempt was moved. Anything else: refused. */
export interface SubmitReply {
  status?: number
  currentTime?: number
  endTime?: number
}

export async function submit_answers(
  _context: unknown,
  { answers, ...given }: SubmittedAnswers,
  limit?: Limit,
): Promise<SubmitReply> {
  const answerRecords = JSON.stringify(
    Object.entries(answers).map(([questionId, answer]) => ({ questionId, answer })),
  )
  const form = {
    examId: given.examId,
    examRecordId: given.examRecordId,
    submitType: given.submitType,
    clientVersion: clientVersion(),
    lastCacheTime: given.lastCacheTime,
    noAnswerCount: given.noAnswerCount || '',
    answeredCount: given.answeredCount || '',
    clientType: 2,
    answerRecords,
    submitDetailType: given.submitDetailType,
  }
  // Browsers take up to 64 KB of such requests; a Chinese character travels as nine.
  const keepalive = answerRecords.length < 6000
  const reply = await http.post<SubmitReply>(api.submitPape, form, { ...limit, keepalive })
  const isTaken = reply?.status === 1 || reply?.status === 3
  if (isTaken && given.submitType === 'Hand') noteHandedIn(given.examId, given.examRecordId)
  return reply
}

async function recordOf(
  examId: Id,
  ask: (address: string) => Promise<ExamUserRecord>,
): Promise<ExamUserRecord> {
  const exam = await answered(ask(`${api.examInfo}${examId}`))
  if (!Object.keys(exam).length) throw new HttpFailure(0)
  return exam
}

/** What the back end knows of the member and an exam. */
export const getExamBasicAction = (
  _context: unknown,
  examId: Id,
  limit?: Limit,
): Promise<ExamUserRecord> => recordOf(examId, (address) => http.get(address, {}, limit))

/** The same for the exam's own screen. */
export const getOpenedExam = async (_context: unknown, examId: Id): Promise<ExamUserRecord> =>
  upToDate(examId, await recordOf(examId, askAmongMany))

export const checkOverExamTime = (
  _context: unknown,
  examId: Id,
  limit?: Limit,
): Promise<{ isOver?: boolean; currentTime?: number; endTime?: number }> =>
  http.ask<object>(api.checkOverExamTime, { examId }, limit)

/** Tells that the paper was left, and how often it still may be. */
export const setSwitchScreen = (
  _context: unknown,
  fields: { examId: Id },
): Promise<{ left?: number }> => http.post(api.examSwitchScreen, fields)

export interface SubmittedMarks {
  examId: Id
  examRecordId: Id
  /** Scores in hundredths. */
  marks: { questionId: Id; type: ExamQuestionType; score: number }[]
}

export const submitMarks = (
  _context: unknown,
  { examId, examRecordId, marks }: SubmittedMarks,
): Promise<{ msg?: number | string }> =>
  http.post(api.mark_paper_info, {
    examRecordId,
    examId,
    answerRecords: JSON.stringify(
      marks.map(({ questionId, type, score }) => ({
        questionId,
        questionCopy: { type },
        score: String(score),
      })),
    ),
  })

function clientVersion(): string {
  const device = startPlugin('getDeviceItem')
  if (!device) return ''
  if (device.model && device.manufacturer) return `${device.model}/${device.manufacturer}`
  const { type, version } = kit.getExplorerInfo()
  return `${type}/${version}`
}
