/** No screen uses it; the platform knows its name. */

import { listenAppStateToggle, removeListenAppStateToggle } from './instanceManager'

interface CountDown {
  remaining: number
  onTick: (seconds: number) => void
  timer?: ReturnType<typeof setTimeout>
  pausedAt?: number | undefined
}

let current: CountDown | undefined

/** Counts seconds down, those in the background included. One countdown runs app-wide. */
export function startCountDown(seconds: number, onTick: (seconds: number) => void): void {
  if (current) return
  const countDown: CountDown = { remaining: seconds, onTick }
  current = countDown
  listenAppStateToggle(
    () => resume(countDown),
    () => {
      clearTimeout(countDown.timer)
      countDown.pausedAt = Date.now()
    },
  )
  onTick(seconds)
  step(countDown)
}

export function removeCountDown(): void {
  if (!current) return
  clearTimeout(current.timer)
  current = undefined
  removeListenAppStateToggle()
}

function resume(countDown: CountDown): void {
  if (countDown.pausedAt === undefined) return
  countDown.remaining -= Math.floor((Date.now() - countDown.pausedAt) / 1000)
  countDown.pausedAt = undefined
  step(countDown)
}

function step(countDown: CountDown): void {
  // The tick before may have ended it.
  if (current !== countDown) return
  countDown.remaining -= 1
  if (countDown.remaining <= 0) removeCountDown()
  else countDown.timer = setTimeout(() => step(countDown), 1000)
  countDown.onTick(countDown.remaining)
}
