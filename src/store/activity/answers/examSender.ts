import { keptObjects } from '@/commons/keeping/work'
import { type Sender, sendKept } from '@/commons/keeping/outbox'
import { messageBox, toast } from '@/commons/screen/feedback'
import { overtaken } from '@/commons/screen/visits'
import { loadTexts, texts } from '@/i18n'
import { type Id, sameId } from '../../records'
import { type Attempt, openAttempt } from './attempt'
import type { Outcome } from './delivery'
import { examBackEnd } from './examBackEnd'
import { takeOldAnswers } from './oldAnswers'

const KEPT_FOR = 90 * 86_400_000

const openExamAttempt = (recordId: Id): Promise<Attempt> => openAttempt(recordId, examBackEnd)

/** The attempt whose paper is being opened. */
export async function openPaperAttempt(recordId: Id): Promise<Attempt> {
  const attempt = await openExamAttempt(recordId)
  await takeOldAnswers(attempt, recordId)
  return attempt
}

/** Every attempt of which this device has kept something for the signed-in member. */
async function keptAttempts(): Promise<Attempt[]> {
  const objects = await keptObjects('exam', sendKept)
  const attempts = await Promise.all(objects.map(([recordId]) => openExamAttempt(recordId!)))
  return attempts.filter(({ about }) => about)
}

/** Sends answers and hand-ins of every attempt, whether its paper is open or not. */
export const sendExams: Sender = async (isPrompted) => {
  const attempts = await keptAttempts()
  const outcomes = await Promise.all(attempts.map((attempt) => deliver(attempt, isPrompted)))
  const pauses = [
    ...outcomes.flatMap(({ isWaiting, after }) => (isWaiting && after ? [after] : [])),
    // Those that nobody has handed in.
    ...attempts.flatMap(({ wakesIn }) => wakesIn ?? []),
  ]
  const isWaiting = outcomes.some((outcome) => outcome.isWaiting)
  return pauses.length ? { isWaiting, after: Math.min(...pauses) } : isWaiting
}

async function deliver(attempt: Attempt, isPrompted: boolean): Promise<Outcome> {
  if (!attempt.isDue()) {
    if (attempt.about!.openedAt < Date.now() - KEPT_FOR) await attempt.forget()
    return {}
  }
  const { name } = attempt.about!
  const outcome = await attempt.deliver(isPrompted)
  const screen = attempt.screen()
  if (screen) screen.onOutcome(outcome)
  else {
    if (outcome.end) overtaken.value++
    void tell(name, outcome)
  }
  return outcome
}

/** What became of a paper that the learner has left. */
async function tell(
  name: string,
  { end, reason, missing = 0, isPassed = false }: Outcome,
): Promise<void> {
  if (!end || (end === 'closed' && !missing && (!reason || isPassed))) return
  await loadTexts().catch(() => {})
  const { exam, paper } = texts.activityStrings
  const ended = end === 'closed' ? 'done' : end
  const told = missing ? 'closed' : ended
  const message = paper.outcomes[told].replace('{0}', name).replace('{1}', String(missing))
  if (told === 'done') return toast(message, 4000)
  await messageBox({ title: exam.point, message, confirm: exam.yesBtn, lasts: true })
}

/**
 * Before a paper is opened, which would begin another attempt where none runs: settles the earlier ones at
 * this exam. Rejects when the back end can't say how they stand.
 */
export async function settleEarlier(examId: Id): Promise<Outcome | undefined> {
  const earlier = await attemptsAt(examId)
  for (const attempt of earlier.filter(({ parts }) => !parts.closed)) {
    const outcome = await attempt.settle()
    const isOver = !outcome.isPassed && (outcome.end === 'done' || outcome.end === 'closed')
    if (isOver || attempt.parts.handIn) return outcome
    if (outcome.end) void tell(attempt.about?.name ?? '', outcome)
  }
  return undefined
}

/** Before a new attempt: the member's earlier ones at this exam are over. What waits still is sent. */
export async function forgetAnswers(examId: Id): Promise<void> {
  for (const attempt of await attemptsAt(examId)) if (!attempt.isDue()) await attempt.forget()
}

const attemptsAt = async (examId: Id): Promise<Attempt[]> =>
  (await keptAttempts()).filter(({ about }) => sameId(about!.examId, examId))
