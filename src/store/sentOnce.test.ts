/*
 * Runs `sentOnce` and `arrivedUnheard` against a small back end in memory, to show that a wish
 * isn't carried out twice when its answer is lost, late or a refusal. Each post takes the next
 * entry of `ways` and each look the next of `looks`; where a list is used up, the post succeeds
 * and the look works. `there` holds the votes that arrived, `sent` the number of each try. Timers
 * are faked, so waiting and trying again go on only while a test moves the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure, LateAnswer, SessionOver, UnknownOutcome } from '@/commons/network/http'
import { HeldBack } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { arrivedUnheard, sentOnce } from './sentOnce'
import { store } from './store'

// Only `toast` is replaced. The rest stays real, because `sentOnce` throws the `HeldBack` of this
// module and a test checks for that same class.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toast: vi.fn(),
}))

/** A back end that keeps votes and may answer in any way, or not. */
type Way = (take: () => string) => string
const there: { id: number; name: string }[] = []
const sent: string[] = []
let ways: Way[] = []
let looks: Way[] = []

/**
 * Ids count from 1, so the first vote answers "vote-1". Where a colleague's vote is there already,
 * the member's own is "vote-2".
 */
const take = (name: string) => {
  there.push({ id: there.length + 1, name })
  return `vote-${there.length}`
}
const done: Way = (taken) => taken()
const fails =
  (status: number, retryAfter?: number): Way =>
  () => {
    throw new HttpFailure(status, {}, { retryAfter })
  }
/** Refused for a reason, by the status of a server's own trouble. */
const explains: Way = () => {
  throw new HttpFailure(500, { errorCode: 60121 }, { isOfSending: true })
}
const explained = expect.objectContaining({ status: 500 })
/** Somebody on the way doesn't like the question, or the answer. */
const blocks: Way = () => {
  throw new HttpFailure(403, {}, { isOfSending: true, isOthers: true })
}
const blocked = expect.objectContaining({ status: 403 })
/** Taken, but nobody hears of it. */
const loses: Way = (taken) => {
  taken()
  throw new HttpFailure(0)
}

const publish = (name: string) =>
  sentOnce({
    about: ['vote', 'class-1'],
    content: { name },
    // The ids from before the first try let `find` tell votes of one name apart: with a
    // colleague's Monday as 1, known is [1] and only a later id can match.
    before: () => there.map(({ id }) => id),
    find: async (known: number[]) => {
      // A failing entry throws here, so `find` rejects, which means that nobody can tell. The
      // function handed to it adds no vote.
      looks.shift()?.(() => '')
      const own = there.find((one) => one.name === name && !known.includes(one.id))
      return own && `vote-${own.id}`
    },
    post: async (requestId) => {
      // Noted before the answer is chosen, so that failed tries count as well.
      sent.push(requestId)
      return (ways.shift() ?? done)(() => take(name))
    },
  })

/** Runs all waiting out, and answers with the result or the failure. */
async function outcome(promise: Promise<unknown>): Promise<unknown> {
  // The failure is caught before the clock moves; otherwise a rejection during the wait would
  // count as unhandled. It comes back as a value to compare.
  const settled = promise.catch((failure: unknown) => failure)
  await vi.advanceTimersByTimeAsync(90_000)
  return settled
}

beforeEach(() => {
  // Promises and microtasks stay real, so the code between two timers runs on by itself.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  localStorage.clear()
  Object.assign(rootVm, {
    $store: store,
    global: { currentUser: { id: `member-${Math.random()}` } },
  })
  store.state.login.isLogin = true
  there.length = 0
  sent.length = 0
  ways = []
  looks = []
  // Vitest runs the returned function after each test.
  return () => vi.useRealTimers()
})

// The columns are the name, the answers to the posts, the answers to the looks, the outcome and
// the number of tries. Behind a 503 a look comes before another try, so the vote is found after
// one.
test.each<[string, Way[], Way[], unknown, number]>([
  ['taken', [done], [], 'vote-2', 1],
  ['taken, the answer lost', [loses], [], 'vote-2', 1],
  ['refused', [fails(400)], [], expect.objectContaining({ status: 400 }), 1],
  ['refused by 500', [explains], [], explained, 1],
  ['taken behind that', [(taken) => (taken(), explains(taken))], [], 'vote-2', 1],
  ['blocked on the way', [blocks], [], blocked, 1],
  ['taken, the answer blocked', [(taken) => (taken(), blocks(taken))], [], 'vote-2', 1],
  ['too many at once', [fails(429, 2), fails(429), done], [], 'vote-2', 3],
  ['longer than anybody waits', [fails(429, 60)], [], expect.objectContaining({ status: 429 }), 1],
  ['behind a 503 it was taken', [(taken) => (taken(), fails(503)(taken))], [], 'vote-2', 1],
  ['nobody can look', [loses], [fails(0)], expect.any(UnknownOutcome), 1],
  ['not there yet', [fails(504)], [], expect.any(UnknownOutcome), 1],
  ['refused, and nobody can look', [explains], [fails(0)], explained, 1],
])('%s', async (_, answers, lookAnswers, result, tries) => {
  // A colleague's vote of the same name is no sign of this one.
  take('Monday')
  ways = answers
  looks = lookAnswers
  expect(await outcome(publish('Monday'))).toEqual(result)
  expect(sent).toHaveLength(tries)
  // However many tries there were, all went under one number.
  expect(new Set(sent).size).toBe(1)
})

test.each([
  ['wrong', async () => new Response('', { status: 502 }), 'vote-1'],
  ['right', () => Promise.reject(new TypeError()), expect.objectContaining({ status: 0 })],
])('a browser that says "offline", and is %s', async (_, fetch, result) => {
  // Any answer, even a 502, shows that the network is there, and the vote goes out. When `fetch`
  // rejects, `sentOnce` stops with status 0 before it posts, so `there` and `sent` both stay
  // empty.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  vi.stubGlobal('fetch', fetch)
  expect(await outcome(publish('Monday'))).toEqual(result)
  expect(sent).toHaveLength(there.length)
})

test('the same from another screen waits for the answer to the first, however slow its way there', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  vi.stubGlobal('fetch', async () => {
    await new Promise((done) => setTimeout(done, 3000))
    return new Response('{}')
  })
  const first = publish('Monday')
  // The first call still waits for its check of the network, which takes 3 seconds. The second,
  // with the same content, gets the promise of the first instead of a sending of its own.
  await vi.advanceTimersByTimeAsync(1000)
  expect(await outcome(Promise.all([first, publish('Monday')]))).toEqual(['vote-1', 'vote-1'])
  expect(there).toHaveLength(1)
  // Known now: the next one is another.
  expect(await outcome(publish('Monday'))).toBe('vote-2')
})

test('a fault of our own behind a sending is no refusal: it is looked for, and the fault comes to light', async () => {
  const faults: (() => void)[] = []
  // Keeps the function instead of running it, so that the fault can be thrown within the
  // expectation below.
  vi.spyOn(globalThis, 'queueMicrotask').mockImplementation((fault) => void faults.push(fault))
  ways = [
    (taken) => {
      taken()
      throw new TypeError('nothing there')
    },
  ]
  expect(await outcome(publish('Monday'))).toBe('vote-1')
  expect(faults[0]).toThrow('nothing there')
})

test('what is in doubt is looked for before it goes again, with the same number', async () => {
  ways = [fails(504), fails(504)]
  await outcome(publish('Monday'))
  await outcome(publish('Monday'))
  // The second call looked, found nothing and sent again. Now the vote turns up, so the third call
  // finds it and posts nothing, and the doubt ends.
  expect(sent).toHaveLength(2)
  take('Monday')
  expect(await outcome(publish('Monday'))).toBe('vote-1')
  expect(sent[1]).toBe(sent[0])
  // Known now: the next one is another.
  expect(await outcome(publish('Monday'))).toBe('vote-2')
  expect(sent[2]).not.toBe(sent[0])
})

test.each([
  ['refused', explains, explained],
  ['blocked', blocks, blocked],
])(
  'what was %s and had arrived all the same is not sent twice, though nobody could look at first',
  async (_, refuses, told) => {
    ways = [(taken) => (taken(), refuses(taken))]
    // The failed look leaves the doubt in place behind the refusal, so the second call looks first
    // and finds the vote.
    looks = [fails(0)]
    expect(await outcome(publish('Monday'))).toEqual(told)
    expect(await outcome(publish('Monday'))).toBe('vote-1')
    expect(there).toHaveLength(1)
  },
)

test('an ended session refuses for certain, and leaves earlier doubt as it was', async () => {
  // The first two calls end without doubt and have a number each. The 504 leaves doubt, which the
  // next 401 doesn't clear, so the last three share one number; the fifth finds no entry and
  // succeeds.
  ways = [explains, fails(401), fails(504), fails(401)]
  for (let time = 0; time < 5; time++) await outcome(publish('Monday'))
  const [explained, refused, ...doubtful] = sent
  expect(refused).not.toBe(explained)
  expect(doubtful).toHaveLength(3)
  expect(new Set(doubtful).size).toBe(1)
  expect(doubtful).not.toContain(refused)
})

test('a changed wish is held back once when the first has arrived', async () => {
  ways = [fails(504)]
  await outcome(publish('Monday'))
  take('Monday')
  const renamed = () =>
    sentOnce({
      about: ['vote', 'class-1'],
      content: { name: 'Tuesday' },
      // The first look is given the earlier content, "Monday", and finds it. That clears the
      // doubt, so the second call sends "Tuesday", and `push` answers the new length, 2.
      find: async (_: unknown, { name }) => there.find((one) => one.name === name)?.id,
      post: async () => there.push({ id: 9, name: 'Tuesday' }),
    })
  expect(await outcome(renamed())).toBeInstanceOf(HeldBack)
  expect(there).toHaveLength(1)
  expect(await outcome(renamed())).toBe(2)
})

test('what waits for a busy server is not sent for the next member', async () => {
  ways = [fails(429, 5)]
  const waiting = outcome(publish('Monday'))
  await vi.advanceTimersByTimeAsync(2000)
  // The change falls into the wait before the second try, which must not go out under another
  // member.
  rootVm.global.currentUser = { id: 'somebody else' }
  expect(await waiting).toBeInstanceOf(SessionOver)
  expect(there).toEqual([])
})

test('a late answer leaves a newer wish in doubt', async () => {
  let answer = () => {}
  const slow = sentOnce({
    about: ['vote', 'class-1'],
    content: { name: 'Sunday' },
    post: () => new Promise<string>((resolve) => (answer = () => resolve('late'))),
  })
  // Lets the slow sending reach its post, which sets `answer`. When Sunday's answer comes, it may
  // clear only its own doubt, not Monday's, which has taken its place.
  await vi.advanceTimersByTimeAsync(10)
  ways = [fails(504)]
  await outcome(publish('Monday'))
  answer()
  await outcome(slow)
  await outcome(publish('Monday'))
  expect(sent[1]).toBe(sent[0])
})

test('after the end of a session nothing is looked up or sent again', async () => {
  const look = vi.fn(async () => 'found')
  const ended = (failure: HttpFailure, change = () => {}) =>
    outcome(
      sentOnce({
        about: ['order', failure.status],
        content: 1,
        find: look,
        post: async () => {
          change()
          throw failure
        },
      }),
    )
  expect(await ended(new LateAnswer())).toBeInstanceOf(LateAnswer)
  const signOut = () => (store.state.login.isLogin = false)
  // The member signs out while the post is under way. Status 0 would otherwise call for a look.
  expect(await ended(new HttpFailure(0), () => void signOut())).toBeInstanceOf(SessionOver)
  expect(look).not.toHaveBeenCalled()
})

test.each([
  [1, false],
  [72, true],
])(
  'what arrived unheard is told once; after %i hours the member means another',
  async (hours, isPast) => {
    ways = [loses]
    looks = [fails(0)]
    await outcome(publish('Monday'))
    // Doubt lasts 24 hours: 1 hour is within it, 72 are past. The vote is found either way, which
    // clears the doubt, so asking again brings nothing.
    vi.setSystemTime(Date.now() + hours * 3_600_000)
    const ask = () => arrivedUnheard({ about: ['vote', 'class-1'], find: async () => there[0] })
    expect(await ask()).toEqual({ found: there[0], isPast })
    expect(await ask()).toBeUndefined()
  },
)
