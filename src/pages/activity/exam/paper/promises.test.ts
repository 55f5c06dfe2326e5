/*
 * Checks over random sittings that whatever the member of an exam is told turns out true. One
 * seeded dice decides the network's troubles, the member's acts and the page's own random delays,
 * so a seed repeats its sitting. Pages start on a phone or a computer, each with its own disk and
 * storage, against one demo server. Messages on the screen are caught and judged at the moment
 * they appear, the clock after each act, and the stored answers at the end. A second test cuts the
 * line shortly before the end and expects the held-up answers to arrive.
 */
import { expect, test, vi } from 'vitest'
import { createState, routes } from '../../../../../demo/exam'
import { isRunning } from '../../../../../demo/exam/attempts'
import { type MemberAsk, Refusal, find, open, textFields } from '../../../../../demo/kernel/kernel'
import { inSecondForm } from '../../../../../demo/kernel/secondForm'
import { dice } from '../../../../../demo/kernel/dice'
import { inRowsOf } from '../../../../../tests/disk'
import type { Rows } from '@/commons/keeping/rows'
import type { Attempt } from '@/store/activity/answers/attempt'
import type { End } from '@/store/activity/answers/delivery'

/** What became of a paper, as its member reads it. */
const member = vi.hoisted(() => ({ hear: (_end: string | undefined) => {} }))
vi.mock('@/i18n', () => {
  const words = new Proxy({}, { get: () => '' })
  // Each outcome's text is its own key, so a message on the screen can be looked up in the table
  // of what is true.
  const outcomes = new Proxy({}, { get: (_, end) => String(end) })
  const activityStrings = { exam: words, paper: { outcomes } }
  return { loadTexts: async () => {}, loadCommonTexts: async () => {}, texts: { activityStrings } }
})
vi.mock('@/commons/screen/feedback', () => ({
  // Looked up at each call, as every sitting puts its own listener in place.
  toast: async (text: string) => member.hear(text),
  messageBox: async ({ message }: { message: string }) => member.hear(message),
}))
vi.mock('@/commons/storage/mirror', () => ({ mirrorSoon: () => {} }))
vi.mock('@/store/study/sendStudy', () => ({ sendStudy: async () => false }))

const SECOND = 1000
const MINUTE = 60 * SECOND
const EXAM = 'exam-4'
const ESSAY = 'lean-99'
const ADA = { id: 'ada', name: 'ada' } as MemberAsk['member']

type Roll = ReturnType<typeof dice>

/** The last one tells of an extension by the line and the answer to a save alone. */
const FORMS = ['first', 'second', 'names the planned end'] as const
/** What stands before the platform, and keeps back whatever looks like an attack. */
const FIREWALLS = [undefined, undefined, 'says no', 'breaks the line'] as const
const ATTACK = 'SELECT'
const WAYS = ['arrives', 'arrives', 'arrives', 'is lost', 'drops', 'fails', 'is late'] as const
const serverClock = open('GET', '/api/v1/system/setting/time', ({ now }) => now)
const moment = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** The demo's exams, where requests and answers get lost. */
function createServer(roll: Roll, form: (typeof FORMS)[number]) {
  const exam = createState()
  const state = { exam, records: { studies: [] } } as unknown as MemberAsk['state']
  const server = {
    isReliable: false,
    isOutOfReach: false,
    /** As in a tunnel: nothing fails, and nothing answers. */
    isSilent: false,
    firewall: undefined as (typeof FIREWALLS)[number],
    attempts: () => exam.standings.get(`${ADA.id} ${EXAM}`)?.attempts ?? [],
    /** The exam's line: since when it is open, and when the last word on it is heard. */
    line: { openSince: 0, heardAt: 0 },
    /** The answer to a save has told of another end. */
    onMoved: (_endTime: number) => {},
    fetch,
  }

  function answer(method: string, url: string, body: unknown): object {
    const { pathname, searchParams } = new URL(url)
    const path = pathname.replace(/\/{2,}/g, '/')
    const { route, params } = find([...routes, serverClock], path, method)!
    const asked = { method, path, params, query: Object.fromEntries(searchParams) }
    const form = { body: textFields(body instanceof URLSearchParams ? body : []) }
    // Seven minutes ahead of the device, so the two clocks can't be confused unnoticed.
    const now = Date.now() + 7 * MINUTE
    const ask = { ...asked, ...form, member: ADA, state, now } as MemberAsk
    return { ask, plain: route.handler(ask) }
  }

  // Under the old form the paper and time replies name the planned end, start plus 120 minutes,
  // whatever was added since; only the other ways tell of an extension.
  function written(method: string, url: string, body: unknown): string {
    const { ask, plain } = answer(method, url, body) as { ask: MemberAsk; plain: object }
    if (form === 'second') return JSON.stringify(inSecondForm(ask, plain))
    const isOld = form !== 'first' && /exam-paper|over-exam-time/.test(url)
    const planned = () => server.attempts()[0]!.startTime + 120 * MINUTE
    return JSON.stringify(plain, (name, value: unknown) =>
      isOld && name === 'endTime' ? planned() : value,
    )
  }

  /** A list of answers that fails for long is done without: then nobody can tell which one is newer. */
  let unlisted = 0
  function fails(url: string): boolean {
    if (!url.includes('answer-record')) return true
    // Counts 1, 2, 0: two failures drawn for the list do fail, the third goes through. Other
    // requests fail each time.
    unlisted = (unlisted + 1) % 3
    return unlisted > 0
  }

  async function fetch(url: string, { method = 'GET', body, signal }: RequestInit = {}) {
    const chance = server.isOutOfReach ? 'drops' : WAYS[roll(WAYS.length)]
    // Reliable wins over out of reach, so the last part of a sitting gets through even if the line
    // was cut before.
    const way = server.isReliable ? 'arrives' : chance
    // Ends only when the caller aborts. A request begun in the silence hangs on after the line is
    // back, so nothing arrives unless the sender gives up and tries again.
    if (server.isSilent) await new Promise((_, fail) => signal!.addEventListener('abort', fail))
    await moment(roll(SECOND))
    // Stands before the handler and heeds no reliability: an essay with the word in it never
    // reaches the server, at the end of a sitting either.
    if (server.firewall && String(body).includes(ATTACK)) {
      if (server.firewall === 'says no') return new Response('<html>405', { status: 405 })
      throw new TypeError('connection reset')
    }
    if (way === 'drops') throw new TypeError('no network')
    if (way === 'fails' && fails(url)) return new Response('{"errorCode":2}', { status: 500 })
    let reply: Response
    try {
      reply = new Response(written(method, url, body))
    } catch (error) {
      const { errorCode, status } = error as Refusal
      reply = new Response(JSON.stringify({ errorCode }), { status })
    }
    const { status, endTime } = ((await reply.clone().json()) ?? {}) as Record<string, unknown>
    const isMoved = Number(status) === 3
    const attempt = server.attempts().at(-1)!
    // Until the client has heard it, it is told again.
    if (isMoved) attempt.isExtended = true
    await moment(way === 'is late' ? 25 * SECOND : roll(SECOND))
    if (way === 'is lost' || signal?.aborted) throw new TypeError('no answer')
    if (isMoved) {
      // The flag falls only once the answer has arrived, and only if it named the latest end. If
      // it said 130 and the end was moved to 140 on the way, the flag stays for the next save.
      attempt.isExtended = attempt.endTime !== Number(endTime)
      server.onMoved(Number(endTime))
    }
    return reply
  }
  return server
}
type Server = ReturnType<typeof createServer>

/** What outlives a page. */
interface Device {
  disk: Rows
  storage: Record<string, string>
}
const newDevice = (): Device => ({ disk: new Map(), storage: {} })
/**
 * The device whose storage now lies in localStorage.
 */
let running = newDevice()

async function startPage(server: Server, device: Device) {
  const now = Date.now()
  // It sets the clock back as well.
  vi.clearAllTimers()
  // No timer is left to fire; this only brings the time back to where it was, or the exam would
  // gain minutes with each new page.
  vi.advanceTimersByTime(now - Date.now())
  vi.resetModules()
  // Put away before the next device's storage is read: after a kill both are the same device, and
  // would otherwise get back an old copy.
  running.storage = { ...localStorage }
  localStorage.clear()
  Object.assign(localStorage, device.storage)
  running = device
  vi.stubGlobal('fetch', server.fetch)
  vi.doMock('@/commons/keeping/rows', () => ({ inRows: inRowsOf(device.disk) }))
  const { rootVm } = await import('@/commons/session/setVm')
  const session = { $store: { state: { login: { isLogin: true } } } }
  Object.assign(rootVm, session, { global: { currentUser: ADA } })
  const { configureHttp } = await import('@/commons/network/http')
  configureHttp({ root: 'https://learn.example.com/' })
  const { settleEarlier } = await import('@/store/activity/answers/examSender')
  const { getExamBasicAction, getExamPaper } = await import('@/store/activity/examPaperActions')
  const { questionsOf, toPaper } = await import('@/store/activity/examPaper')
  const { sendKept } = await import('@/commons/keeping/outbox')
  const { handIn, openAttemptOf, runAttempt } = await import('./attemptOnScreen')
  const { keepInTouch } = await import('./keepInTouch')
  sendKept()

  /** From the exam's own screen, which offers no paper that was handed in. */
  async function openPaper() {
    const { examRecord } = await getExamBasicAction(undefined, EXAM)
    // Nothing to open, and the caller takes undefined for no paper.
    if (examRecord?.submitTime) return undefined
    const outcome = await settleEarlier(EXAM)
    // Something was settled from an earlier page: the member hears of it and gets no paper this
    // time.
    if (outcome) return member.hear(outcome.end)
    const exam = await getExamPaper(undefined, { mode: 'answer', examId: EXAM })
    const { attempt } = await openAttemptOf(EXAM, exam, questionsOf(toPaper(exam).lists))
    // The callbacks use touch, which is declared further down, so none that needs it may be called
    // before this returns.
    const { clock, hide } = runAttempt(attempt, Number(exam.examRecord.currentTime), {
      inUse: () => [],
      onMinutesLeft: (minutes) => void (minutes === 1 && touch.saveLast()),
      onOver: () => void (attempt.handInState === 'open' && handIn(attempt, 'time')),
      onOther() {},
      onOutcome: ({ end }) => member.hear(end),
      // Waits for a word still on its way, but for five seconds at most. Heard in 3 seconds, it
      // waits 3 and names the opening; if 8 seconds away, it waits 5 and answers undefined, as it
      // does when out of reach.
      async lineOpenSince() {
        const rest = server.line.heardAt - performance.now()
        await moment(Math.min(Math.max(rest, 0), 5 * SECOND))
        return server.isOutOfReach || rest > 5 * SECOND ? undefined : server.line.openSince
      },
    })
    const touch = keepInTouch(attempt)
    function openLine() {
      // Set before the question for the end, which covers what was moved while no line was open.
      server.line.openSince = performance.now()
      touch.askForEnd()
    }
    openLine()
    return {
      attempt,
      openLine,
      named: Number(exam.examRecord.endTime),
      handIn: () => handIn(attempt, 'learner'),
      leave: () => (touch.stop(), clock.stop(), hide(), sendKept()),
    }
  }
  return { openPaper, sendKept }
}

/**
 * Somebody sits an exam on a phone and now and then on a computer, hands in and looks again; the phone is killed
 * and out of reach, and an administrator gives more time.
 */
async function sit(seed: number) {
  const roll = dice(seed)
  // The page's own random delays come from the same dice, or a failing seed could not be played
  // again.
  vi.spyOn(Math, 'random').mockImplementation(() => roll(1000) / 1000)
  const server = createServer(roll, FORMS[seed % FORMS.length]!)
  server.firewall = FIREWALLS[roll(FIREWALLS.length)]
  const steps: string[] = [`${seed}`, server.firewall ?? 'no firewall']
  const devices = { phone: newDevice(), computer: newDevice() }
  let page = await startPage(server, devices.phone)
  let paper = undefined as Awaited<ReturnType<typeof page.openPaper>>
  // The newest answer to each question as the member wrote it, to be compared with what the server
  // holds.
  const given: Record<string, string> = {}
  // Makes each answer different from all before, so an old one that overwrites a newer one is
  // noticed.
  let count = 0
  /** The end that the member knows of; on this phone, and on any device. */
  let shown = 0
  let told = 0
  /** They have handed in, and nobody has told them otherwise. */
  let isHandedIn = false
  const attempt = () => server.attempts().at(-1)!
  function tell(endTime: number): void {
    shown = Math.max(shown, endTime)
    told = Math.max(told, endTime)
  }
  // Judged by the latest essay: writing it anew without the word lets it pass again.
  const isStopped = () => Boolean(server.firewall && given[ESSAY]?.includes(ATTACK))
  server.onMoved = (endTime) => void (paper && tell(endTime))
  member.hear = (end) => {
    if (!end) return
    steps.push(`"${end}"`)
    const isOver = !isRunning(attempt())
    // When each message may be shown. That the paper is closed holds only once the attempt has
    // ended; that it is early, only while it runs and no hand-in stands; that there are answers
    // from elsewhere, only after the computer wrote lean-2.
    const isTrue: Record<End, boolean> = {
      done: isOver,
      closed: isOver,
      early: !isOver && !isHandedIn,
      elsewhere: 'lean-2' in given,
      refused: isStopped(),
    }
    expect(isTrue[end as End], `${steps.join(', ')}`).toBe(true)
    // Either message tells the member that the hand-in didn't stand, so from here on they may not
    // be counted as done.
    if (end === 'elsewhere' || end === 'refused') isHandedIn = false
  }

  async function enter() {
    if (paper) return
    steps.push('opens')
    const opening = page.openPaper().catch(() => undefined)
    const patience = moment(5 * MINUTE) as Promise<undefined>
    await vi.advanceTimersByTimeAsync(5 * MINUTE)
    paper = await Promise.race([opening, patience])
    if (paper) tell(paper.named)
    // With a firewall each opening starts with the essay, except while the network is reliable,
    // when the computer is used and at the end.
    if (server.firewall && !server.isReliable) write()
  }
  function hear(by: number, from: Attempt) {
    if (paper?.attempt !== from) return
    // A save may have told of this extension before the line does; the server's end keeps it from
    // being added twice.
    tell(Math.min(shown + by, attempt().endTime))
    void from.extend(by)
    setTimeout(() => void from.readTimes().catch(() => {}), roll(10) * SECOND)
  }
  async function extend() {
    const delay = roll(10) * SECOND
    for (let times = 1 + roll(2); times > 0; times--) {
      const by = (5 + roll(20)) * MINUTE
      const listener = !server.isOutOfReach && paper?.attempt
      attempt().endTime += by
      attempt().isExtended ||= !listener || roll(2) === 0
      steps.push(`+${by / MINUTE}${listener ? ' by the line' : ''}`)
      if (listener) {
        // Tells lineOpenSince how long a word is still on its way.
        server.line.heardAt = performance.now() + delay
        setTimeout(hear, delay, by, listener)
      }
      if (roll(2)) give()
      page.sendKept()
      await vi.advanceTimersByTimeAsync(roll(2 * SECOND))
    }
    await vi.advanceTimersByTimeAsync(MINUTE)
  }
  function give(question = 'lean-1', words = '') {
    if (paper?.attempt.handInState !== 'open') return
    given[question] = words + String(++count)
    steps.push(`${question}=${given[question]}`)
    void paper.attempt.give(question, given[question])
  }
  function write() {
    give(ESSAY, roll(2) ? ATTACK : '')
    if (roll(2)) give()
  }
  function leave() {
    steps.push('leaves')
    paper?.leave()
    paper = undefined
  }
  async function start(device: keyof typeof devices) {
    steps.push(`starts the ${device}`)
    // The page is dropped, not left: nothing is stopped or sent by it, and its unsent answers live
    // on only in the device's rows.
    paper = undefined
    page = await startPage(server, devices[device])
  }
  const kill = () => start('phone')
  function cut() {
    server.isOutOfReach = !server.isOutOfReach
    steps.push(server.isOutOfReach ? 'loses the line' : 'has a line')
    if (server.isOutOfReach) return
    // As the exam's line does before it opens again.
    void paper?.attempt.read().catch(() => {})
    // Opened after the answers are asked for, so a new opening time and a new question for the end
    // go with each return of the line.
    paper?.openLine()
    page.sendKept()
  }
  /** Often just as the line goes, and then looks what became of it. */
  async function handIn() {
    if (paper?.attempt.handInState !== 'open') return
    // In two of three cases the line goes just before the hand-in, which then has to wait on the
    // device.
    if (!server.isOutOfReach && roll(3)) cut()
    steps.push('hands in')
    // Set before the call, because the outcome may be told while time advances and is judged by
    // this flag.
    isHandedIn = true
    void paper.handIn()
    await vi.advanceTimersByTimeAsync(roll(20) * SECOND)
    if (!roll(3)) return
    leave()
    if (server.isOutOfReach && roll(3)) cut()
    await enter()
  }
  async function goOnElsewhere() {
    const { isExtended } = attempt()
    // The computer may show an end that the phone hasn't heard of. If the phone knew 120 and the
    // computer showed 130, shown returns to 120 for the phone's clock, while told stays at 130 for
    // the final check.
    const known = shown
    server.isReliable = true
    await start('computer')
    await enter()
    give('lean-2')
    if (roll(2)) give()
    leave()
    await vi.advanceTimersByTimeAsync(MINUTE)
    server.isReliable = false
    await start('phone')
    // Each device is told.
    attempt().isExtended ||= isExtended
    shown = known
  }

  while (!server.attempts().length) await enter()
  const acts = [extend, extend, give, give, leave, kill, enter, enter, cut, handIn, goOnElsewhere]
  // More essays and hand-ins, as the two together are what the firewall puts to the test.
  if (server.firewall) acts.push(write, write, handIn)
  for (let step = 0; step < 16 && isRunning(attempt()); step++) {
    await acts[roll(acts.length)]!()
    // Half of the pauses are shorter than a minute, so acts also fall into the middle of a request
    // or its retry.
    await vi.advanceTimersByTimeAsync(roll(2) ? roll(MINUTE) : roll(15) * MINUTE)
    // Without an open paper or a running attempt there is no clock to look at, and the known end
    // stands in for it.
    const seen = (isRunning(attempt()) && paper?.attempt.about?.endTime) || shown
    const isRight = seen >= shown && seen <= attempt().endTime
    expect(isRight, `the clock: ${steps.join(', ')}`).toBe(true)
  }
  server.isReliable = true
  await kill()
  await vi.advanceTimersByTimeAsync(3 * MINUTE)
  // The phone has started anew and had three good minutes: a hand-in that the member believes in
  // must have arrived by now.
  const isForgotten = isHandedIn && isRunning(attempt())
  // The phone may not know of an attempt that the member has only sat on the computer.
  for (let tries = 0; tries < 60 && isRunning(attempt()); tries++) {
    if (tries === 30) await start('computer')
    await vi.advanceTimersByTimeAsync(20 * MINUTE)
  }
  // An end before the promised one is fine if the member handed in; otherwise one second of grace
  // is given.
  const isEarly = !isHandedIn && Number(attempt().submitTime) < told - SECOND
  const stored = Object.fromEntries(
    Object.entries(attempt().answers).map(([question, { answer }]) => [question, answer]),
  )
  // What was kept back stays where it was written.
  const kept = [...devices.phone.disk].find(([key]) => key.endsWith(`/${ESSAY}`))?.[1].mine
  // The server can't have the essay that was held back, so the phone's own row is compared
  // instead. If that row were lost, this would read "undefined" and the sitting would fail.
  if (isStopped()) stored[ESSAY] = String(kept)
  return { steps, isForgotten, isEarly, given, stored, attempts: server.attempts().length }
}

/** Whoever changes something tries more of them. */
const SITTINGS = Number(process.env.SITTINGS ?? 30)

test(
  'what the member of an exam was told holds, whatever gets lost on the way',
  { timeout: SITTINGS * 4000 },
  async () => {
    vi.useFakeTimers()
    let answered = 0
    for (let seed = 1; seed <= SITTINGS; seed++) {
      localStorage.clear()
      running = newDevice()
      const { steps, given, ...found } = await sit(seed)
      const wanted = { isForgotten: false, isEarly: false, stored: given, attempts: 1 }
      // The steps are the message here: a failure prints all that happened, with the seed first.
      expect(found, `${steps.join(', ')}`).toEqual(wanted)
      if (Object.keys(given).length) answered++
    }
    // A sitting whose paper never opened for answers compares two empty sets; too many of those
    // would prove nothing.
    expect(answered, 'papers that could be answered at all').toBeGreaterThan(SITTINGS / 2)
  },
)

test('what a dead line has held up is there before the end, if that line is back half a minute before it', async () => {
  vi.useFakeTimers()
  for (let seed = 1; seed <= 30; seed++) {
    localStorage.clear()
    running = newDevice()
    const roll = dice(seed)
    vi.spyOn(Math, 'random').mockImplementation(() => roll(1000) / 1000)
    const server = createServer(roll, 'first')
    server.isReliable = true
    const page = await startPage(server, newDevice())
    const opening = page.openPaper()
    await vi.advanceTimersByTimeAsync(MINUTE)
    const { attempt } = (await opening)!
    // Stops two to five minutes before the end. The three answers take at most 57 seconds, so even
    // from two minutes 63 seconds remain, and there is still silence to wait through before the
    // last half minute.
    await vi.advanceTimersByTimeAsync(attempt.timeLeft - (2 + roll(4)) * MINUTE)
    server.isSilent = true
    for (const question of ['lean-1', 'lean-2', 'lean-3']) {
      await vi.advanceTimersByTimeAsync(roll(20) * SECOND)
      void attempt.give(question, '1')
    }
    await vi.advanceTimersByTimeAsync(attempt.timeLeft - MINUTE / 2)
    // Only new requests get through now; those begun in the silence still wait to be aborted.
    server.isSilent = false
    await vi.advanceTimersByTimeAsync(attempt.timeLeft)
    const there = Object.keys(server.attempts()[0]!.answers)
    // The seed stands on both sides so that a failure names it.
    expect([seed, there]).toEqual([seed, ['lean-1', 'lean-2', 'lean-3']])
  }
})
