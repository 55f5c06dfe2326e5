/*
 * Runs the real attempt code against a back end and devices that live in memory, with the clock in
 * the hands of the test. start() loads a fresh copy of the client on a Device, and Server takes,
 * loses or delays what it sends, as way, meets and listing tell it. The app is killed by starting
 * it again: the counter starts goes up, and requests and transactions that belong to a lower
 * number hang for good. A test gives answers, delivers, changes the server or moves the clock,
 * then compares what the server holds with what the attempt reports.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { dice } from '../../../../demo/kernel/dice'
import { type Transaction, begin } from '../../../../tests/disk'
import type { Rows } from '@/commons/keeping/rows'
import type { HttpFailure } from '@/commons/network/http'
import type { BackEnd, ServerTimes, Submission } from './examBackEnd'
import type { About, Answers, HandInReason } from './keptParts'

// vitest moves these three calls above the imports, and they go on holding for the modules that
// start() loads afresh after resetModules.
vi.mock('@/i18n', () => ({
  loadTexts: async () => {},
  loadCommonTexts: async () => {},
  texts: { sharedStrings: {} },
}))
vi.mock('@/commons/screen/feedback', () => ({ toast: async () => {} }))
vi.mock('@/commons/storage/mirror', () => ({ mirrorSoon: () => {} }))

/** A device keeps its rows and the page's storage when the process is killed. */
interface Device {
  /**
   * rowsOf hands this same Map to each process on the device, so the next one finds what the last
   * one wrote.
   */
  rows: Rows
  /**
   * A copy of localStorage for the time in which another device runs. The test has one
   * localStorage for all devices, so start() swaps the contents.
   */
  slips: Record<string, string>
}
/**
 * The device whose slips are in localStorage now.
 */
let running: Device | undefined
/**
 * The number of the process that is alive. It isn't set back between tests, so leftovers of one
 * test are outdated as soon as the next one calls start().
 */
let starts = 0

/** Its database; nothing that a killed process had begun goes on. */
function rowsOf(device: Device, own: number) {
  return {
    async inRows(...transaction: Transaction) {
      await Promise.resolve()
      // A promise that never settles stands for the killed process; an error would let its code go
      // on and react. The check comes after the await, so a transaction asked for just before the
      // kill isn't written either.
      if (own !== starts) await new Promise(() => {})
      begin(device.rows, ...transaction)()
    },
  }
}

const newDevice = (): Device => ({ rows: new Map(), slips: {} })

/** The client as it starts on a device, where it ends the one before, or in another tab. */
async function start(device: Device, server: Server, isTab = false) {
  // A tab shares the storage and the number of the running process, so neither of the two ends the
  // other.
  if (!isTab) {
    // Must come before clear(): where the same phone starts again, device.slips below is what is
    // copied here.
    if (running) running.slips = { ...localStorage }
    localStorage.clear()
    Object.assign(localStorage, device.slips)
    running = device
    starts += 1
  }
  // Module state is lost, as in a new page. The imports have to follow this and doMock, or they
  // would bring the old instances, tied to the old number.
  vi.resetModules()
  vi.doMock('@/commons/keeping/rows', () => rowsOf(device, starts))
  const { rootVm } = await import('@/commons/session/setVm')
  const session = { $store: { state: { login: { isLogin: true } } } }
  Object.assign(rootVm, session, { global: { currentUser: { id: 'ada' } } })
  const { openAttempt } = await import('./attempt')
  // Taken from the same fresh modules as attempt.ts. An HttpFailure from before the reset would be
  // another class, and instanceof would be false for it.
  const { HttpFailure } = await import('@/commons/network/http')
  const attempt = await openAttempt('r1', () => server.seenWith(HttpFailure))
  // A device that already holds the paper goes on with it; begin() is for the first start.
  if (!attempt.about) await attempt.begin({ ...about, ...server.wakes() }, false)
  return attempt
}

/**
 * Has to agree with Server: ahead is the hour by which its clock leads. endTime and wakeAt are
 * replaced by those of server.wakes() where the server has an end.
 */
const about: About = {
  examId: 'e1',
  name: 'Safety',
  endTime: 0,
  wakeAt: 0,
  ahead: 3_600_000,
  questions: [['1'], ['2'], ['3']],
  texts: ['3'],
  openedAt: Date.now(),
}

/**
 * busy: not now. garbles: done, but the answer says nothing of it. explains: refuses what is sent by status 500.
 * filters: somebody on the way keeps back what is sent. hides: they keep back the answer alone.
 */
type Way =
  | 'arrives'
  | 'drops'
  | 'loses'
  | 'garbles'
  | 'stalls'
  | 'busy'
  | 'fails'
  | 'refuses'
  | 'explains'
  | 'filters'
  | 'hides'
/**
 * After this time a stalled submission fails for the client. It reaches the server 6 s later
 * still, 26 s after it was sent.
 */
const SENDING_LIMIT = 20_000
const HOUR = 3_600_000

/**
 * An exam back end in memory. Tests steer it by assigning to its fields between requests; way is a
 * function so that the outcome can differ from one request to the next.
 */
class Server {
  held: Answers = {}
  handIns = 0
  isOver = false
  /** Its clock is an hour ahead of every phone. */
  endTime: number | undefined
  /** Fails to say when the time is up. */
  isBusy = false
  /** An end that it tells of with the answer to the next save alone. */
  movedTo: number | undefined
  /**
   * In seconds: with 60, the attempt has to wait at least 60_000 ms.
   */
  retryAfter: number | undefined
  /**
   * By the server's clock. It stays 0 where a test sets handIns itself, and standing() then tells
   * of that hand-in at once.
   */
  handedInAt = 0
  /** So long, in ms, does it go on saying that nothing was handed in. */
  behind = 0
  /** What came along with the latest save. */
  savedAt = 0
  /** What happens to the next submissions. */
  way: () => Way = () => 'arrives'
  /** The same by what is sent. */
  meets = (_: Submission): Way => this.way()
  /** What happens where its answers are asked for, if that is something else. */
  listing: Way | undefined
  /** So long is a list of its answers on its way. */
  delay = () => 0

  now = () => Date.now() + HOUR
  /**
   * The end is by the server's clock, wakeAt by the phone's: the hour of lead comes off and two
   * minutes are added. An end at 15:00 there gives 14:02 here.
   */
  wakes = () =>
    this.endTime ? { endTime: this.endTime, wakeAt: this.endTime - HOUR + 120_000 } : {}

  /**
   * Replies with status 1 for taken, 2 for a paper that is closed and 3 for taken, but with
   * another end. Once handed in, a paper changes no more: later submissions alter neither held nor
   * handIns.
   */
  take({ kind, answers, at }: Submission): { status: number } & Partial<ServerTimes> {
    if (this.handIns || this.isOver) return { status: 2 }
    Object.assign(this.held, answers)
    this.savedAt = at
    if (kind === 'handIn') {
      this.handIns += 1
      this.handedInAt = this.now()
    }
    // Told once. It is cleared before the reply goes out, so a client that misses this reply
    // doesn't get the new end from the next one.
    const endTime = this.movedTo
    this.movedTo = undefined
    if (endTime) return { status: 3, currentTime: this.now(), endTime }
    return { status: 1 }
  }

  /**
   * The back end as one process sees it. The ways that meet() lets pass, such as loses, garbles,
   * stalls and hides, make a difference in submit alone; the other requests are answered as usual.
   */
  seenWith(Failure: typeof HttpFailure): BackEnd {
    const meet = (way: Way, isOfSending = false) => {
      if (way === 'drops') throw new Failure(0)
      if (way === 'fails') throw new Failure(500)
      if (way === 'busy') throw new Failure(429, {}, { retryAfter: this.retryAfter })
      if (way === 'refuses') throw new Failure(400, { errorCode: 30205 })
      if (way === 'filters' && isOfSending)
        throw new Failure(403, {}, { isOfSending, isOthers: true })
      if (way === 'explains' && isOfSending)
        throw new Failure(500, { errorCode: 30205 }, { isOfSending })
    }
    const reached = () => meet(this.way())
    // A killed process hears nothing, and sends nothing after it.
    const own = starts
    return {
      submit: async (submission) => {
        const way = this.meets(submission)
        meet(way, true)
        if (way === 'stalls') {
          // This timer doesn't look at the process number: a save that was under way when the app
          // was killed lands all the same.
          setTimeout(() => this.take(submission), SENDING_LIMIT + 6000)
          await new Promise((resolve) => setTimeout(resolve, SENDING_LIMIT))
          if (own !== starts) await new Promise(() => {})
          throw new Failure(0)
        }
        // From here on the server has taken it. The ways below change what the client hears, not
        // what is held.
        const reply = this.take(submission)
        if (way === 'loses') throw new Failure(0)
        if (way === 'hides') throw new Failure(403, {}, { isOfSending: true, isOthers: true })
        return way === 'garbles' ? {} : reply
      },
      answers: async () => {
        meet(this.listing ?? this.way())
        // Copied before the delay, so a slow list shows what was held when it was asked for and
        // lacks what was saved meanwhile.
        const held = { ...this.held }
        const delay = this.delay()
        if (delay) await new Promise((resolve) => setTimeout(resolve, delay))
        return own === starts ? held : new Promise(() => {})
      },
      standing: async () => {
        reached()
        // Until behind ms have passed since the hand-in, this falls through and the paper still
        // looks open, unless isOver is set.
        if (this.handIns && this.now() - this.handedInAt >= this.behind) return 'handedIn'
        return this.isOver ? 'over' : 'open'
      },
      times: async () => {
        reached()
        const currentTime = this.now()
        // The failure is a value here and isn't thrown, so the client gets the server's clock even
        // where it can't learn the end.
        if (this.isBusy) return { currentTime, failure: new Failure(500) }
        return { currentTime, ...(this.endTime && { endTime: this.endTime }) }
      },
    }
  }
}

beforeEach(() => {
  // Date stands still as well: steps with no advance between them happen at the same instant.
  vi.useFakeTimers()
  localStorage.clear()
  running = undefined
})

/**
 * Moves the clock past the sending limit before it awaits. Awaiting a stalled request first would
 * hang, because the fake clock doesn't run by itself.
 */
const settled = async <T>(work: Promise<T>): Promise<T> => {
  await vi.advanceTimersByTimeAsync(SENDING_LIMIT + 100)
  return work
}

test('a phone that was offline takes over what the desktop answered later', async () => {
  const server = new Server()
  const [phone, desktop] = [newDevice(), newDevice()]
  let attempt = await start(phone, server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  server.way = () => 'drops'
  await attempt.give('1', 'B')
  await attempt.give('2', 'B')
  await attempt.give('3', 'written on the phone')
  await attempt.deliver()
  expect(attempt.saving).toBe('offline')

  server.way = () => 'arrives'
  const other = await start(desktop, server)
  expect(await other.read()).toBe(true)
  await other.give('1', 'C')
  await other.give('3', 'written on the desktop')
  await other.deliver()

  // Question 1 takes the desktop's later choice, and question 2, which wasn't answered there, goes
  // out. Question 3 is a text: both versions are kept, and the learner has to choose.
  attempt = await start(phone, server)
  await attempt.deliver()
  expect(server.held).toEqual({ 1: 'C', 2: 'B', 3: 'written on the desktop' })
  expect([attempt.answer('1'), attempt.answer('3')]).toEqual(['C', 'written on the phone'])
  expect(attempt.rivals).toEqual({ 3: 'written on the desktop' })
  // With true the phone's own version wins and replaces the desktop's on the server.
  await attempt.choose('3', true)
  await attempt.deliver()
  expect(server.held[3]).toBe('written on the phone')
})

test('an answer that was overtaken is put right again', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  server.way = () => 'stalls'
  await attempt.give('1', 'A')
  expect(await settled(attempt.deliver())).toMatchObject({ isWaiting: true })
  server.way = () => 'arrives'
  await attempt.give('1', 'B')
  // At 20.1 s the first save has failed for the client, but it lands at 26 s. If B went out now, A
  // would overwrite it, so the attempt holds B back.
  expect(await attempt.deliver()).toMatchObject({ isWaiting: true, isSaved: false })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(server.held).toEqual({ 1: 'A' })
  // By now the stalled save can't come any more, and B may go.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await attempt.deliver()).toMatchObject({ isSaved: true })
  expect([server.held, attempt.saving]).toEqual([{ 1: 'B' }, 'saved'])
})

test('a list of answers that is older than a save of another tab brings nothing back', async () => {
  const server = new Server()
  const phone = newDevice()
  const attempt = await start(phone, server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  const tab = await start(phone, server, true)
  server.delay = () => 5000
  // The server copies its list while it still holds A, and the list arrives 5 s later, when the
  // other tab has saved B. Taking it would bring A back, so read() gives false.
  const reading = tab.read()
  server.delay = () => 0
  await attempt.give('1', 'B')
  await attempt.deliver()
  await vi.advanceTimersByTimeAsync(5000)
  expect([await reading, tab.answer('1'), server.held]).toEqual([false, 'B', { 1: 'B' }])
})

test('a list of answers that comes after the hand-in is the last one asked for', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  server.delay = () => 5000
  const reading = attempt.read()
  server.delay = () => 0
  await attempt.decide('learner')
  expect(await attempt.deliver()).toMatchObject({ end: 'done' })
  // Put in place after the hand-in, so it counts just those requests that the late list sets off.
  const asked = vi.fn<() => Way>(() => 'arrives')
  server.way = asked
  await vi.advanceTimersByTimeAsync(5000)
  expect([await reading, asked.mock.calls.length]).toEqual([false, 0])
})

test('what a killed save holds up goes as soon as that must be over', async () => {
  const server = new Server()
  const phone = newDevice()
  let attempt = await start(phone, server)
  await attempt.give('1', 'A')
  server.way = () => 'stalls'
  void attempt.deliver()
  await vi.advanceTimersByTimeAsync(100)
  attempt = await start(phone, server)
  server.way = () => 'arrives'
  const take = vi.spyOn(server, 'take')
  // The killed save lands 26 s after it was sent. The limit lies about 31 s after that moment,
  // which leaves the next save some 5 s; a longer pause than needed fails the count.
  const limit = Date.now() + 31_000
  // Where after is missing the sum is NaN, and the comparison ends the loop.
  for (let { after } = await attempt.deliver(); Date.now() + after! < limit;) {
    await vi.advanceTimersByTimeAsync(after!)
    after = (await attempt.deliver()).after
  }
  expect(take, 'the killed one, which comes late, and the next').toHaveBeenCalledTimes(2)
})

test('a fault of our own holds up no paper, and comes to light', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  const inUse = () => {
    throw new SyntaxError('not a valid selector')
  }
  attempt.show({ inUse, now: server.now, onMoved() {}, onOther() {}, onOutcome() {} })
  const faults: (() => void)[] = []
  // Collects the fault that the attempt throws in a microtask, where it would fail the run as an
  // uncaught error. Calling faults[0] below throws it where it can be expected.
  vi.spyOn(globalThis, 'queueMicrotask').mockImplementation((fault) => void faults.push(fault))
  await attempt.give('1', 'A')
  await attempt.decide('learner')
  expect(await attempt.deliver()).toMatchObject({ end: 'done' })
  expect(server.held).toEqual({ 1: 'A' })
  expect(faults[0]).toThrow('not a valid selector')
})

test('what is sent once the paper was left counts as newer, whatever the phone thinks the time is', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  const times: number[] = []
  // Notes the stamps and holds nothing.
  server.take = ({ at }) => (times.push(at), { status: 1 })
  const screen = { inUse: () => [], now: server.now, onMoved() {}, onOther() {}, onOutcome() {} }
  const hide = attempt.show(screen)
  await attempt.give('1', 'A')
  await attempt.deliver()
  // The screen's clock, an hour ahead, goes with the screen. Stamped by the phone's bare clock, B
  // would seem an hour older than A.
  hide()
  await attempt.give('1', 'B')
  await attempt.deliver()
  expect(times[1]).toBeGreaterThanOrEqual(times[0]!)
})

test('a server that lost the answers gets them again', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  // Question 1 was saved before, so the phone has no reason of its own to send it again; it is the
  // server's list that shows the loss.
  server.held = {}
  await attempt.give('2', 'B')
  await attempt.deliver()
  expect([attempt.answer('1'), server.held]).toEqual(['A', { 1: 'A', 2: 'B' }])
})

test('a server that can not list its answers gets new ones all the same', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  // way stays as it was, so saves arrive and the list alone fails.
  server.listing = 'refuses'
  await attempt.give('1', 'A')
  await attempt.deliver()
  expect([server.held, attempt.saving]).toEqual([{ 1: 'A' }, 'saved'])
  await attempt.decide('learner')
  expect(await attempt.deliver()).toMatchObject({ end: 'done' })
})

test('what one version of the client notes for itself is no answer to another one', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  const { openWork } = await import('@/commons/keeping/work')
  const work = await openWork<Record<string, unknown>>('exam', 'r1')
  // A part in the same rows whose name this client doesn't know. It must not go to the server as
  // if it were the answer to a question.
  await work.put('a later note', 'B')
  await attempt.give('1', 'A')
  await attempt.deliver()
  expect(server.held).toEqual({ 1: 'A' })
  await work.forget({ 'a later note': 'B' })

  await attempt.decide('learner')
  server.held[2] = 'from the desktop'
  await attempt.read()
  server.listing = 'fails'
  await attempt.deliver()
  // Names that need no prefix. A note under any other name has to begin with 'check/', or it ends
  // up in sentByTheFirst beside the answers 1 and 2, and the last comparison fails.
  const known = ['about', 'handIn', 'sent', 'refusedSince', 'begun', 'closed', 'active']
  const notes = Object.keys(work.parts).filter((part) => !known.includes(part))
  expect(notes).toContain('check/elsewhere')
  const sentByTheFirst = notes.filter((part) => !part.startsWith('check/'))
  expect(sentByTheFirst.toSorted()).toEqual(['1', '2'])
})

test('while a list of answers fails to come, what another device has answered since is spared', async () => {
  const server = new Server()
  const phone = newDevice()
  let attempt = await start(phone, server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  await attempt.give('1', 'B')
  server.held[1] = 'from the desktop'
  // Without a list the attempt can't tell whether question 1 was changed elsewhere since A was
  // saved. It therefore waits with B instead of overwriting.
  server.listing = 'fails'
  expect(await attempt.deliver()).toMatchObject({ isWaiting: true })
  expect(server.held[1]).toBe('from the desktop')
  // A server that never lists them gets new ones all the same, however briefly the app is open, and though the
  // phone's clock is put right.
  vi.setSystemTime(Date.now() - HOUR)
  // The patience has to add up across three short starts, 30 s apart, though the date has jumped
  // back by an hour. The loop's own starts hides the outer counter, which start() raises all the
  // same.
  for (let starts = 0; starts < 3; starts += 1) {
    await vi.advanceTimersByTimeAsync(30_000)
    attempt = await start(phone, server)
    await attempt.deliver()
  }
  expect(server.held[1]).toBe('B')
})

test.each<Way>(['loses', 'garbles'])(
  'a hand-in counts once though its answer %s, and the app was killed',
  async (way) => {
    const server = new Server()
    const phone = newDevice()
    let attempt = await start(phone, server)
    await attempt.give('1', 'A')
    await attempt.decide('learner')
    server.way = () => way
    await attempt.deliver()
    attempt = await start(phone, server)
    // The hand-in is on the device before its outcome is known, so the new process knows of it.
    expect(attempt.handInState).toBe('sending')
    server.way = () => 'arrives'
    // Sent again, the hand-in would get status 2 from take. The attempt must still know it for its
    // own and end as 'done', not as 'closed', which is for papers that others handed in.
    expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'learner' })
    expect([server.held, server.handIns, attempt.isDue()]).toEqual([{ 1: 'A' }, 1, false])
  },
)

test('time is up only when the server says so', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.decide('time')
  server.way = () => 'drops'
  await attempt.deliver()
  expect(attempt.handInState).toBe('waiting')
  server.way = () => 'arrives'
  // Two hours are left by the server's clock, so the hand-in that waits is withdrawn and the paper
  // is open again.
  server.endTime = server.now() + 2 * HOUR
  expect(await attempt.deliver()).toMatchObject({ end: 'early' })
  expect([attempt.handInState, server.handIns]).toEqual(['open', 0])
  // A save was under way when the clock said so.
  await attempt.give('2', 'B')
  const saving = attempt.deliver()
  // Decided while the save is on its way: that delivery ends as a plain save, and the next one
  // asks about the time.
  void attempt.decide('time')
  expect(await saving).toMatchObject({ isSaved: true })
  expect([server.held, server.handIns]).toEqual([{ 1: 'A', 2: 'B' }, 0])
  expect(await attempt.deliver()).toMatchObject({ end: 'early' })
  await attempt.decide('time')
  // An end that equals the present moment counts as reached.
  server.endTime = server.now()
  expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'time' })
})

test.each([
  ['', { answer: 'A', isRead: false }],
  [', also from a blank paper', { answer: '', isRead: false }],
  [', though an app that was then killed had read it before', { answer: 'A', isRead: true }],
])('a hand-in gives way to a learner who went on elsewhere%s', async (_, { answer, isRead }) => {
  const server = new Server()
  const phone = newDevice()
  let attempt = await start(phone, server)
  if (answer) await attempt.give('1', answer)
  await attempt.deliver()
  await attempt.decide('learner')
  // Written straight into held, as if another device had saved it; the phone learns of it from the
  // server's list.
  server.held[2] = 'from the desktop'
  if (isRead) {
    await attempt.read()
    // The earlier process has read the desktop's answer, but nobody has been told of it. The new
    // one must still give way once and not take the answer for seen.
    attempt = await start(phone, server)
  }
  expect(await attempt.deliver()).toMatchObject({ end: 'elsewhere' })
  expect([attempt.handInState, server.handIns]).toEqual(['open', 0])
  // Who has seen what was answered there may hand in.
  await attempt.decide('learner')
  expect(await attempt.deliver()).toMatchObject({ end: 'done' })
})

test('what a phone has answered alone arrives though its hand-in gives way', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.decide('learner')
  server.held[2] = 'from the desktop'
  // The hand-in is dropped, yet answer 1 isn't on the server, so the result still names a time for
  // the next try.
  const { end, isWaiting, after } = await attempt.deliver()
  expect([end, isWaiting]).toEqual(['elsewhere', true])
  await vi.advanceTimersByTimeAsync(after!)
  expect(await attempt.deliver()).toMatchObject({ isSaved: true })
  expect([server.held, server.handIns]).toEqual([{ 1: 'A', 2: 'from the desktop' }, 0])
})

test('what was handed in elsewhere while this phone was offline is no success of its own', async () => {
  const server = new Server()
  const phone = await start(newDevice(), server)
  phone.show({ inUse: () => [], now: Date.now, onMoved() {}, onOther() {}, onOutcome() {} })
  await phone.give('1', 'A')
  await phone.decide('learner')
  server.way = () => 'drops'
  // Without a line the hand-in is 'waiting' even before a request was made; with one it starts as
  // 'sending'.
  const line = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  expect(phone.handInState, 'before any try').toBe('waiting')
  await phone.deliver()
  line.mockRestore()
  server.way = () => 'arrives'
  // Stands for a hand-in by another device. held has no answer 1, hence one missing.
  server.handIns = 1
  expect(await phone.deliver()).toMatchObject({ end: 'closed', missing: 1 })
  expect(phone.answer('1')).toBe('A')
})

test('answers that come too late are counted and stay, for an attempt that is opened again', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  // An empty answer isn't counted as missing: of the two given here, missing is 1. It doesn't
  // reach the server later either.
  await attempt.give('2', '')
  server.isOver = true
  expect(await attempt.deliver()).toMatchObject({ end: 'closed', missing: 1 })
  expect([attempt.answer('1'), attempt.isDue()]).toEqual(['A', false])
  server.isOver = false
  // begin() opens the attempt again and keeps what is on the phone, so A goes out without being
  // given anew.
  await attempt.begin(about, false)
  await attempt.deliver()
  expect([server.held, attempt.handInState]).toEqual([{ 1: 'A' }, 'open'])
})

// Thousands of steps: a busy machine needs its time.
test('whatever the network does, the latest answer counts', { timeout: 120_000 }, async () => {
  // A seed fixes the whole run. It is part of each comparison, so a failure names the run to
  // repeat.
  for (let seed = 1; seed <= 60; seed += 1) {
    const roll = dice(seed)
    const server = new Server()
    const ways: Way[] = ['arrives', 'arrives', 'drops', 'loses', 'stalls']
    server.way = () => ways[roll(ways.length)]!
    // A list takes 0, 2, 4 or 6 s.
    server.delay = () => 2000 * roll(4)
    const [phone, desktop] = [newDevice(), newDevice()]
    let attempt = await start(phone, server)
    const latest: Answers = {}
    const goOnElsewhere = async (value: string) => {
      // What the phone had under way, nobody could tell from a later change.
      await vi.advanceTimersByTimeAsync(SENDING_LIMIT * 2)
      const { way, delay } = server
      // This stretch must succeed: were the desktop's answer lost on the way, latest would expect
      // something that the phone can't know. The random ways come back at the end.
      Object.assign(server, { way: () => 'arrives', delay: () => 0 })
      const other = await start(desktop, server)
      await other.read()
      latest[2] = value
      await other.give('2', value)
      await other.deliver()
      attempt = await start(phone, server)
      await attempt.read()
      Object.assign(server, { way, delay })
    }
    for (let step = 0; step < 25; step += 1) {
      // 0 to 4 give an answer, 5 to 9 deliver, 10 kills the app and 11 goes on at the desktop. The
      // number of the step serves as the answer, so an outdated value is easy to tell.
      const what = roll(12)
      if (what < 5) {
        const id = String(1 + roll(3))
        latest[id] = `${step}`
        await attempt.give(id, latest[id])
      } else if (what < 10) {
        // The screen reads by itself, too.
        if (what === 9) void attempt.read().catch(() => {})
        void attempt.deliver()
      } else if (what === 10) attempt = await start(phone, server)
      else await goOnElsewhere(`${step} elsewhere`)
      // Less than 15 s, where a stalled save takes 20 s to fail: steps often fall into a request
      // that is still under way.
      await vi.advanceTimersByTimeAsync(roll(15_000))
      const shown = Object.keys(latest).map((id) => [id, attempt.answer(id)])
      expect([seed, step, Object.fromEntries(shown)]).toEqual([seed, step, latest])
    }
    // A request of the killed process may still be under way.
    await vi.advanceTimersByTimeAsync(SENDING_LIMIT * 2)
    Object.assign(server, { way: () => 'arrives', delay: () => 0 })
    await attempt.decide('learner')
    // An earlier request may still make the attempt wait, so it gets up to nine tries, 5 s apart.
    for (let tries = 0; attempt.isDue() && tries < 9; tries += 1) {
      await attempt.deliver()
      await vi.advanceTimersByTimeAsync(5000)
    }
    expect([seed, server.held, server.handIns]).toEqual([seed, latest, 1])
  }
})

test('a hand-in at the end of the time outlasts every refusal, and the learner hears of it once', async () => {
  const server = new Server()
  const phone = newDevice()
  let attempt = await start(phone, server)
  await attempt.give('1', 'A')
  await attempt.decide('time')
  Object.assign(server, { way: () => 'busy', retryAfter: 60 })
  const busy = await attempt.deliver()
  expect([busy.end, busy.isWaiting, busy.after! >= 60_000]).toEqual([undefined, true, true])
  // The server would take it now, but the 60 s that it asked for aren't over.
  server.way = () => 'arrives'
  // Not before the server wants it.
  expect(await attempt.deliver()).toMatchObject({ isWaiting: true })
  expect(server.handIns).toBe(0)

  await vi.advanceTimersByTimeAsync(busy.after!)
  server.way = () => 'refuses'
  expect(await attempt.deliver()).toMatchObject({ end: 'refused', isWaiting: true })
  attempt = await start(phone, server)
  // That the learner was told of the refusal is kept across the kill: no end is reported a second
  // time, just the next try in 300_000 ms, five minutes.
  const again = await attempt.deliver()
  expect([again.end, again.after]).toEqual([undefined, 300_000])
  // A server in trouble may name a code as well: that outlasts any number of tries.
  server.way = () => 'explains'
  await vi.advanceTimersByTimeAsync(25 * HOUR)
  expect((await attempt.deliver()).isWaiting).toBe(true)
  await vi.advanceTimersByTimeAsync(HOUR)
  server.way = () => 'arrives'
  expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'time' })
  expect([server.held, server.handIns]).toEqual([{ 1: 'A' }, 1])
})

test.each([
  ['can be tapped again', true],
  ['goes out again where the paper was left', false],
])('a hand-in that is refused, as the look behind it is, %s', async (_, isShown) => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  const screen = { inUse: () => [], now: server.now, onMoved() {}, onOther() {}, onOutcome() {} }
  if (isShown) attempt.show(screen)
  await attempt.give('1', 'A')
  await attempt.decide('learner')
  server.way = () => 'refuses'
  const { end, isWaiting, after } = await attempt.deliver()
  // With the paper on the screen the learner can act, so the hand-in is given up and the paper
  // opens. Without a screen nobody would tap again, so it stays and goes out by itself after a
  // while.
  const expected = isShown ? ['refused', false, 'open'] : [undefined, true, 'waiting']
  expect([end, isWaiting, attempt.handInState]).toEqual(expected)
  server.way = () => 'arrives'
  if (isShown) await attempt.decide('learner')
  else await vi.advanceTimersByTimeAsync(after!)
  expect(await attempt.deliver()).toMatchObject({ end: 'done' })
  expect(server.held).toEqual({ 1: 'A' })
})

test('what the server refuses waits for no network any more', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  server.way = () => 'drops'
  await attempt.deliver()
  expect(attempt.saving).toBe('offline')
  server.way = () => 'explains'
  await attempt.deliver()
  // The network is there, and the answer is on the phone but not taken. Still calling this
  // 'offline' would make the learner wait for something that isn't lacking.
  expect(attempt.saving).toBe('kept')
})

test('what somebody on the way keeps back is neither taken for refused nor for arrived', async () => {
  const server = new Server()
  let attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  server.way = () => 'filters'
  expect(await attempt.deliver()).toMatchObject({ isWaiting: true, after: 300_000 })
  await attempt.decide('learner')
  expect(await attempt.deliver()).toMatchObject({ end: 'refused' })
  // Another device hands in, without that answer.
  server.handIns = 1
  expect(await attempt.deliver()).toMatchObject({ end: 'closed', missing: 1 })

  server.handIns = 0
  attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.decide('learner')
  // The client hears the same 403 as before, though this time the server has taken everything. It
  // has to look there before it calls the hand-in refused.
  server.way = () => 'hides'
  expect(await attempt.deliver()).toMatchObject({ end: 'done', missing: 0 })
  expect([server.held, server.handIns]).toEqual([{ 1: 'A' }, 1])
})

test.each<[Way, boolean]>([
  ['filters', true],
  ['drops', true],
  ['filters', false],
  ['drops', false],
])(
  'a text that a firewall keeps back (%s) holds up nothing else, and stays on the phone (onLine: %s)',
  async (way, onLine) => {
    // Browsers may say "offline" with a network there.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(onLine)
    // fetch gets an answer, so there is a network whatever onLine says.
    vi.stubGlobal('fetch', async () => new Response('0'))
    const server = new Server()
    server.endTime = server.now() + HOUR
    const phone = newDevice()
    let attempt = await start(phone, server)
    const attack = 'SELECT name FROM orders'
    // Goes by what is sent: anything with question 3 meets way, a save without it arrives, and a
    // hand-in without it is taken while its answer gets lost. Reads keep to server.way and
    // succeed.
    server.meets = ({ answers, kind }) => {
      if (answers[3]) return way
      return kind === 'handIn' ? 'loses' : 'arrives'
    }
    await attempt.give('1', 'A')
    await attempt.give('3', attack)
    await attempt.deliver()
    expect(server.held).toEqual({ 1: 'A' })
    await attempt.give('2', 'B')
    await attempt.decide('learner')
    const refused = { end: 'refused', keptBack: ['3'] }
    // By hand the paper isn't handed in without the text, as the learner can still change it;
    // keptBack names the question. At the end of the time, further down, the paper goes in without
    // it.
    expect(await attempt.deliver()).toMatchObject(refused)
    expect([server.held, attempt.handInState]).toEqual([{ 1: 'A', 2: 'B' }, 'open'])
    // Whoever only looks at the exam may never open the paper again.
    await attempt.decide('learner')
    expect(await attempt.settle()).toMatchObject({ ...refused, isWaiting: true })

    // The answer to the hand-in gets lost, and the app is killed.
    server.endTime = server.now()
    await attempt.decide('time')
    expect(await attempt.deliver()).toMatchObject({ isWaiting: true })
    attempt = await start(phone, server)
    expect(await attempt.deliver()).toMatchObject({ end: 'done', missing: 1 })
    expect([server.handIns, attempt.answer('3'), attempt.isDue()]).toEqual([1, attack, false])
  },
)

test('a hand-in that arrived unheard is no refused one, though the server knows of it late', async () => {
  const server = new Server()
  server.behind = 3000
  const phone = newDevice()
  let attempt = await start(phone, server)
  await attempt.give('1', 'written')
  await attempt.decide('learner')
  // The first hand-in is taken but unheard. Sent again, it gets status 2, while standing() says
  // 'open' for 3 s more. That looks like a refusal, so the attempt has to ask again before it
  // reports one.
  server.meets = () => (server.handIns ? 'arrives' : 'loses')
  await attempt.deliver()
  attempt = await start(phone, server)
  expect(await settled(attempt.settle())).toMatchObject({ end: 'done', missing: 0 })
})

test('what was refused goes with the next save, and holds up nothing new', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  // Bound, because the replacement calls it as a plain function and take needs its server.
  const take = server.take.bind(server)
  let isPicky = true
  // Turns down whatever contains question 1, while standing() goes on saying 'open'. Status 2 is
  // thus about the content here, not about a closed paper.
  server.take = (submission) =>
    isPicky && '1' in submission.answers ? { status: 2 } : take(submission)
  await attempt.give('1', 'A')
  await attempt.deliver()
  await attempt.give('2', 'B')
  // Together with 1, question 2 would be turned down as well, so it has to arrive in a submission
  // without it.
  await attempt.deliver()
  expect(server.held).toEqual({ 2: 'B' })
  isPicky = false
  await attempt.deliver()
  expect([server.held, attempt.saving]).toEqual([{ 1: 'A', 2: 'B' }, 'saved'])
})

test('a paper that nobody handed in is, after the end that the server names', async () => {
  for (let seed = 1; seed <= 60; seed += 1) {
    const roll = dice(seed)
    const server = new Server()
    const ways: Way[] = ['arrives', 'arrives', 'drops', 'loses', 'stalls', 'busy']
    server.endTime = server.now() + HOUR
    const devices = [newDevice(), newDevice()]
    let attempt = await start(devices[0]!, server)
    // Nobody calls decide() in this test: the attempt has to find out by itself that the time is
    // up.
    await attempt.give('1', 'A')
    await attempt.deliver()
    // The learner goes on elsewhere, or not at all; an administrator gives more time, or less.
    for (let step = 0; step < 12; step += 1) {
      server.way = () => ways[roll(ways.length)]!
      server.retryAfter = roll(2) ? roll(90) : undefined
      const what = roll(5)
      // Moves the end by -20 to +39 minutes; a roll of 5 takes 15 minutes away. An end that has
      // passed is moved no more.
      if (what === 0 && server.now() < server.endTime) server.endTime += (roll(60) - 20) * 60_000
      else if (what === 1) attempt = await start(devices[roll(2)]!, server)
      else void attempt.deliver()
      await vi.advanceTimersByTimeAsync(roll(20 * 60_000))
      if (server.handIns) break
    }
    server.way = () => 'arrives'
    attempt = await start(devices[0]!, server)
    for (let tries = 0; !server.handIns && tries < 60; tries += 1) {
      await attempt.deliver()
      await vi.advanceTimersByTimeAsync(5 * 60_000)
    }
    // Measured against the last end that the server had, with a second of tolerance. A hand-in by
    // an end that was put off since would come out as too early.
    const isLate = server.handedInAt >= server.endTime - 1000
    expect([seed, server.handIns, isLate, server.held]).toEqual([seed, 1, true, { 1: 'A' }])
  }
})

test('opening the exam settles a paper whose time is up, and leaves one that goes on', async () => {
  const server = new Server()
  server.endTime = server.now() + HOUR
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  const take = vi.spyOn(server, 'take')
  expect(await attempt.settle()).toMatchObject({ isSaved: false })
  expect(attempt.handInState).toBe('open')
  expect(take, 'nothing to send').not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(HOUR)
  server.way = () => 'busy'
  // The end has passed by the phone's reckoning, but the server can't be asked. settle() rejects
  // with its failure instead of guessing, and the caller has to deal with it.
  await expect(attempt.settle()).rejects.toThrow('429')
  server.way = () => 'arrives'
  expect(await settled(attempt.settle())).toMatchObject({ end: 'done', reason: 'time' })
})

test.each<HandInReason>(['learner', 'administrator', 'switches'])(
  'whoever looks at the exam while a hand-in waits takes nothing back (%s)',
  async (reason) => {
    const server = new Server()
    server.endTime = server.now() + HOUR
    const attempt = await start(newDevice(), server)
    await attempt.give('1', 'A')
    await attempt.decide(reason)
    const states: string[] = [attempt.handInState]
    // Runs at each request, so the states during a try are noted as well as those between tries.
    server.way = () => {
      states.push(attempt.handInState)
      return 'drops'
    }
    await attempt.deliver()
    expect(await attempt.settle()).toMatchObject({ isWaiting: true })
    const seen = [states[0], states[1], states.at(-1)]
    expect(seen, 'before and during tries').toEqual(['sending', 'sending', 'waiting'])
    expect([attempt.handInState, server.handIns]).toEqual(['waiting', 0])
    server.way = () => 'arrives'
    expect(await attempt.settle()).toMatchObject({ end: 'done', reason })
    expect(server.held).toEqual({ 1: 'A' })
  },
)

test('where the server names no end, its clock ends a paper that was left, unless another device goes on', async () => {
  const server = new Server()
  server.endTime = server.now() + HOUR
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  await attempt.deliver()
  server.endTime = undefined
  // 200 s past the end, and so beyond wakeAt, which lies 120 s after it.
  await vi.advanceTimersByTimeAsync(HOUR + 200_000)
  server.held[2] = 'from the desktop'
  await attempt.deliver()
  // The desktop's answer buys the paper time: 20 minutes later it isn't handed in yet, after 40 it
  // is.
  await vi.advanceTimersByTimeAsync(HOUR / 3)
  // The desktop may have been told of another end, and this phone hasn't.
  await attempt.deliver()
  expect(server.handIns).toBe(0)
  await vi.advanceTimersByTimeAsync(HOUR / 3)
  expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'time' })
})

test('while the line of the exam answers, a hand-in at its end asks nothing more, and never comes early', async () => {
  const server = new Server()
  const end = server.now() + HOUR
  server.endTime = end
  const attempt = await start(newDevice(), server)
  let openSince: number | undefined = performance.now()
  // Tells since when the line has been open, or undefined while it is silent.
  const lineOpenSince = async () => openSince
  const screen = { inUse: () => [], now: server.now, onMoved() {}, onOther() {}, onOutcome() {} }
  attempt.show({ ...screen, lineOpenSince })
  await attempt.give('1', 'A')
  await attempt.deliver()
  await attempt.readTimes()
  await vi.advanceTimersByTimeAsync(HOUR)
  // The administrator's word comes before the line's answer.
  openSince = undefined
  await attempt.decide('time')
  server.endTime = end + HOUR
  expect(await attempt.deliver(), 'a silent line proves nothing').toMatchObject({ end: 'early' })
  await vi.advanceTimersByTimeAsync(HOUR)
  // The line counts as open from the very start, so word of another end would have come over it.
  // The attempt may then hand in without asking for the time.
  openSince = 0
  const asked = vi.fn<() => Way>(() => 'arrives')
  // submit, answers, standing and times each call way once here, so a single call means that the
  // hand-in went alone.
  server.way = asked
  await attempt.decide('time')
  expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'time' })
  expect(asked, 'the hand-in alone').toHaveBeenCalledTimes(1)
  await attempt.readTimes()
  expect(attempt.timeLeft).toBe(0)
})

test('a server that asks for an hour is asked again within two minutes, and at once by hand', async () => {
  const server = new Server()
  const attempt = await start(newDevice(), server)
  await attempt.give('1', 'A')
  Object.assign(server, { way: () => 'busy', retryAfter: 3600 })
  expect((await attempt.deliver()).after).toBeLessThan(120_000)
  server.way = () => 'arrives'
  await attempt.decide('learner')
  // With true the delivery is one by hand. That cuts the wait to 5 s at most but doesn't do away
  // with it.
  const { after } = await attempt.deliver(true)
  expect(after).toBeLessThanOrEqual(5000)
  await vi.advanceTimersByTimeAsync(after!)
  expect(await settled(attempt.deliver())).toMatchObject({ end: 'done', reason: 'learner' })
})

test.each<Way>(['fails', 'busy'])(
  'a running paper opens again though the list of its answers %s, unless it was answered elsewhere',
  async (way) => {
    const server = new Server()
    server.endTime = server.now() + HOUR
    const phone = newDevice()
    let attempt = await start(phone, server)
    await attempt.give('1', 'A')
    await attempt.deliver()
    await attempt.give('1', 'B')
    server.listing = way
    attempt = await start(phone, server)
    // Must not reject: the time still runs, so the paper can open without the list. B stays on the
    // phone as long as nobody knows whether question 1 was changed elsewhere.
    await attempt.settle()
    expect([attempt.isUnread(), server.held]).toEqual([true, { 1: 'A' }])
    // savedAt is the stamp of this phone's own save. Where the latest save has the same stamp,
    // nothing came from elsewhere after it.
    expect(attempt.hasSavedLast(server.savedAt)).toBe(true)
    // What is answered then would count as older than what the learner has never seen here.
    expect(attempt.hasSavedLast(server.savedAt + 1000)).toBe(false)
  },
)

test('a server that fails to say when the time is up is asked again, though not for ever', async () => {
  const server = new Server()
  const end = server.now() + HOUR
  server.endTime = end
  const phone = newDevice()
  let attempt = await start(phone, server)
  await attempt.give('1', 'A')
  // 40 s beyond wakeAt, so the delivery looks at the time though nobody has decided to hand in.
  await vi.advanceTimersByTimeAsync(HOUR + 160_000)
  server.isBusy = true
  expect(await attempt.deliver()).toMatchObject({ isWaiting: true })
  expect([server.held, server.handIns], 'answers need not wait').toEqual([{ 1: 'A' }, 0])
  Object.assign(server, { isBusy: false, endTime: end + HOUR })
  await attempt.deliver()
  expect([server.handIns, attempt.about!.endTime]).toEqual([0, end + HOUR])

  server.isBusy = true
  // The clock is now 860 s past the new end, and the loop adds 900 s. After some 29 minutes
  // without a word on the end the hand-in goes, and the starts in between must not set that wait
  // back.
  await vi.advanceTimersByTimeAsync(HOUR + 700_000)
  // Whoever opens the app briefly doesn't begin anew.
  for (let starts = 0; starts < 3; starts += 1) {
    expect(await attempt.deliver(), 'one failure is no answer').toMatchObject({ isWaiting: true })
    await vi.advanceTimersByTimeAsync(300_000)
    attempt = await start(phone, server)
  }
  expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'time' })
  expect(server.held).toEqual({ 1: 'A' })
})

test.each<[string, Partial<Server>]>([
  ['fails to say when the time is up', { isBusy: true }],
  ['names no end', { endTime: undefined }],
  ['goes on naming the planned end', {}],
])('more time that a paper on the screen has missed counts where a server %s', async (_, how) => {
  const server = new Server()
  const end = server.now() + HOUR
  server.endTime = end
  const attempt = await start(newDevice(), server)
  attempt.show({ inUse: () => [], now: server.now, onMoved() {}, onOther() {}, onOutcome() {} })
  await attempt.give('1', 'A')
  await vi.advanceTimersByTimeAsync(HOUR + 60_000)
  // Whatever times() says in the three cases, the true end comes with the reply to the next
  // submission alone.
  Object.assign(server, how, { movedTo: end + HOUR })
  const take = vi.spyOn(server, 'take')
  await attempt.decide('time')
  // A save has to go before the hand-in. take would count a hand-in at once, and word of the extra
  // hour would come after the paper was closed.
  expect(await attempt.deliver()).toMatchObject({ end: 'early' })
  expect([attempt.handInState, attempt.about!.endTime]).toEqual(['open', end + HOUR])
  expect([server.held, take.mock.calls.length], 'one save asks and carries').toEqual([
    { 1: 'A' },
    1,
  ])
})

test('a paper on the screen outlasts a check that fails as the line comes back', async () => {
  const server = new Server()
  const end = server.now() + HOUR
  server.endTime = end
  const attempt = await start(newDevice(), server)
  attempt.show({ inUse: () => [], now: server.now, onMoved() {}, onOther() {}, onOutcome() {} })
  await vi.advanceTimersByTimeAsync(HOUR + 60_000)
  Object.assign(server, { isBusy: true, endTime: end + HOUR })
  await attempt.decide('time')
  // The check of the time fails, so the attempt has to name a later try and must not take the
  // failure for a yes.
  const { after } = await attempt.deliver()
  await vi.advanceTimersByTimeAsync(after!)
  server.isBusy = false
  expect(await attempt.deliver()).toMatchObject({ end: 'early' })
  expect([attempt.about!.endTime, server.handIns]).toEqual([end + HOUR, 0])
})

test('before a paper that was left is handed in, a save asks for another end', async () => {
  const server = new Server()
  const end = server.now() + HOUR
  server.endTime = end
  const attempt = await start(newDevice(), server)
  // From here times() names no end, and the extra hour comes with one reply alone.
  Object.assign(server, { endTime: undefined, movedTo: end + HOUR })
  await vi.advanceTimersByTimeAsync(HOUR + 160_000)
  // No answer was given, so there is nothing to carry, and yet a save goes out to ask. Its reply
  // moves the end, and the paper is no longer due.
  await attempt.deliver()
  expect([server.handIns, attempt.isDue()]).toEqual([0, false])
  await vi.advanceTimersByTimeAsync(HOUR)
  // 160 s past the new end. movedTo was used up by the first save, so nothing puts the hand-in off
  // any more.
  expect(await attempt.deliver()).toMatchObject({ end: 'done', reason: 'time' })
})
