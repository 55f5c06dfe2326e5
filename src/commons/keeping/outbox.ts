import { signedInMember } from '../session/signedInMember'
import { goOnWith } from './faults'
import { pauseAfter, turnsEndIn } from './pauses'

export interface Next {
  isWaiting: boolean
  /** Milliseconds until the sender wants to be asked again, whether something waits or not. */
  after: number
}

/**
 * Sends what waits for the signed-in member and needs no tap. Resolves with whether something still waits
 * that another try may bring through; what was refused isn't such a thing. It is asked again after growing
 * pauses, unless it names one. `isPrompted`: no pause has ended, but something has happened that may bring it
 * through, or is the last chance.
 */
export type Sender = (isPrompted: boolean) => Promise<boolean | Next>

/** A browser's timers can't wait longer. */
const LONGEST_TIMER = 2 ** 31 - 1

/** A kind of work each. A sender finds what waits by itself, and is asked again until nothing does. */
const senders: (() => Promise<Sender>)[] = [
  () => import('@/store/activity/answers/examSender').then(({ sendExams }) => sendExams),
  () => import('@/store/study/sendStudy').then(({ sendStudy }) => sendStudy),
]

const lines = senders.map(createLine)

/**
 * Sends at once what members left on this device, whatever screen is open: after the start and a sign-in,
 * when the network or the member comes back, and when a screen with such work is left.
 */
export function sendKept(): void {
  for (const line of lines) void line()
}

/** So long does a member who leaves wait for what they did to arrive. */
const FAREWELL = 8000

/** For a sign-out, after which nothing can be sent. Resolves with whether something still waits. */
export function lastSending(): Promise<boolean> {
  const sent = Promise.all(lines.map((line) => line())).then((waits) => waits.some(Boolean))
  const patience = new Promise<boolean>((resolve) => setTimeout(resolve, FAREWELL, true))
  return Promise.race([sent, patience])
}

/** One kind doesn't wait for another: a slow line may take minutes for one of them. */
export function createLine(load: () => Promise<Sender>): () => Promise<boolean> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let failures = 0
  let going: Promise<boolean> | undefined
  let isAskedAgain = false

  async function run(isPrompted: boolean): Promise<boolean> {
    let next: boolean | Next
    let isAsked = isPrompted
    do {
      isAskedAgain = false
      next = await load().then(
        (sender) => sender(isAsked).catch(goOnWith(true)),
        // Its code didn't arrive.
        () => true,
      )
      isAsked = true
    } while (isAskedAgain && signedInMember())
    going = undefined
    const isWaiting = typeof next === 'boolean' ? next : next.isWaiting
    // What a killed page had begun holds the rest up no longer than it must.
    const pause = () => Math.min(pauseAfter(failures++), turnsEndIn())
    const after = typeof next === 'boolean' ? next && pause() : next.after
    if (after !== false) timer = setTimeout(() => void send(false), Math.min(after, LONGEST_TIMER))
    return isWaiting
  }

  function send(isPrompted: boolean): Promise<boolean> {
    clearTimeout(timer)
    if (!signedInMember()) return Promise.resolve(false)
    if (going) isAskedAgain = true
    else going = run(isPrompted)
    return going
  }

  return () => {
    failures = 0
    return send(true)
  }
}
