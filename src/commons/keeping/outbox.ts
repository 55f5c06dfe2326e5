import { signedInMember } from '../session/signedInMember'
import { pauseAfter } from './pauses'

/**
 * Sends what waits for the signed-in member and needs no tap. Resolves with whether something still waits
 * that another try may bring through; what was refused isn't such a thing.
 */
export type Sender = () => Promise<boolean>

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
  for (const line of lines) line()
}

/** One kind doesn't wait for another: a slow line may take minutes for one of them. */
export function createLine(load: () => Promise<Sender>): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let failures = 0
  let isSending = false
  let isAskedAgain = false

  async function send(): Promise<void> {
    clearTimeout(timer)
    if (!signedInMember()) return
    if (isSending) {
      isAskedAgain = true
      return
    }
    isSending = true
    isAskedAgain = false
    const isWaiting = await load()
      .then((sender) => sender())
      .catch(() => true)
    isSending = false
    if (isAskedAgain) return send()
    if (isWaiting) timer = setTimeout(() => void send(), pauseAfter(failures++))
  }

  return () => {
    failures = 0
    void send()
  }
}
