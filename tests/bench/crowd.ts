/*
 * Plays a hundred members in one process against createServer and prints how long they wait and
 * how often they ask, one table row for each kind of server. The clock is faked once for all
 * tests, while each kind gets a new server and new dice. Phones are set up while the server has
 * time; then isBusy turns true and virtual time moves on until all are through or a limit is
 * reached. Each test expects one thing of the attempts, and the other figures are only printed.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { isRunning } from '../../demo/exam/attempts'
import { dice } from '../../demo/kernel/dice'
import { type Kind, type Server, createServer, pause } from './busyServer'
import { EXAM, createPhone } from './crowdPhone'
import { type Guest, LIVE, awaitExam, awaitGuardedExam, awaitLive } from './guests'

/*
 * A hundred phones begin or hand in at the same moment, with a server a hundredth as fast as that of a company of ten
 * thousand. The client's own code runs, in virtual time. `RATE=5` is a server that takes 500 requests a second.
 */

vi.mock('@/i18n', () => {
  // Answers to whatever key is asked for, so no list of texts is needed. What is read one level
  // deeper, as paper.outcomes, needs an object of its own.
  const words = new Proxy({}, { get: () => '' })
  const activityStrings = { exam: words, examPrompt: words, paper: { outcomes: words } }
  const engagementStrings = { exam: words }
  const texts = {
    activityStrings,
    engagementStrings,
    errorCodeStrings: words,
    sharedStrings: words,
  }
  return { loadTexts: async () => {}, loadCommonTexts: async () => {}, texts }
})
vi.mock('@/commons/screen/feedback', () => ({
  toast: async () => {},
  toastFailure: async () => {},
  failureText: async () => '',
  messageBox: async () => 'confirm',
}))
vi.mock('@/commons/network/offlineReady', () => ({ offlineReady: async () => {} }))
vi.mock('@/pages/activity/exam/ExamScreen.vue', () => ({ default: {} }))
vi.mock('@/commons/storage/mirror', () => ({ mirrorSoon: () => {} }))
vi.mock('@/store/study/sendStudy', () => ({ sendStudy: async () => false }))

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
/**
 * progress and requestsTo read fixed places, 49, 50, 98 and 99, of the sorted numbers, so another
 * count here needs other places there.
 */
const PHONES = 100

const kinds: Record<string, Kind> = {
  refuses: {},
  'refuses for 30 s': { retryAfter: 30 },
  'lets them wait': { isQueue: true },
  'refuses, lines open': { isLineOpen: true },
  'refuses for 30 s, lines open': { retryAfter: 30, isLineOpen: true },
  'lets them wait, lines open': { isQueue: true, isLineOpen: true },
}

function startClock(): void {
  const toFake = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] as const
  vi.useFakeTimers({ toFake: [...toFake, 'performance'] })
  // Keeps nothing: all phones share this one global, and what one stored would turn up in the
  // next.
  vi.stubGlobal('localStorage', { length: 0, getItem: () => null, setItem() {}, removeItem() {} })
}

function startServer(kind: Kind): Server {
  // Made anew with the same 7, so that each kind of server begins with the same dice. Server and
  // phones draw from them alike.
  const roll = dice(7)
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(Math, 'random').mockImplementation(() => roll(100_000) / 100_000)
  return createServer(kind)
}

/**
 * Infinity less Infinity is NaN, which sorting takes as equal, so those who never got through
 * stand together at the end.
 */
const inOrder = (numbers: number[]) => numbers.toSorted((one, other) => one - other)
/** When half, nearly all and all are done. */
const progress = (times: number[], since: number) => {
  // In minutes with one decimal: 90,000 ms after `since` gives 1.5. Infinity stays Infinity.
  const minutes = inOrder(times).map((time) => Number(((time - since) / MINUTE).toFixed(1)))
  return { 'half, min': minutes[49], '99 %': minutes[98], all: minutes[99] }
}
const requestsTo = ({ requests }: Server) => {
  const counts = inOrder([...requests.values()])
  return { 'requests each': counts[50], 'at most': counts.at(-1) }
}

beforeAll(startClock)

const beginnings = {
  'an exam': awaitExam,
  'an exam with a password': awaitGuardedExam,
  'a live session': awaitLive,
}

test.each(Object.entries(beginnings))(
  '%s begins for a crowd',
  { timeout: HOUR },
  async (what, join) => {
    const rows: Record<string, object> = {}
    for (const [name, kind] of Object.entries(kinds)) {
      // Lines open only with what begins.
      if (kind.isLineOpen) continue
      const server = startServer(kind)
      const opening = Date.now() + 3 * MINUTE
      server.exam.plans.find(({ id }) => id === EXAM)!.startTime = opening
      server.live.sessions.find(({ id }) => id === LIVE)!.startTime = opening
      const guests: Guest[] = []
      // One after another, because createPhone resets the modules of the whole process and two at
      // once would mix theirs.
      for (let number = 0; number < PHONES; number++)
        guests.push(await join(server, `member-${number}`, opening, kind))
      await vi.advanceTimersByTimeAsync(opening - Date.now())

      server.isBusy = true
      const isOut = ({ inAt }: Guest) => inAt === Infinity
      // Ten minutes at most. Whoever is still out then keeps Infinity, which shows in the table.
      for (let waited = 0; waited < 10 && guests.some(isOut); waited++)
        await vi.advanceTimersByTimeAsync(MINUTE)
      const times = guests.map(({ inAt }) => inAt)
      const begun = server.attempts().map(({ memberId }) => memberId)
      expect(new Set(begun).size, `${name}: nobody begins twice`).toBe(begun.length)
      // Without attempts begun.length is 0, and spreading that adds no columns.
      rows[name] = {
        ...progress(times, opening),
        ...(begun.length && troubles(server, guests)),
        ...requestsTo(server),
      }
      vi.clearAllTimers()
    }
    vi.restoreAllMocks()
    console.log(`${what} begins`)
    console.table(rows)
  },
)

/** How much of an attempt was over before its paper stood there, and how many had to ask for it again. */
function troubles(server: Server, guests: Guest[]) {
  const begun = new Map(server.attempts().map(({ memberId, startTime }) => [memberId, startTime]))
  // A paper begun at second 5 and shown at second 9 has lost 4. Who has no attempt counts as 0.
  const lost = guests.map(({ id, inAt }) => (begun.has(id) ? inAt - begun.get(id)! : 0))
  return {
    'lost, s': Math.round(Math.max(...lost) / SECOND),
    'tap again': guests.filter(({ taps }) => taps).length,
    times: Math.max(...guests.map(({ taps }) => taps)),
  }
}

test('a crowd hands in', { timeout: HOUR }, async () => {
  const rows: Record<string, object> = {}
  for (const [name, kind] of Object.entries(kinds)) {
    const server = startServer(kind)
    // Two minutes go to opening the papers and one to readTimes, so the server is busy for the
    // last four before the end.
    const end = Date.now() + 7 * MINUTE
    const phones = []
    for (let number = 0; number < PHONES; number++)
      phones.push(await createPhone(server, `member-${number}`, end, kind))
    // Not awaited yet: these pauses end only when the next line moves the clock.
    const opening = phones.map(({ openPaper }) => pause(MINUTE * Math.random()).then(openPaper))
    await vi.advanceTimersByTimeAsync(2 * MINUTE)
    const attempts = await Promise.all(opening)
    for (const one of server.attempts()) one.endTime = end
    const told = Promise.all(attempts.map((one) => one.readTimes()))
    await vi.advanceTimersByTimeAsync(MINUTE)
    await told

    server.isBusy = true
    await vi.advanceTimersByTimeAsync(end - Date.now())
    // Only what is asked from the end on shall count, not the saving before it.
    server.requests.clear()
    for (let waited = 0; waited < 60 && server.attempts().some(isRunning); waited++)
      await vi.advanceTimersByTimeAsync(MINUTE)
    const taken = server.attempts().map(({ submitTime }) => submitTime ?? Infinity)
    expect(Math.max(...taken), `${name}: all papers arrive`).toBeLessThan(Infinity)
    rows[name] = { ...progress(taken, end), ...requestsTo(server) }
    vi.clearAllTimers()
  }
  vi.restoreAllMocks()
  console.log('an exam ends')
  console.table(rows)
})
