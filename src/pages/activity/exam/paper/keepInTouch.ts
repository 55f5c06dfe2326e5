import { showFault } from '@/commons/keeping/faults'
import { sendKept } from '@/commons/keeping/outbox'
import type { Attempt } from '@/store/activity/answers/attempt'

const MINUTE = 60_000

/**
 * What a phone sends and asks by itself while a paper is open. All learners of an exam begin and end at the same
 * moment: each phone has moments of its own.
 */
export function keepInTouch(attempt: Attempt) {
  const timers = new Set<ReturnType<typeof setTimeout>>()
  function after(delay: number, act: () => void): void {
    const timer = setTimeout(() => (timers.delete(timer), act()), delay)
    timers.add(timer)
  }

  const period = MINUTE * (1 + Math.floor(3 * Math.random()))
  function save(): void {
    if (!attempt.isResting) sendKept()
    after(period, save)
  }
  after(period - MINUTE * Math.random(), save)

  /** What the exam's line can't tell: whether the end was moved before it opened. */
  function askForEnd(): void {
    const soon = Math.min(attempt.timeLeft / 2, 5 * MINUTE)
    const ask = () =>
      attempt.readTimes().catch((failure) => {
        showFault(failure)
        askForEnd()
      })
    if (soon > 1000) after(soon * Math.random(), () => void ask())
  }

  return {
    after,
    askForEnd,
    /** The hand-in arrives after the end, when a server may take no answers any more. */
    saveLast: () => after(MINUTE / 2 + (MINUTE / 3) * Math.random(), sendKept),
    stop(): void {
      for (const timer of timers) clearTimeout(timer)
    },
  }
}
