import type { WebSocket } from 'ws'
import { type Ask, Refusal } from '../kernel/kernel'
import type { Marking } from './marking'
import type { Plan, Seed } from './plans'
import type { Question } from './drafts'
import { papers } from './questions'

export interface Answer {
  answer: string
  /** In hundredths; nothing while it waits for a marker. */
  score: number | null
}

interface Order {
  questionId: string
  order: number
  attrOrder: { attrId: string; order: number }[]
  subsOrder: Order[]
}

export interface Attempt {
  id: string
  examId: string
  memberId: string
  startTime: number
  /** When the time is up; an administrator can move it. */
  endTime: number
  submitTime: number | null
  /** 2: running. 3: handed in, being processed. 5: to be marked. 6: passed. 7: failed. */
  status: number
  score: number | null
  isReset: 0 | 1
  /** By the id of the question, or of the question within a reading. */
  answers: Record<string, Answer>
  order: Order[] | null
  lastSubmitTime: number | null
  lastCacheTime: number | null
  switches: number
  /** The administrator moved the end, and the client may not know it. */
  isExtended: boolean
  /** Every submission that was taken, oldest first. */
  submissions: { type: string; questionIds: string[] }[]
}

export interface SignUp {
  id: string
  /** 1: waits for approval. 2: approved. 3: rejected. 4: withdrawn. */
  status: number
}

/** What a member and an exam have had with each other. */
export interface Standing {
  /** The oldest first. */
  attempts: Attempt[]
  signUp: SignUp | null
  /** The codes were right; holds until the attempt is handed in. */
  isLetIn: boolean
}

export interface ExamState {
  plans: Plan[]
  /** By member and exam. */
  standings: Map<string, Standing>
  /** The open channel of each running paper, by member and exam. */
  channels: Map<string, WebSocket>
  markings: Marking[]
  /** Answers of a submission whose `lastCacheTime` is older than that of the last one are left out. */
  ignoresOlder: boolean
}

export const MINUTE = 60_000

const DAY = 24 * 60 * MINUTE

/** The questions that are answered one by one: those of a reading in place of the reading. */
export const single = (questions: Question[]): Question[] =>
  questions.flatMap((one) => (one.subs.length ? one.subs : [one]))

const isMarkedByHand = ({ type }: Question) => type === 4 || type === 5

const shuffled = (count: number, salt: number): number[] =>
  Array.from({ length: count }, (_, place) => place).toSorted(
    (one, other) => ((one * 7 + salt) % 11) - ((other * 7 + salt) % 11) || one - other,
  )

const orderOf = (questions: Question[], salt: number): Order[] => {
  const places = shuffled(questions.length, salt)
  return questions.map(({ id, questionAttrCopys, subs }, place) => {
    const options = shuffled(questionAttrCopys.length, salt + place)
    return {
      questionId: id,
      order: places[place]!,
      attrOrder: questionAttrCopys.map((option, at) => ({
        attrId: option.id,
        order: options[at]!,
      })),
      subsOrder: orderOf(subs, salt + 1),
    }
  })
}

const orderFor = ({ order }: Attempt, { id }: Question) =>
  order?.find(({ questionId }) => questionId === id)

/** The right order by the letters that the member sees: their places travel. */
function rightOrder({ questionAttrCopys }: Question, order: Order | undefined): string {
  const placeOf = ({ id, name }: { id: string; name: string }) =>
    order?.attrOrder.find(({ attrId }) => attrId === id)?.order ?? Number(name)
  return questionAttrCopys
    .toSorted((one, other) => Number(one.type) - Number(other.type))
    .map(placeOf)
    .join('|')
}

function isRight(question: Question, answer: string, order: Order | undefined): boolean {
  const { type, questionAttrCopys } = question
  if (type === 8) return rightOrder(question, order) === answer
  if (type === 3) return questionAttrCopys[0]!.value === answer
  const right = questionAttrCopys.flatMap((option) => (option.type === '0' ? option.name : []))
  return answer.split(',').toSorted().join() === right.toSorted().join()
}

/** Scores what needs no marker; the attempt is over once nothing waits for one. */
export function grade(attempt: Attempt, { paper, passScore }: Plan): void {
  for (const question of single(papers[paper])) {
    const given = attempt.answers[question.id]
    if (!given || isMarkedByHand(question)) continue
    given.score = isRight(question, given.answer, orderFor(attempt, question)) ? question.score : 0
  }
  const given = Object.values(attempt.answers).filter(({ answer }) => answer !== '')
  if (given.some(({ score }) => score === null)) {
    Object.assign(attempt, { status: 5, score: null })
    return
  }
  const score = given.reduce((sum, one) => sum + one.score!, 0)
  Object.assign(attempt, { score, status: score >= passScore * 100 ? 6 : 7 })
}

export function addAttempt(
  { attempts }: Standing,
  plan: Plan,
  memberId: string,
  startTime: number,
): Attempt {
  const number = attempts.length + 1
  const attempt: Attempt = {
    id: `${plan.id}-${memberId}-${number}`,
    examId: plan.id,
    memberId,
    startTime,
    endTime: startTime + plan.duration * MINUTE,
    submitTime: null,
    status: 2,
    score: null,
    isReset: 0,
    answers: {},
    order: plan.isShuffled ? orderOf(papers[plan.paper], number) : null,
    lastSubmitTime: null,
    lastCacheTime: null,
    switches: 0,
    isExtended: false,
    submissions: [],
  }
  attempts.push(attempt)
  return attempt
}

/** What members wrote, by question. */
const WRITTEN: Record<string, string> = {
  'security-8': '内部@answer@机密',
  'security-9': '先确认对方身份和授权范围，再通过公司认可的渠道传输，并在项目结束后收回权限。',
  'security-10-1': '先退出所有设备并修改密码，再联系服务台核实这次登录。',
  'safety-5': '预防为主@answer@综合治理',
  'safety-6':
    '二号仓东侧通道常堆放待退的托盘，行人只能走叉车道。先清空通道并拉上警戒带，本月内划出人车分道，由库区主管每天检查。',
  'safety-7-2': '划出人行道，托盘当天清走，转角加装广角镜，叉车装上倒车报警。',
}

function answerTo(attempt: Attempt, question: Question, isRight: boolean): string {
  const { id, type, questionAttrCopys } = question
  if (type === 3) return isRight === (questionAttrCopys[0]!.value === '1') ? '1' : '0'
  if (type === 4) return isRight ? WRITTEN[id]! : WRITTEN[id]!.split('@answer@')[0]!
  if (type === 5) return WRITTEN[id]!
  if (type === 8) return isRight ? rightOrder(question, orderFor(attempt, question)) : '0|1'
  const names = questionAttrCopys.flatMap(({ name, type: mark }) =>
    (mark === '0') === isRight ? name : [],
  )
  return type === 1 ? names[0]! : names.join()
}

/** An attempt as somebody could have made it: most answers right for a pass, few for a failure. */
function seedAttempt(standing: Standing, plan: Plan, memberId: string, seed: Seed, start: number) {
  const attempt = addAttempt(standing, plan, memberId, start)
  attempt.isReset = seed.isReset ?? 0
  if (seed.status === 2) return
  const wrongOnes = seed.status === 7 ? 2 : 6
  for (const [place, question] of single(papers[plan.paper]).entries()) {
    const isRight = place % wrongOnes !== 1 && (seed.status !== 7 || place > 1)
    const answer = answerTo(attempt, question, isRight)
    attempt.answers[question.id] = { answer, score: isMarkedByHand(question) ? null : 0 }
    if (isMarkedByHand(question) && seed.status > 5)
      attempt.answers[question.id]!.score = question.score * (seed.status === 7 ? 0.25 : 0.8)
  }
  grade(attempt, plan)
  const submitTime = start + Math.min(plan.duration, 47) * MINUTE
  const score = seed.status > 5 ? attempt.score : null
  Object.assign(attempt, { status: seed.status, score, submitTime, lastSubmitTime: submitTime })
}

export function planOf({ state }: Ask, id: string | undefined): Plan {
  const plan = state.exam.plans.find((one) => one.id === id)
  if (!plan) throw new Refusal(30135, `no exam ${id}`)
  return plan
}

/** Whoever has been here before finds each exam in the state that its plan describes. */
const hasPast = ({ state }: Ask, examId: string, memberId: string) =>
  memberId === 'member-1' ||
  state.exam.markings.some((one) => one.examId === examId && one.memberId === memberId)

/** What a member and an exam have had with each other so far. */
export function standingOf(ask: Ask, plan: Plan, memberId: string): Standing {
  const { state, now } = ask
  const key = `${memberId} ${plan.id}`
  const known = state.exam.standings.get(key)
  if (known) return known
  const { seeds, signedUp } = hasPast(ask, plan.id, memberId) ? plan : { seeds: [], signedUp: 0 }
  const standing: Standing = {
    attempts: [],
    signUp: signedUp ? { id: `sign-${plan.id}-${memberId}`, status: signedUp } : null,
    isLetIn: false,
  }
  const latest = Math.min(now, plan.endTime) - 60 * MINUTE
  for (const [place, seed] of seeds.entries()) {
    const isRunning = seed.status === 2
    const start = isRunning ? now - 2 * MINUTE : latest - (seeds.length - 1 - place) * 3 * DAY
    seedAttempt(standing, plan, memberId, seed, start)
  }
  state.exam.standings.set(key, standing)
  return standing
}

export const isRunning = (attempt: Attempt | undefined): attempt is Attempt =>
  Boolean(attempt && !attempt.submitTime && !attempt.isReset)

/** Finds an attempt by its id, whoever made it. */
export function attemptOf(ask: Ask, id: string | undefined): { attempt: Attempt; plan: Plan } {
  for (const { attempts } of ask.state.exam.standings.values()) {
    const attempt = attempts.find((one) => one.id === id)
    if (attempt) return { attempt, plan: planOf(ask, attempt.examId) }
  }
  throw new Refusal(30148, `no attempt ${id}`)
}
