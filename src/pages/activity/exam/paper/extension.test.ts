/*
 * Plays random sittings of one exam against the demo's server, with requests that get lost, pages
 * that are killed and ends that are moved. Each sitting draws its acts and network troubles from
 * one seeded dice. The server applies a request before its answer may vanish, the page keeps its
 * rows on a disk that outlives it, and the sitting notes which end the member was told. In the end
 * the attempt must not have closed before that end, and must hold the last answer given.
 */
import { expect, test, vi } from 'vitest'
import { createState, routes } from '../../../../../demo/exam'
import { isRunning } from '../../../../../demo/exam/attempts'
import { type MemberAsk, Refusal, find, open, textFields } from '../../../../../demo/kernel/kernel'
import { inSecondForm } from '../../../../../demo/kernel/secondForm'
import { dice } from '../../../../../tests/dice'
import type { Rows } from '@/commons/keeping/rows'
import type { Attempt } from '@/store/activity/answers/attempt'

// Any text asked for is an empty string, so the modules load without a language.
vi.mock('@/i18n', () => {
  const words = new Proxy({}, { get: () => '' })
  const activityStrings = { exam: words, paper: { outcomes: words } }
  return { loadTexts: async () => {}, loadCommonTexts: async () => {}, texts: { activityStrings } }
})
vi.mock('@/commons/screen/feedback', () => ({ toast: async () => {}, messageBox: async () => '' }))
vi.mock('@/commons/storage/mirror', () => ({ mirrorSoon: () => {} }))
vi.mock('@/store/study/sendStudy', () => ({ sendStudy: async () => false }))

const SECOND = 1000
const MINUTE = 60 * SECOND
const EXAM = 'exam-4'
const ADA = { id: 'ada', name: 'ada' } as MemberAsk['member']

type Roll = ReturnType<typeof dice>

/** The last one tells of an extension by the line and the answer to a save alone. */
const FORMS = ['first', 'second', 'names the planned end'] as const
const WAYS = ['arrives', 'arrives', 'arrives', 'is lost', 'drops', 'fails', 'is late'] as const
/**
 * Added to the demo's routes, so that a page which asks for the time gets the server's, not the
 * device's.
 */
const serverClock = open('GET', '/api/v1/system/setting/time', ({ now }) => now)
const moment = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** The demo's exams, where requests and answers get lost. */
function createServer(roll: Roll, form: (typeof FORMS)[number]) {
  const exam = createState()
  const state = { exam, records: { studies: [] } } as unknown as MemberAsk['state']
  const server = {
    isReliable: false,
    attempts: () => exam.standings.get(`${ADA.id} ${EXAM}`)?.attempts ?? [],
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
    // The server is seven minutes ahead of the device. Code that measured an end against the
    // device's own time would be off by as much.
    const now = Date.now() + 7 * MINUTE
    const ask = { ...asked, ...form, member: ADA, state, now } as MemberAsk
    return { ask, plain: route.handler(ask) }
  }

  // The handler runs first, then its answer is put into the form under test. The old form swaps
  // each endTime in the paper and time replies for the start plus 120 minutes: after 10 extra
  // minutes the server holds 130, but these replies still say 120.
  function written(method: string, url: string, body: unknown): string {
    const { ask, plain } = answer(method, url, body) as { ask: MemberAsk; plain: object }
    if (form === 'second') return JSON.stringify(inSecondForm(ask, plain))
    const isOld = form !== 'first' && /exam-paper|over-exam-time/.test(url)
    const planned = () => server.attempts()[0]!.startTime + 120 * MINUTE
    return JSON.stringify(plain, (name, value: unknown) =>
      isOld && name === 'endTime' ? planned() : value,
    )
  }

  async function fetch(url: string, { method = 'GET', body, signal }: RequestInit = {}) {
    const way = server.isReliable ? 'arrives' : WAYS[roll(WAYS.length)]
    await moment(roll(SECOND))
    // These two ways end before the handler runs, so the server knows nothing of the request. A
    // lost or late one has already taken effect there, and sending it again must do no harm.
    if (way === 'drops') throw new TypeError('no network')
    if (way === 'fails') return new Response('{"errorCode":2}', { status: 500 })
    let reply: Response
    try {
      reply = new Response(written(method, url, body))
    } catch (error) {
      const { errorCode, status } = error as Refusal
      reply = new Response(JSON.stringify({ errorCode }), { status })
    }
    await moment(way === 'is late' ? 25 * SECOND : roll(SECOND))
    // A late answer takes 25 seconds more; it still counts unless the caller has given up by then.
    if (way === 'is lost' || signal?.aborted) throw new TypeError('no answer')
    // A body can be read only once, hence the clone: the page needs the reply unread.
    const { status, endTime } = ((await reply.clone().json()) ?? {}) as Record<string, unknown>
    if (Number(status) === 3) server.onMoved(Number(endTime))
    return reply
  }
  return server
}
type Server = ReturnType<typeof createServer>

/** What outlives the page, besides its storage. */
const disk: Rows = new Map()

async function startPage(server: Server) {
  // What the old page had planned must not fire in the new one. With the modules reset, the
  // imports below build their state from nothing, as after a real start; only the disk and the
  // local storage carry over.
  vi.clearAllTimers()
  vi.resetModules()
  vi.stubGlobal('fetch', server.fetch)
  vi.doMock('@/commons/keeping/rows', () => ({
    async inRows(prefix: string, change: (rows: Rows) => void) {
      // The change works on a copy of the rows under the prefix. The old keys are then deleted
      // before the copy is written back, or a row removed by the change would survive. Cloning
      // keeps later changes to the page's objects off the disk.
      const rows = new Map([...disk].filter(([key]) => key.startsWith(prefix)))
      const before = [...rows.keys()]
      change(rows)
      for (const key of before) disk.delete(key)
      for (const [key, row] of rows) disk.set(key, structuredClone(row))
    },
  }))
  // Imported only now, since a mock set by doMock reaches just the imports that come after it.
  const { rootVm } = await import('@/commons/session/setVm')
  const session = { $store: { state: { login: { isLogin: true } } } }
  Object.assign(rootVm, session, { global: { currentUser: ADA } })
  const { configureHttp } = await import('@/commons/network/http')
  configureHttp({ root: 'https://learn.example.com/' })
  const { openPaperAttempt, settleEarlier } = await import('@/store/activity/answers/examSender')
  const { timesOf } = await import('@/store/activity/answers/ending')
  const { getExamPaper } = await import('@/store/activity/examPaperActions')
  const { sendKept } = await import('@/commons/keeping/outbox')
  const { startClock } = await import('./clock')
  sendKept()

  /** As the paper's screen does. */
  async function openPaper() {
    if (await settleEarlier(EXAM)) return undefined
    const { examRecord } = await getExamPaper(undefined, { mode: 'answer', examId: EXAM })
    const currentTime = Number(examRecord.currentTime)
    const times = timesOf({ currentTime, endTime: Number(examRecord.endTime) })
    const attempt = await openPaperAttempt(examRecord.id)
    const about = {
      examId: EXAM,
      name: '',
      questions: [['lean-1']],
      texts: [],
      numbers: ['lean-1'],
    }
    await attempt.begin({ ...about, ...times, openedAt: Date.now() }, !examRecord.lastSubmitTime)
    // The end is read from the attempt at each tick, so an extension shows without a new clock.
    const clock = startClock(currentTime, () => attempt.about?.endTime, {
      onMinutesLeft() {},
      onOver: () => void attempt.decide('time').then(sendKept),
      onTimeLeft: () => void attempt.resume(),
    })
    const hide = attempt.show({
      inUse: () => [],
      now: clock.now,
      onMoved: clock.align,
      onOther() {},
      onOutcome: ({ end }) => end && clock.stop(),
    })
    return { attempt, named: times.endTime, leave: () => (clock.stop(), hide(), sendKept()) }
  }
  return { openPaper, sendKept }
}

/** An administrator gives more time while the paper is open or left, and the page is killed now and then. */
async function sit(seed: number) {
  const roll = dice(seed)
  const server = createServer(roll, FORMS[seed % FORMS.length]!)
  const steps: string[] = [`${seed}`]
  let page = await startPage(server)
  let paper: Awaited<ReturnType<typeof page.openPaper>>
  let hasLine = true
  let given = ''
  /** The end that the member knows of. */
  let told = 0
  const running = () => server.attempts().at(-1)!
  // Never goes down: an older reply that arrives late can't take back an end the member has
  // already seen.
  const tell = (endTime: number) => void (told = Math.max(told, endTime))
  server.onMoved = (endTime) => void (paper && tell(endTime))

  async function enter() {
    if (paper) return
    steps.push('opens')
    const opening = page.openPaper().catch(() => undefined)
    const patience = moment(5 * MINUTE) as Promise<undefined>
    await vi.advanceTimersByTimeAsync(5 * MINUTE)
    // The five minutes have passed, so the patience is settled; an opening that is settled too
    // wins because it stands first. Otherwise the member has no paper and may try again.
    paper = await Promise.race([opening, patience])
    if (paper) tell(paper.named)
  }
  function hear(attempt: Attempt, by: number) {
    if (paper?.attempt !== attempt) return
    // A save may have told of the same extension already. With 130 told and 130 on the server,
    // another 10 by the line would make 140; the server's end caps it.
    tell(Math.min(told + by, running().endTime))
    void attempt.extend(by)
    setTimeout(() => void attempt.readTimes().catch(() => {}), roll(10) * SECOND)
  }
  async function extend() {
    // One delay for both extensions, so the line tells them in the order they were made.
    const delay = roll(10) * SECOND
    for (let times = 1 + roll(2); times > 0; times--) {
      const by = (5 + roll(20)) * MINUTE
      const attempt = hasLine && paper?.attempt
      running().endTime += by
      // Without a listener on the line the flag must be set, or nobody would ever hear of the new
      // end. With one, it is set half of the time, so the news may come twice.
      running().isExtended ||= !attempt || roll(2) === 0
      steps.push(`+${by / MINUTE}${attempt ? ' by the line' : ''}`)
      if (attempt) setTimeout(hear, delay, attempt, by)
      if (roll(2)) give()
      page.sendKept()
      await vi.advanceTimersByTimeAsync(roll(2 * SECOND))
    }
    // Long enough for the delayed word, at most 9 seconds, to be heard before the clock is
    // checked.
    await vi.advanceTimersByTimeAsync(MINUTE)
  }
  function give() {
    if (paper?.attempt.handInState !== 'open') return
    // Noted before it is sent: this is what the member believes to be stored, whatever becomes of
    // the request.
    given = String(roll(4))
    steps.push(given)
    void paper.attempt.give('lean-1', given)
  }
  function leave() {
    steps.push('leaves')
    paper?.leave()
    paper = undefined
  }
  async function kill() {
    steps.push('killed')
    // Dropped without leaving: no clock is stopped and nothing is sent, so only what reached the
    // disk survives.
    paper = undefined
    page = await startPage(server)
  }
  const cut = () => void (hasLine = !hasLine)

  // The opening itself may get lost; the steps below need an attempt on the server.
  while (!server.attempts().length) await enter()
  const acts = [extend, extend, give, give, leave, kill, enter, enter, cut]
  for (let step = 0; step < 16 && isRunning(running()); step++) {
    await acts[roll(acts.length)]!()
    await vi.advanceTimersByTimeAsync(roll(15) * MINUTE)
    const shown = (isRunning(running()) && paper?.attempt.about?.endTime) || told
    // The clock may lag behind an extension not yet heard of, but never behind what was told, nor
    // run past the server's end.
    const isRight = shown >= told && shown <= running().endTime
    expect(isRight, `the clock: ${steps.join(', ')}`).toBe(true)
  }
  server.isReliable = true
  await kill()
  // From here each request arrives. Thirty rounds of 20 minutes give the attempt ten hours to end.
  for (let tries = 0; tries < 30 && isRunning(running()); tries++)
    await vi.advanceTimersByTimeAsync(20 * MINUTE)
  // One second of grace: told 130:00, an end at 129:59.5 isn't early.
  const isEarly = Number(running().submitTime) < told - SECOND
  const stored = running().answers['lean-1']?.answer ?? ''
  return { steps, isEarly, given, stored, attempts: server.attempts().length }
}

test('an exam ends when its member was told, whatever gets lost on the way', async () => {
  vi.useFakeTimers()
  // The seed also picks the form of the replies, so 24 seeds give eight sittings to each of the
  // three.
  for (let seed = 1; seed <= 24; seed++) {
    disk.clear()
    localStorage.clear()
    const { steps, given, ...found } = await sit(seed)
    const wanted = { isEarly: false, stored: given, attempts: 1 }
    // The steps stand on both sides only to be printed when a sitting fails.
    expect({ ...found, steps }).toEqual({ ...wanted, steps })
  }
})
