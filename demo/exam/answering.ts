/*
 * Serves a learner's way through an exam: fetching the paper, saving answers, handing in and
 * looking at the result. Attempts live in the standing of a member and a plan, and handlers take
 * the last one as the one that may be running. Saved answers stay unscored until close stamps the
 * submit time, grades, and settles points and courses, in that order. paperReply builds the view
 * both during an attempt and after it.
 */
import { type MemberAsk, type Route, Fault, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import {
  type Attempt,
  MINUTE,
  addAttempt,
  attemptOf,
  grade,
  isRunning,
  planOf,
  single,
  standingOf,
} from './attempts'
import { earn } from '../mall/rules'
import { settle } from '../study/settle'
import { mayBegin, passStatus } from './entry'
import type { Plan } from './plans'
import type { Question } from './drafts'
import { papers } from './questions'

/** How long after the end answers still count, for those who had no network at that moment. */
const GRACE = 30 * MINUTE

const PASSED = 6

/** What a learner gets to see while answering: no right options, no references, no explanations. */
const withoutSolutions = (question: Question): object => {
  const { parsing: _parsing, questionAttrCopys, subs, ...shown } = question
  // Options lose their type, since grading reads the right choices and the right order from it.
  // For types 3, 4 and 5 the value goes too, because there it holds the solution.
  const isReference = [3, 4, 5].includes(question.type)
  return {
    ...shown,
    questionAttrCopys: questionAttrCopys.map(({ id, name, value }) =>
      isReference ? { id, name } : { id, name, value },
    ),
    subs: subs.map(withoutSolutions),
  }
}

const withAnswers =
  (answers: Attempt['answers']) =>
  (question: Question): object => {
    // Scores are in hundredths: 250 becomes markpaper "2.5" and isRight 1, so part of the points
    // already counts as right. Both stay null while the answer waits for a marker.
    const given = answers[question.id]
    return {
      ...question,
      subs: question.subs.map(withAnswers(answers)),
      answerRecord: given && {
        id: `answer-${question.id}`,
        answer: given.answer,
        score: given.score,
        markpaper: given.score === null ? null : String(given.score / 100),
        isRight: given.score === null ? null : Number(given.score > 0),
      },
    }
  }

export function paperReply(ask: MemberAsk, plan: Plan, attempt: Attempt, isSolved: boolean) {
  const questions: Question[] = papers[plan.paper]
  const { id, score, order, endTime, startTime, submitTime, lastSubmitTime, lastCacheTime } =
    attempt
  // The switches left never drop below 0: with 3 allowed and 5 used the reply says 0.
  return {
    id: plan.id,
    name: plan.name,
    duration: plan.duration,
    sourceType: plan.sourceType,
    showAnswerRule: plan.showAnswerRule,
    paperShowRule: plan.paperShowRule,
    paperSortRule: 1,
    isAllowSwitch: plan.allowSwitchTimes ? 1 : 0,
    allowSwitchTimes: Math.max(plan.allowSwitchTimes - attempt.switches, 0),
    examNotes: plan.examNotes,
    passScore: plan.passScore,
    isPermitViewCode: plan.personalCode ? 1 : 0,
    isShowAnswerImmed: plan.paperViewRule,
    endTime: plan.endTime,
    examRegist: { passStatus: passStatus(standingOf(ask, plan, attempt.memberId)) },
    examRecord: {
      id,
      score,
      personalCode: plan.personalCode || null,
      orderContent: order && JSON.stringify(order),
      currentTime: ask.now,
      startTime,
      endTime,
      submitTime,
      lastSubmitTime,
      lastCacheTime,
    },
    paper: {
      questions: questions.map(isSolved ? withAnswers(attempt.answers) : withoutSolutions),
      isSubjective: single(questions).some(({ type }) => type === 4 || type === 5) ? 1 : 0,
      questionNum: questions.length,
      totalScore: questions.reduce((sum, one) => sum + one.score, 0),
    },
  }
}

/** Goes on with the running attempt, or begins another. */
function paper(ask: MemberAsk) {
  const plan = planOf(ask, required(ask.query, 'examId').examId)
  const standing = standingOf(ask, plan, ask.member.id)
  const running = standing.attempts.at(-1)
  const isLetIn = standing.isLetIn || !(plan.accessSecret || plan.personalCode)
  if (isRunning(running)) {
    if (!isLetIn) throw new Refusal(30144)
    // With an end at 10:00 the attempt still resumes at 10:30. At 10:31 it is closed as handed in
    // at 10:00, and the same request goes on to a new attempt unless mayBegin throws.
    if (ask.now <= running.endTime + GRACE) return paperReply(ask, plan, running, false)
    close(ask, running, plan, running.endTime)
  }
  mayBegin(ask, plan, standing)
  if (!isLetIn) throw new Refusal(30144)
  return paperReply(ask, plan, addAttempt(standing, plan, ask.member.id, ask.now), false)
}

/**
 * The submit time is what stops isRunning. settleExam has to follow grade, because it reads the
 * status that grade sets.
 */
function close(ask: MemberAsk, attempt: Attempt, plan: Plan, submitTime: number): void {
  attempt.submitTime = submitTime
  grade(attempt, plan)
  settleExam(ask, plan)
}

/** The first pass earns points; a paper may also be the last thing that a course wanted. */
export function settleExam(ask: MemberAsk, plan: Plan): void {
  const { attempts } = standingOf(ask, plan, ask.member.id)
  // Statuses 7, 6 earn points. 7, 6, 7 do not, because the latest is no pass, and 6, 6 do not,
  // because there are two passes.
  const isFirstPass = attempts.filter(({ status }) => status === PASSED).length === 1
  if (isFirstPass && attempts.at(-1)!.status === PASSED) earn(ask, 'pass_exam', plan.name)
  settle(ask)
}

/** Of one attempt, or of the latest one that was handed in. */
function detail(ask: MemberAsk) {
  const { examId, examRecordId } = ask.query
  if (examRecordId) {
    const { attempt, plan } = attemptOf(ask, examRecordId)
    // Solutions go out here only to the member who made the attempt, and not while it runs.
    if (attempt.memberId !== ask.member.id || isRunning(attempt)) throw new Refusal(30148)
    return paperReply(ask, plan, attempt, true)
  }
  const plan = planOf(ask, examId)
  const { attempts } = standingOf(ask, plan, ask.member.id)
  const latest = attempts.findLast(({ submitTime }) => submitTime)
  if (!latest) throw new Refusal(30148)
  return paperReply(ask, plan, latest, true)
}

function answers(ask: MemberAsk) {
  const plan = planOf(ask, required(ask.query, 'examId').examId)
  const attempt = standingOf(ask, plan, ask.member.id).attempts.at(-1)
  if (!isRunning(attempt)) return []
  return single(papers[plan.paper]).flatMap(({ id, type }) => {
    const given = attempt.answers[id]
    return given ? { questionId: id, answer: given.answer, questionCopy: { type } } : []
  })
}

interface Given {
  questionId: string
  /** The number of the option for a single choice, else a text. */
  answer: string | number
}

/** 1: taken. 2: too late, or handed in before. 3: taken, and the end was moved meanwhile. */
function submit(ask: MemberAsk) {
  const form = required(ask.body, 'examId', 'examRecordId', 'submitType', 'answerRecords')
  const { attempt, plan } = attemptOf(ask, form.examRecordId)
  if (attempt.memberId !== ask.member.id || plan.id !== form.examId)
    throw new Fault(`answers for the attempt ${attempt.id} of somebody else`)
  const isLate = ask.now > attempt.endTime + GRACE
  // A late automatic save leaves the attempt open; a late hand-in or the next request for the
  // paper closes it.
  if (!isRunning(attempt) || (isLate && form.submitType === 'Auto')) return { status: 2 }

  const given = JSON.parse(form.answerRecords) as Given[]
  const types = new Map(single(papers[plan.paper]).map(({ id, type }) => [id, type]))
  // A late hand-in is graded with what was saved before, and nothing from it is stored. If 1 was
  // saved, sending 1 gives status 1 and sending 2 gives status 2. An empty answer to an unanswered
  // question is nothing new.
  if (isLate) {
    close(ask, attempt, plan, ask.now)
    const isNew = given.some(({ questionId, answer }) => {
      return String(answer) !== (attempt.answers[questionId]?.answer ?? '')
    })
    return { status: isNew ? 2 : 1 }
  }
  // A missing or unreadable time becomes 0, which neither makes the submission older nor moves
  // lastCacheTime.
  const cachedAt = Number(ask.body.lastCacheTime) || 0
  // With 2000 stored, 1500 is left out, but 2000 itself is taken.
  const isLeftOut =
    ask.state.exam.ignoresOlder && cachedAt > 0 && cachedAt < (attempt.lastCacheTime ?? 0)
  for (const { questionId, answer } of given) {
    const type = types.get(questionId)
    if (!type) throw new Fault(`an answer to ${questionId}, not on this paper`)
    // A cleared single choice arrives as an empty text, so it must pass as a string. These checks
    // come before the skip below, so they also apply to answers that are left out.
    const form = type === 1 && answer !== '' ? 'number' : 'string'
    if (typeof answer !== form) throw new Fault(`the answer to ${questionId} is no ${form}`)
    if (isLeftOut) continue
    attempt.answers[questionId] = { answer: String(answer), score: null }
  }
  const questionIds = given.map(({ questionId }) => questionId)
  attempt.submissions.push({ type: form.submitType, questionIds })
  attempt.lastSubmitTime = ask.now
  if (cachedAt && !isLeftOut) attempt.lastCacheTime = cachedAt

  if (form.submitType !== 'Auto') {
    close(ask, attempt, plan, ask.now)
    // The next attempt asks for the codes again, if the plan has any.
    standingOf(ask, plan, ask.member.id).isLetIn = false
    return { status: 1 }
  }
  // Read before the flag is cleared, so that one automatic save reports the moved end and later
  // ones return to status 1.
  const { isExtended, endTime } = attempt
  attempt.isExtended = false
  return isExtended ? { status: 3, currentTime: ask.now, endTime } : { status: 1 }
}

function running(ask: MemberAsk): { attempt: Attempt; plan: Plan } {
  const plan = planOf(ask, required(ask.body, 'examId').examId)
  const attempt = standingOf(ask, plan, ask.member.id).attempts.at(-1)
  if (!isRunning(attempt)) throw new Refusal(30148)
  return { attempt, plan }
}

/** Counts that the screen was left, and says how often it still may be. */
function switchScreen(ask: MemberAsk) {
  const { attempt, plan } = running(ask)
  // The count goes on past the limit, and nothing here hands the paper in.
  attempt.switches++
  return { left: Math.max(plan.allowSwitchTimes - attempt.switches, 0) }
}

function overTime(ask: MemberAsk) {
  const { endTime } = running(ask).attempt
  // No grace applies here: time is over at endTime itself, while submit still takes answers for 30
  // minutes.
  return { isOver: ask.now >= endTime, currentTime: ask.now, endTime }
}

const api = '/api/v1/exam'

export const answeringRoutes: Route[] = [
  member('GET', `${api}/exam/front/exam-paper`, paper),
  member('GET', `${api}/exam/front/score-detail`, detail),
  member('GET', `${api}/exam/front/answer-record`, answers),
  member('POST', `${api}/exam-record/front/submitPaper`, submit),
  member('POST', `${api}/exam-record/front/switch-screen`, switchScreen),
  member('POST', `${api}/exam/front/over-exam-time`, overTime),
]
