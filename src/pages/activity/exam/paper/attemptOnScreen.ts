import { pause } from '@/commons/keeping/pauses'
import { showFault } from '@/commons/keeping/faults'
import { sendKept } from '@/commons/keeping/outbox'
import { isRefusal } from '@/commons/network/http'
import type { Attempt, Screen } from '@/store/activity/answers/attempt'
import type { HandInReason } from '@/store/activity/answers/keptParts'
import { timesOf } from '@/store/activity/answers/ending'
import { openPaperAttempt } from '@/store/activity/answers/examSender'
import type { ExamPaperReply, ExamQuestionType, PaperQuestion } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { type Clock, startClock } from './clock'

/* What ties an attempt to the paper that shows it, and needs no screen to be tried. */

const MINUTE = 60_000
const DAY = 86_400_000
const SPREAD = 3000

export interface Opened {
  attempt: Attempt
  /** The server was never told of it. */
  isNew: boolean
  /** Another device has answered since. */
  isOther: boolean
}

/** The learner's earlier answers can't be read yet. */
export class Unread extends Error {}

/** Goes on with the attempt of a paper that has just arrived, or begins it. */
export async function openAttemptOf(
  examId: Id,
  exam: ExamPaperReply,
  questions: PaperQuestion[],
): Promise<Opened> {
  const { id, lastSubmitTime, lastCacheTime } = exam.examRecord
  const attempt = await openPaperAttempt(id)
  const isNew = !lastSubmitTime
  const about = aboutOf(exam, questions, attempt.about?.endTime)
  await attempt.begin({ ...about, examId }, isNew)
  const isOther =
    (!isNew || attempt.isKnown()) && (await readAnswers(attempt, isNew, lastCacheTime))
  return { attempt, isNew, isOther }
}

/**
 * A paper must never look blank because its earlier answers can't be read, nor be answered over newer ones from
 * elsewhere. Who has none to list may refuse to, and holds up nobody.
 */
async function readAnswers(
  attempt: Attempt,
  isNew: boolean,
  lastSaved?: number | null,
): Promise<boolean> {
  // Where they couldn't be read just now, that needs no second try if nobody else has saved any.
  if (attempt.isUnread() && attempt.hasSavedLast(lastSaved)) return false
  try {
    return await attempt.read()
  } catch (failure) {
    showFault(failure)
    const isBlank = !isNew && !attempt.isKnown()
    if ((isBlank || attempt.isUnread()) && !isRefusal(failure)) throw new Unread()
    return false
  }
}

function aboutOf(exam: ExamPaperReply, questions: PaperQuestion[], known = 0) {
  const currentTime = exam.examRecord.currentTime || Date.now()
  const limit = exam.duration ? currentTime + exam.duration * MINUTE : exam.endTime
  // Opened again, a paper that names no end doesn't begin anew.
  const end = known > currentTime ? known : limit
  // Without any end it isn't over when it opens.
  const endTime = exam.examRecord.endTime || end || currentTime + DAY
  const parts = questions.map((question) => question.subs ?? [question])
  const idsOf = (...types: ExamQuestionType[]) =>
    parts.flat().flatMap(({ id, type }) => (types.includes(type) ? [String(id)] : []))
  return {
    name: exam.name,
    ...timesOf({ currentTime, endTime }),
    questions: parts.map((group) => group.map(({ id }) => String(id))),
    texts: idsOf(4, 5),
    numbers: idsOf(1),
    openedAt: Date.now(),
  }
}

interface Listeners extends Omit<Screen, 'now' | 'onMoved'> {
  onMinutesLeft(minutes: number): void
  onOver(): void
}

/** Lets the attempt's time run: the clock and the attempt tell each other what they hear of it. */
export function runAttempt(
  attempt: Attempt,
  currentTime: number,
  { onMinutesLeft, onOver, ...screen }: Listeners,
): { clock: Clock; hide: () => void } {
  let clock: Clock | undefined
  const hide = attempt.show({
    ...screen,
    now: () => clock?.now() ?? Date.now(),
    onMoved: (time) => clock?.align(time),
    onOutcome(outcome) {
      screen.onOutcome(outcome)
      // The learner's own hand-in didn't go through, and meanwhile the time was up.
      if (outcome.end && clock?.duration.value === 0) onOver()
    },
  })
  clock = startClock(currentTime, () => attempt.about?.endTime, {
    onMinutesLeft,
    onOver,
    // The server knows how late it really is.
    onJump: () => void attempt.readTimes().catch(showFault),
    async onTimeLeft() {
      await attempt.resume()
      // The server may have the paper already.
      if (attempt.parts.handIn) await sendSoon()
    },
  })
  return { clock, hide }
}

/** Not all learners of an exam at the same moment. */
async function sendSoon(): Promise<void> {
  await pause(SPREAD * Math.random())
  sendKept()
}

export async function handIn(attempt: Attempt, why: HandInReason): Promise<void> {
  void attempt.decide(why)
  if (why === 'time') await sendSoon()
  else sendKept()
}
