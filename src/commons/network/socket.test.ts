/*
 * Tests the shared socket through its two users, the course and the exam. A fake `WebSocket` puts
 * itself into `lines` when it is constructed, and the test then opens it, speaks on it or ends it
 * as a server would. Timers are fake, so heartbeats and pauses run only when a test moves the
 * clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as exam from '@/pages/activity/exam/js/exam-websocket'
import * as course from '@/pages/study/course/detail/course-websocket'

/** The line as the browser would hold it; the test plays the server. */
class Line extends EventTarget {
  /**
   * The stub replaces the whole class, and `send` in the module compares `readyState` with this
   * constant.
   */
  static readonly OPEN = 1
  readyState = 0
  sent: string[] = []
  constructor(readonly url: string) {
    super()
    lines.push(this)
  }
  open() {
    this.readyState = 1
    this.dispatchEvent(new Event('open'))
  }
  say(...texts: string[]) {
    for (const data of texts) this.dispatchEvent(new MessageEvent('message', { data }))
  }
  end(code: number) {
    this.readyState = 3
    this.dispatchEvent(Object.assign(new Event('close'), { code }))
  }
  send(text: string) {
    this.sent.push(text)
  }
  /**
   * Only marks the line as closing; the close event comes when a test calls `end`, even much
   * later.
   */
  close() {
    this.readyState = 2
  }
}

let lines: Line[]
const last = () => lines.at(-1)!
const heard: unknown[][] = []
const listener = (name: string) => (text?: string) => void heard.push([name, text])

const study = (auth = 'Bearer__a') =>
  course.connect(
    { auth, id: '5' },
    {
      otherClientStudy: listener('other'),
      multipleClientStudy: listener('multiple'),
      timeExpand: listener('time'),
    },
  )
const sit = (id = '7', auth?: string) =>
  exam.connect(
    { id, ...(auth && { auth }) },
    {
      submitPaper: listener('submit'),
      timeExpand: listener('time'),
      mutipleClientLogin: listener('login'),
    },
  )

beforeEach(() => {
  lines = []
  heard.length = 0
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', Line)
})
afterEach(() => {
  // Both modules hold their line between calls, so the next test would otherwise start with this
  // one's.
  course.disconnect()
  exam.disconnect()
  localStorage.clear()
  vi.useRealTimers()
})

test('a course hears its three words and keeps the line alive', () => {
  study()
  expect(last().url).toBe('wss://learn.example.com//api/v1//course-study/ws/course?token=Bearer__a')
  last().open()
  last().say('PANG', 'otherClientStudy', 'multipleClientStudy', 'timeExpand_10', 'anything')
  expect(heard).toEqual([
    ['other', undefined],
    ['multiple', undefined],
    ['time', '10'],
  ])
  // Beats at 10 and 20 seconds send two of the three; the first went out before them. A beat at 30
  // seconds would find two unanswered and open a new line instead.
  vi.advanceTimersByTime(20_000)
  expect(last().sent).toEqual(['PING', 'PING', 'PING'])
})

test('an exam names itself in every frame', () => {
  // The frame's id is the clock in milliseconds: 1000 on opening, 11000 at the beat ten seconds
  // later.
  vi.setSystemTime(1000)
  sit('7', 'Bearer__a')
  last().open()
  last().say('timeExpand_10', 'mutipleClientLogin', 'submitPaper')
  expect(heard).toEqual([
    ['time', 'timeExpand_10'],
    ['login', undefined],
    ['submit', undefined],
  ])
  vi.advanceTimersByTime(10_000)
  expect(last().sent).toEqual([
    '{"headers":{"Authorization":"Bearer__a"},"url":"","id":"1000","data":{"examId":"7"}}',
    '{"headers":{"Authorization":"Bearer__a"},"url":"","id":"11000","data":{"examId":"7","PING":"PING"}}',
  ])
})

test('a line left while it connects is closed and never heard again', () => {
  sit('7')
  const former = last()
  sit('8')
  expect(former.readyState).toBe(2)
  former.open()
  former.say('submitPaper')
  former.end(1013)
  // Code 1013 asks for another try, and the longest pause is 60 seconds, so a retry of the former
  // line would have shown by now.
  vi.advanceTimersByTime(200_000)
  expect(heard).toEqual([])
  expect(former.sent).toEqual([])
  expect(lines).toHaveLength(2)
})

test('the same member keeps the line, another one gets a new one', () => {
  study()
  study()
  expect(lines).toHaveLength(1)
  study('Bearer__b')
  expect(lines.map(({ url }) => url.slice(-1))).toEqual(['a', 'b'])
})

// Code 1000 ends a line for good. After 1006 the course waits for the network, while the exam also
// returns by itself. After 1013 the course returns by itself too, and `online` then adds nothing,
// because the new line no longer counts as broken.
test.each([
  ['course', 1000, 0, 0, study],
  ['course', 1013, 1, 1, study],
  ['course', 1006, 0, 1, study],
  ['exam', 1000, 0, 0, sit],
  ['exam', 1006, 1, 1, sit],
] as const)(
  '%s closed with %d: %d new lines by itself, %d once online',
  (_, code, byItself, onceOnline, connect) => {
    connect()
    last().open()
    last().end(code)
    vi.advanceTimersByTime(1500)
    expect(lines).toHaveLength(1 + byItself)
    window.dispatchEvent(new Event('online'))
    expect(lines).toHaveLength(1 + onceOnline)
  },
)

test('a server that keeps refusing is asked less and less often', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0)
  study()
  const pauses = Array.from({ length: 8 }, () => {
    last().end(1013)
    // Asking again during the pause must not cut it short. No line opens here, so no beat sets the
    // failures back and the pause doubles: the seventh would be 64 seconds and is held at 60.
    study()
    const start = Date.now()
    vi.advanceTimersToNextTimer()
    return (Date.now() - start) / 1000
  })
  expect(pauses).toEqual([1, 2, 4, 8, 16, 32, 60, 60])
})

test('a line that went dead without a word is replaced', () => {
  sit()
  last().open()
  last().say('PANG')
  // The answer sets the count to 0; the beats at 10 and 20 seconds raise it to 2, and the one at
  // 30 gives the line up.
  vi.advanceTimersByTime(30_000)
  expect(lines).toHaveLength(2)
})

test('sockets go to the company site that requests go to', () => {
  localStorage.setItem('_app_url_temp_changeCompanyName', '1')
  vi.stubGlobal('_app_url_temp_root', 'https://own.example')
  sit()
  // Only the host is taken from the switched address; the scheme comes from the deployment and the
  // path from the settings.
  expect(last().url).toBe('wss://own.example//api/v1//exam/ws/exam')
})
