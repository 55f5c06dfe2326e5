/*
 * Serves both sides of homework: the member who reads a task and hands in work, and the one who
 * reviews it. Reads go through one helper that puts them under the loader. What an empty answer
 * means differs: a task that is missing is a failure, while missing progress is an ordinary
 * beginning. A saved review is also noted in ownReviews, from where messageAgencyActions lays it
 * over the list of works.
 */
import { messageApi } from '@/api/home'
import { addressOf } from '../addressOf'
import { HttpFailure, http } from '@/commons/network/http'
import { answered } from '../answered'
import { logged } from '../logged'
import { existing } from '../existing'
import { masked } from '../masked'
import type { Id } from '../records'
import { serverTime } from '../serverTime'
import type { StoredFile } from '../sys/fileActions'
import type { Context } from '../types'
import type { MessageState } from './message'
import type {
  StudyTask,
  StudyTaskProgress,
  SubmittedWork,
  WorkReview,
  WorkToAudit,
} from './messageTypes'
import { ownReviews } from './ownReviews'

type MessageContext = Context<MessageState>

/**
 * Spreading an undefined query gives an empty one, so callers without a query can leave it out.
 */
const read = <T>(context: MessageContext, url: string, query?: object): Promise<T> =>
  masked(context, () => logged('homework', answered(http.get<T>(url, { ...query }))))

/** The server's clock, in milliseconds. */
export async function messageServiceTime(_: MessageContext): Promise<number> {
  const time = serverTime(await http.get(messageApi().serviceTime))
  // A reply that yields no usable time is a failure. Passed on as 0, it would put the clock at the
  // beginning of 1970.
  if (!time) throw new HttpFailure(0)
  return time
}

export async function messageStudyTask(context: MessageContext, id: Id): Promise<StudyTask> {
  const address = addressOf(messageApi().homeStudyTask_URL, id)
  // An empty answer rejects with status 404 here, so a caller that gets a task can read its
  // fields.
  return existing(await read<StudyTask>(context, address))
}

async function readProgress(
  context: MessageContext,
  url: string,
  query: object,
): Promise<StudyTaskProgress> {
  // Before the first submission there is no progress, and the screens get {} rather than null or
  // undefined. A failed request still rejects.
  return (await read<StudyTaskProgress | undefined>(context, url, query)) ?? {}
}

export const messageStudyTaskStudent = (
  context: MessageContext,
  progressId: Id,
): Promise<StudyTaskProgress> =>
  readProgress(context, messageApi().homeStudyTaskStudent_URL, { progressId })

export const messageStudyTaskStudentOther = (
  context: MessageContext,
  { taskId, memberId }: { taskId: Id; memberId: Id },
): Promise<StudyTaskProgress> =>
  readProgress(context, messageApi().homeStudyTaskStudentOther_URL, { taskId, memberId })

/** The record of a file that was handed in. */
export const messageStudyTaskStudentWork = (
  context: MessageContext,
  id: Id,
): Promise<Partial<StoredFile>> =>
  read(context, addressOf(messageApi().homeStudyTaskStudentWork_URL, id))

/**
 * Runs without masked, so a screen that wants a loader during the submission has to see to it.
 */
export const submitWork = (_: MessageContext, work: SubmittedWork): Promise<unknown> =>
  logged('homework', http.post(messageApi().homeWorkSubmit_Url, { ...work }))

/**
 * The two kinds of tasks keep their outcome in different fields of a work, approvalStutas or
 * finishStatus. The caller passes the one that applies as state, and the rest is the same for
 * both.
 */
async function judge(
  context: MessageContext,
  address: string,
  review: WorkReview,
  state: Partial<WorkToAudit>,
): Promise<unknown> {
  const answer = await masked(context, () => logged('review', http.post(address, { ...review })))
  // Reached only once the server has taken the review, so a refused one leaves no trace in the
  // list. Number('') is 0, so a review without a score is noted with 0. The time is that of the
  // device, not the server's.
  ownReviews.note(review.id, { ...state, score: Number(review.score), auditTime: Date.now() })
  return answer
}

/** For tasks of training classes: 0 passes, 1 sends back. */
export const messageWorkAudit = (context: MessageContext, review: WorkReview): Promise<unknown> =>
  judge(context, messageApi().homeClassWorkAudit_URL, review, { approvalStutas: review.status })

/** For tasks of courses and subjects: 1 passes, 4 sends back. */
export const messageWorkStudyProgress = (
  context: MessageContext,
  review: WorkReview,
): Promise<unknown> =>
  judge(context, messageApi().homeStudyProgress_URL, review, { finishStatus: review.status })
