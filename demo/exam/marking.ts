/*
 * Lets a marker open the papers on their list, give points and take a paper off the list. Reading,
 * checking and marking go through marked, which ties the caller's name to the record before the
 * attempt is handed out. An attempt of status 5 waits for marks; mark writes them into its
 * answers, grades it and settles the exam for the member who sat it.
 */
import { type MemberAsk, type Route, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { paperReply, settleExam } from './answering'
import { attemptOf, grade, planOf, standingOf } from './attempts'

/** A paper on the list of one of its markers. */
export interface Marking {
  marker: string
  recordId: string
  examId: string
  memberId: string
}

/**
 * Compared with a member's name, not the id. Both markers list the same three records, so once one
 * has marked a paper the other is told so.
 */
const MARKERS = ['learner', 'sunwanqing']

/** The papers of three colleagues. Whichever marker is first marks them. */
export const createMarkings = (): Marking[] =>
  MARKERS.flatMap((marker) =>
    ['member-4', 'member-7', 'member-12'].map((memberId) => ({
      marker,
      recordId: `exam-mark-${memberId}-1`,
      examId: 'exam-mark',
      memberId,
    })),
  )

export const markingsOf = ({ state, member }: MemberAsk): Marking[] =>
  state.exam.markings.filter(({ marker }) => marker === member.name)

/**
 * The standing is asked for before attemptOf and its result dropped: the call is there so that the
 * colleague has a standing when the record is looked up.
 */
function marked(ask: MemberAsk, recordId: string) {
  const task = markingsOf(ask).find((one) => one.recordId === recordId)
  if (!task) throw new Refusal(30205)
  // The colleague may not have looked at the exam yet.
  standingOf(ask, planOf(ask, task.examId), task.memberId)
  return attemptOf(ask, recordId)
}

function paper(ask: MemberAsk) {
  const { attempt, plan } = marked(ask, required(ask.query, 'examRecordId').examRecordId)
  return paperReply(ask, plan, attempt, true)
}

/** 1: saved. 2: it has been marked before. */
function mark(ask: MemberAsk) {
  const form = required(ask.body, 'examId', 'examRecordId', 'answerRecords')
  const { attempt, plan } = marked(ask, form.examRecordId)
  if (attempt.status !== 5) return { msg: 2 }
  // JSON text inside the form, with scores as strings of digits: "15" passes, while "1.5", "-5"
  // and an unanswered question are refused.
  const marks = JSON.parse(form.answerRecords) as { questionId: string; score: string }[]
  for (const { questionId, score } of marks) {
    const given = attempt.answers[questionId]
    if (!given || !/^\d+$/.test(score)) throw new Refusal(90001, `a mark of ${score}`)
    given.score = Number(score)
  }
  grade(attempt, plan)
  // settleExam must run for the member who sat the paper; with the plain ask it would be the
  // marker.
  const member = ask.state.account.members.find(({ id }) => id === attempt.memberId)!
  settleExam({ ...ask, member }, plan)
  return { msg: 1 }
}

const api = '/api/v1/exam'

export const markingRoutes: Route[] = [
  member('GET', `${api}/exam/exam-mark-paper/front`, paper),
  member('POST', `${api}/exam/front/mark-paper-info`, mark),
  // 1: free. 2: it has been marked by somebody else.
  member('GET', `${api}/exam/front/validate-mark-paper`, (ask) => {
    const { attempt } = marked(ask, required(ask.query, 'examRecordId').examRecordId)
    return { type: attempt.status === 5 ? 1 : 2 }
  }),
  member('POST', `${api}/to-do/remove`, ({ query, member, state: { exam } }) => {
    const { targetId } = required(query, 'targetId')
    // The other marker keeps the entry, and an unknown targetId removes nothing.
    exam.markings = exam.markings.filter(
      ({ marker, recordId }) => marker !== member.name || recordId !== targetId,
    )
    return {}
  }),
]
