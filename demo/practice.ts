/*
 * Runs practice papers from entering to the report, and keeps each member's set of wrong questions
 * per paper. Entering resumes an unfinished attempt or begins a new one; submitting judges it,
 * updates the set and closes it by storing the report. Whole papers and wrong questions use the
 * same functions, made twice with a flag for their separate addresses. Attempts are only ever
 * added, and both their ids and the search for the first one rely on that.
 */
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from './kernel/kernel'
import { type Paper, practicePapers } from './practice/papers'
import { required } from './kernel/refusals'

/**
 * These three together say which attempts belong to the same practice.
 */
interface Task {
  memberId: string
  paper: Paper
  ofWrongOnes: boolean
}

/** One go at a paper. */
interface Attempt extends Task {
  id: string
  /**
   * Fixed at the start, so a wrong set that changes meanwhile does not alter an open attempt.
   */
  questions: Paper['questions']
  begunAt: number
  report?: ReturnType<typeof judged>
}

export interface PracticeState {
  attempts: Attempt[]
  /** The wrong-question sets, by member and paper. */
  wrong: Map<string, Set<string>>
}

export const createState = (): PracticeState => ({
  attempts: [],
  wrong: new Map([
    ['member-1 practice-1', new Set(['practice-1-1', 'practice-1-2', 'practice-1-6'])],
    ['member-1 practice-2', new Set(['practice-2-3'])],
    ['member-1 practice-3', new Set()],
  ]),
})

/**
 * Undefined means that the member has no set for this paper. An empty set is different: wrongList
 * still shows that paper, with a count of 0.
 */
const wrongOnes = ({ state, member: { id } }: MemberAsk, paper: Paper) =>
  state.practice.wrong.get(`${id} ${paper.id}`)

function wrongList(ask: MemberAsk) {
  const items = practicePapers.flatMap((paper) => {
    const set = wrongOnes(ask, paper)
    return set ? [{ id: paper.id, name: paper.name, errorCount: set.size }] : []
  })
  return paged(items, ask.query)
}

/**
 * Papers are compared as objects, which works because they all come from practicePapers.
 */
const sameTask = (one: Task, other: Task) =>
  one.memberId === other.memberId &&
  one.paper === other.paper &&
  one.ofWrongOnes === other.ofWrongOnes

const enter = (ofWrongOnes: boolean) => (ask: MemberAsk) => {
  const { id, from } = required(ask.query, 'id', 'from')
  if ((from === 'exam-practice-wrong') !== ofWrongOnes)
    throw new Fault(`entered from "${from}" by the other address`)
  const paper = practicePapers.find((one) => one.id === id)
  if (!paper) throw new Refusal(404, 'no such paper', 404)
  const set = wrongOnes(ask, paper)
  const { attempts } = ask.state.practice
  const task = { memberId: ask.member.id, paper, ofWrongOnes }
  // An attempt without a report is still open, so entering again returns the same record.
  let attempt = attempts.find((one) => sameTask(one, task) && !one.report)
  if (!attempt) {
    attempt = {
      id: `practice-record-${attempts.length + 1}`,
      ...task,
      questions: paper.questions.filter((question) => !ofWrongOnes || set?.has(question.id)),
      begunAt: ask.now,
    }
    attempts.push(attempt)
  }
  // The marks come from the set as it is now, even when the attempt is an older one.
  return {
    recordId: attempt.id,
    name: paper.name,
    questions: attempt.questions.map((question) => ({
      ...question,
      isFavorite: set?.has(question.id) ?? false,
    })),
  }
}

interface Answer {
  questionId: string
  answer: string
  isFavorite: boolean
}

function judged({ questions }: Attempt, answers: Answer[], seconds: number) {
  const outcomes = questions.map(({ id, questionAttrCopys }) => {
    const given = answers.find(({ questionId }) => questionId === id)?.answer
    // An empty answer counts as unanswered, not as wrong.
    if (!given) return 'unanswered'
    const right = questionAttrCopys.filter(({ isRight }) => isRight).map(({ name }) => name)
    // Sorting makes the order of choices irrelevant: "C,A" matches A and C. Part of the right
    // choices is still wrong.
    return given.split(',').toSorted().join() === right.toSorted().join() ? 'right' : 'wrong'
  })
  const count = (wanted: string) => outcomes.filter((outcome) => outcome === wanted).length
  // 3725 seconds become 1 hour, 2 minutes and 5 seconds. The empty uId is filled in by submit.
  return {
    uId: '',
    totalNum: questions.length,
    unAnswerNum: count('unanswered'),
    correctNum: count('right'),
    wrongNum: count('wrong'),
    hour: Math.floor(seconds / 3600),
    minute: Math.floor(seconds / 60) % 60,
    second: seconds % 60,
  }
}

const submit = (ofWrongOnes: boolean) => (ask: MemberAsk) => {
  const form = required(ask.body, 'id', 'recordId', 'seconds', 'answers')
  const { attempts, wrong } = ask.state.practice
  const attempt = attempts.find(({ id }) => id === form.recordId)
  // An unknown record fails here too, since undefined differs from every member id.
  if (attempt?.memberId !== ask.member.id || attempt.paper.id !== form.id)
    throw new Fault(`answers to a record that "${ask.member.name}" never began`)
  if (attempt.ofWrongOnes !== ofWrongOnes) throw new Fault('handed in by the other address')
  // Handing in twice returns the first report and leaves the wrong set alone.
  if (attempt.report) return attempt.report

  const seconds = Number(form.seconds)
  // Answers may come from a go that was finished on another device, and their time with them.
  const { begunAt } = attempts.find((one) => sameTask(one, attempt))!
  // Written as a negation so that seconds which are not a number fail as well.
  if (!(seconds * 1000 <= ask.now - begunAt))
    throw new Fault(`${form.seconds} seconds of practice are more than have passed`)
  const answers = JSON.parse(form.answers) as Answer[]
  // Starts from a copy of the old set, so questions that are not among the answers keep their
  // place. The member's isFavorite decides what is added or removed, not whether the answer was
  // right.
  const set = new Set(wrong.get(`${ask.member.id} ${form.id}`))
  for (const { questionId, isFavorite } of answers) {
    if (isFavorite) set.add(questionId)
    else set.delete(questionId)
  }
  wrong.set(`${ask.member.id} ${form.id}`, set)
  attempt.report = { ...judged(attempt, answers, seconds), uId: `report-${attempt.id}` }
  return attempt.report
}

const api = '/api/v1/exam/practice/front'

export const routes: Route[] = [
  member('GET', `${api}/list`, ({ query }) =>
    paged(
      practicePapers.map(({ id, name }) => ({ id, name })),
      query,
    ),
  ),
  member('GET', `${api}/error/list`, wrongList),
  member('GET', `${api}/enter`, enter(false)),
  member('GET', `${api}/enter-error`, enter(true)),
  member('POST', `${api}/submit`, submit(false)),
  member('POST', `${api}/submit-error`, submit(true)),
]
