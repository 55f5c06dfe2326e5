import { getLocalBackendUrl } from '../addresses/globalMethods'
import { switchedSite } from '@/commons/addresses/switchedSite'
import { settings } from '../session/settings'
import { pauseAfter } from '../keeping/pauses'

export interface SocketOptions {
  /** Under the API root, with its query. */
  path: string
  /** After every connection, the repeated ones included. */
  onOpen?: (socket: Socket) => void
  onMessage: (text: string) => void
  /** What is sent to keep the line alive. */
  heartbeat: () => string
  /** Tries again by itself after a broken line too, not only when the server asks for it. */
  persistent?: boolean
  /**
   * Asked before a broken line is opened again, where the server takes that for a client that goes on. False
   * leaves it closed for good; when it rejects, the line asks again later.
   */
  mayReturn?: (() => Promise<boolean>) | undefined
}

export interface Socket {
  /** Answers whether the line was open. */
  send: (text: string) => boolean
  /** Whether the server answers now: all that it has said on this line before is heard then. */
  answers: () => Promise<boolean>
  /** Connects at once where no line is open or on its way, unless the server has asked for a pause. */
  wake: () => void
  close: () => void
}

const HEARTBEAT = 10_000
const SILENCE = 5_000
const LONGEST_PAUSE = 60_000

const TRY_AGAIN_LATER = 1013
/** Server going away, no closing word at all, server restarting. */
const BROKEN = [1001, 1006, 1012]

/** A line on which the server speaks by itself. It comes back when the network does, until it is closed. */
export function openSocket(options: SocketOptions): Socket {
  const { onOpen, onMessage, heartbeat, persistent, mayReturn } = options
  const address = socketAddress(options.path)
  let held: WebSocket | undefined
  let pulse: ReturnType<typeof setInterval> | undefined
  let retry: ReturnType<typeof setTimeout> | undefined
  let isBroken = false
  let isToldToWait = false
  let failures = 0
  let lastSent = 0
  let unanswered = 0
  let hasAnswered = false
  /** Who waits for the answer to each heartbeat, in their order. */
  let waiting: ((isAnswered: boolean) => void)[] = []
  let isAsking = false
  let isClosed = false

  function connect() {
    drop()
    const socket = opened(address)
    if (!socket) return
    held = socket
    socket.addEventListener('open', () => {
      if (held !== socket) return
      unanswered = 0
      hasAnswered = false
      pulse = setInterval(beat, HEARTBEAT)
      onOpen?.(self)
    })
    socket.addEventListener('message', ({ data }) => {
      if (held !== socket) return
      unanswered = 0
      hasAnswered = true
      if (data === 'PANG') waiting.shift()?.(true)
      else onMessage(String(data))
    })
    socket.addEventListener('close', ({ code }) => {
      if (held === socket) ended(code)
    })
  }

  function drop() {
    const former = held
    held = undefined
    clearInterval(pulse)
    clearTimeout(retry)
    isBroken = isToldToWait = false
    for (const answer of waiting) answer(false)
    waiting = []
    former?.close()
  }

  function ended(code: number) {
    drop()
    isToldToWait = code === TRY_AGAIN_LATER
    isBroken = BROKEN.includes(code)
    if (isToldToWait || (isBroken && persistent)) returnLater()
  }

  function returnLater() {
    clearTimeout(retry)
    // Not all phones of an exam at the same moment.
    retry = setTimeout(comeBack, pauseAfter(failures++, { first: 1000, longest: LONGEST_PAUSE }))
  }

  function comeBack() {
    if (!mayReturn) return connect()
    if (isAsking) return
    isAsking = true
    const former = held
    mayReturn()
      .then((may) => {
        isAsking = false
        if (held !== former || isClosed) return
        if (may) connect()
        else self.close()
      })
      .catch(() => {
        isAsking = false
        if (!isClosed) returnLater()
      })
  }

  function beat() {
    failures = 0
    // A phone that changes its network may never learn that the old line is dead.
    if (hasAnswered && unanswered >= 2) return comeBack()
    if (Date.now() - lastSent > SILENCE) ping()
  }

  function ping(onAnswer = (_isAnswered: boolean) => {}) {
    if (!self.send(heartbeat())) return onAnswer(false)
    unanswered++
    waiting.push(onAnswer)
  }

  const comeBackSooner = () => {
    if (isBroken && !document.hidden) comeBack()
  }

  const self: Socket = {
    send(text) {
      if (held?.readyState !== WebSocket.OPEN) return false
      held.send(text)
      lastSent = Date.now()
      return true
    },
    answers: () =>
      new Promise((resolve) => {
        setTimeout(resolve, SILENCE, false)
        ping(resolve)
      }),
    wake() {
      if (!held && !isToldToWait) connect()
    },
    close() {
      isClosed = true
      window.removeEventListener('online', comeBackSooner)
      document.removeEventListener('visibilitychange', comeBackSooner)
      drop()
    },
  }
  window.addEventListener('online', comeBackSooner)
  document.addEventListener('visibilitychange', comeBackSooner)
  connect()
  return self
}

/** An address that the browser refuses must not take the screen down with it. */
function opened(address: string): WebSocket | undefined {
  try {
    return new WebSocket(address)
  } catch (error) {
    console.warn('no socket', (error as Error).name)
    return undefined
  }
}

function socketAddress(path: string): string {
  const backEnd = switchedSite(getLocalBackendUrl())
  const [, host = window.location.host] = backEnd.split('://')
  return [`${window.deployment.socketScheme}:/`, host, settings().global.urlRoot + path].join('/')
}
