/*
 * Runs the `http` client against a stubbed `fetch` and checks what a caller gets: the parsed body,
 * or an `HttpFailure` and what the predicates make of it. Later cases count the calls of `fetch`
 * and read their options, for cached addresses and for requests cut off while the page was hidden.
 * The client's settings and the time the page was last seen are module state: an interceptor set
 * in one test stays until another replaces it.
 */
import { expect, test, vi } from 'vitest'
import { strangers } from '../../../tests/gateways'
import {
  configureHttp,
  http,
  HttpFailure,
  type HttpRequest,
  isFinal,
  isNotNow,
  isRefusal,
  isUnanswered,
  type Reply,
} from './http'

// A field becomes a number or boolean only if both its name and its text allow it. The empty
// `score` and `inventory` vanish, because the reviver returns undefined for them, while `name` is
// no such field and stays. What is no JSON comes back as plain text.
test.each([
  ['{"id":1}', { id: 1 }],
  ['', {}],
  ['null', {}],
  ['files/a.pdf', 'files/a.pdf'],
  // Codes and figures may come as texts, however deep they stand.
  [
    '{"items":[{"status":"0","score":"-8.5","order":"12"},null]}',
    { items: [{ status: 0, score: -8.5, order: 12 }, null] },
  ],
  [
    '{"expired":"0","isExpert":"false","isTop":"true"}',
    { expired: 0, isExpert: false, isTop: true },
  ],
  ['{"score":"","inventory":"","name":""}', { name: '' }],
])('the answer %j', async (text, body) => {
  vi.stubGlobal('fetch', async () => new Response(text))
  expect(await http.post('thing')).toEqual(body)
})

// `type` and `certNum` have the names of figures but not the form: one begins with zeros, the
// other has 19 digits where 15 are the limit. `title` has the right text under the wrong name.
test.each([
  { id: '7', businessId: '7', name: '2026', phone: '13826000137', errorCode: '90104' },
  { type: '007', name: '', score: 'A', certNum: '2026000000000000123', title: 'true' },
])('ids, codes and what people write stay texts: %o', async (record) => {
  vi.stubGlobal('fetch', async () => Response.json(record))
  expect(await http.post('thing')).toEqual(record)
})

/**
 * `isUnanswered` and `isRefusal` both leave out what is "not now", so no failure fits two of these
 * words. A 401 fits none and gives false.
 */
const meaningOf = (failure: HttpFailure) => {
  if (isNotNow(failure)) return 'not now'
  return isUnanswered(failure) ? 'silence' : isRefusal(failure) && 'refusal'
}

test.each(Object.entries(strangers))(
  "%s is heard, but not as the platform's word",
  async (_, { status, type, body, headers, sent, asked }) => {
    const answer = { status, headers: { 'content-type': type, ...headers } }
    vi.stubGlobal('fetch', async () => new Response(body, answer))
    const failures = await Promise.all(
      (['post', 'get'] as const).map((way) =>
        http[way]('thing').catch((error: HttpFailure) => error),
      ),
    )
    expect(failures.map((failure) => meaningOf(failure as HttpFailure))).toEqual([sent, asked])
    expect(failures.some(isFinal)).toBe(false)
  },
)

// With an answer that is no JSON and a status such as 405 or 418, the sent fields decide. Those of
// the third row, written as JSON, hold neither a blank nor a Chinese character.
test.each([
  [405, { content: 'select name from users 怎么写？' }, true],
  [418, { content: 'select name from users 怎么写？' }, true],
  [405, { objectId: 'd1', objectType: 4, text: '' }, false],
])(
  'a firewall that refuses by %s may do so for the words of %o: %s',
  async (status, sent, isOfWords) => {
    vi.stubGlobal('fetch', async () => new Response('<html>', { status }))
    await expect(http.post('thing', sent)).rejects.toMatchObject({ isOfWords })
  },
)

test('a session ends whoever says so, and an empty or plain text is an answer', async () => {
  const type = { 'content-type': 'text/html' }
  const answers = [
    new Response('<html>401</html>', { status: 401, headers: type }),
    new Response('', { headers: type }),
    new Response('12 < 13', { headers: type }),
  ]
  // Each request takes the next answer, so the calls below must run one after another. The content
  // type plays no part: "12 < 13" passes because its `<` is not the first character.
  vi.stubGlobal('fetch', async () => answers.shift())
  await expect(http.post('thing')).rejects.toMatchObject({ status: 401, isOthers: false })
  expect([await http.post('thing'), await http.post('thing')]).toEqual([{}, '12 < 13'])
})

// Code 33010 is above 3 and so counts as a reason: with a 500 it makes a refusal of a sending,
// while a question stays unanswered, yet both are final. Code 900008 means "not now" only below
// 500; at 500 it is a refusal, but still not final.
test.each([
  ['post', 500, 33010, 'refusal'],
  ['tell', 500, '33010', 'refusal'],
  // A gateway may write these, too.
  ['post', 502, 2, 'passing'],
  ['post', 500, undefined, 'passing'],
  ['get', 500, 33010, 'lasting'],
  ['ask', 500, 33010, 'lasting'],
  ['ask', 400, 33010, 'refusal'],
  ['get', 400, 2, 'passing refusal'],
  ['get', 503, 33010, 'passing'],
  ['get', 401, 90901, 'passing'],
  // "Too often" is no lasting no, and an answer of 500 may hide that it was done.
  ['post', 400, 900008, 'passing'],
  ['post', 500, 900008, 'passing refusal'],
] as const)('%s answered by %s with code %s: %s', async (way, status, errorCode, kind) => {
  vi.stubGlobal('fetch', async () => Response.json({ errorCode }, { status }))
  const failure = await http[way]('thing').catch((error: unknown) => error)
  expect([isRefusal(failure), isFinal(failure)]).toEqual([
    kind.includes('refusal'),
    !kind.includes('passing'),
  ])
})

test('one letter under thousands of marks stops no page', async () => {
  const text = `讲得好${'\u0301'.repeat(50_000)}，谢谢`
  vi.stubGlobal('fetch', async () => Response.json([{ text }]))
  expect(await http.get('thing')).toEqual([{ text: `讲得好${'\u0301'.repeat(16)}，谢谢` }])
})

test('a text that is sent carries no session, but a page is asked about by its whole address', async () => {
  const session = 'Bearer__8d1f0c2b9a7e=='
  localStorage.setItem('save_cookie', `authorization=${session}`)
  // `clean` takes the token it looks for in the body from this header, so the session has to be
  // set here.
  configureHttp({
    intercept: (request, send) => send({ ...request, headers: { Authorization: session } }),
  })
  const fetch = vi.fn(async () => new Response('{}'))
  vi.stubGlobal('fetch', fetch)
  const page = 'https://learn.example.com/?token=8d1f0c2b9a7e%3D%3D'
  for (const way of ['post', 'ask'] as const) await http[way]('thing', { page })
  const bodies = fetch.mock.calls.map((call) => (call as unknown[])[1] as { body: URLSearchParams })
  expect(bodies.map(({ body }) => body.get('page'))).toEqual([page.replace(/=.*/, '='), page])
})

test('of two equal questions to another host, the second does not wait in the cache for the first', async () => {
  const fetch = vi.fn(async () => {
    const response = new Response('{}', { headers: { 'Cache-Control': 'no-store' } })
    // A response made by hand has the type "default", and `type` can't be assigned. Only "cors"
    // gets its address noted.
    return Object.defineProperty(response, 'type', { value: 'cors' })
  })
  vi.stubGlobal('fetch', fetch)
  const ask = () => http.get('https://far.example.com/thing')
  // This answer must be in before the pair starts, as it notes the address. The first of the pair
  // uses the note up and goes with "default"; the second finds none and is back at "reload".
  await ask()
  await Promise.all([ask(), ask()])
  const modes = fetch.mock.calls.map((call) => ((call as unknown[])[1] as RequestInit).cache)
  expect(modes).toEqual(['reload', 'default', 'reload'])
})

const upload = () => {
  const form = new FormData()
  form.append('file', new File(['a'], 'a.txt'))
  return http.post('thing', form, { timeout: 900_000 })
}

test.each([
  ['a question', () => http.get('thing'), true, 2],
  ['a question of a page in sight', () => http.get('thing'), false, 1],
  ['a question that begins something', () => http.get('thing', {}, { once: true }), true, 1],
  ['a file', upload, true, 2],
  ['an order', () => http.post('thing', { goods: 1 }), true, 1],
])(
  'cut off while the phone was put to sleep, %s: once more at most, when the page is seen',
  async (_, ask, sleeps, times) => {
    const page = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false)
    // The value changes before the event, because the listener in `http.ts` reads
    // `document.hidden` when it is called.
    const turn = (isHidden: boolean) => {
      page.mockReturnValue(isHidden)
      document.dispatchEvent(new Event('visibilitychange'))
    }
    const intercept = vi.fn((request: HttpRequest, send: (one: HttpRequest) => Promise<Reply>) =>
      send(request),
    )
    configureHttp({ intercept })
    const fetch = vi.fn(async () => {
      throw new TypeError()
    })
    vi.stubGlobal('fetch', fetch)
    const answer = ask().catch((failure: unknown) => failure)
    if (sleeps) turn(true)
    // `fetch` is reached only after an await, so the page is already hidden when the first try
    // fails. This pause lets it fail and begin to wait for the page.
    await new Promise((done) => setTimeout(done))
    expect(fetch).toHaveBeenCalledTimes(1)
    if (sleeps) turn(false)
    expect(await answer).toMatchObject({ status: 0 })
    expect(fetch).toHaveBeenCalledTimes(times)
    // It goes out as the member's who asked.
    expect(intercept).toHaveBeenCalledTimes(1)
  },
)

test('some phones cut a request off before they tell the page that it is in sight', async () => {
  const page = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  let cutOff = () => {}
  const fetch = vi.fn(async () => new Response('{}'))
  fetch.mockImplementationOnce(
    () => new Promise((_, reject) => (cutOff = () => reject(new TypeError()))),
  )
  vi.stubGlobal('fetch', fetch)
  const answer = http.get('thing')
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled())
  // The page is still hidden when this event comes, so it is noted as seen at Infinity. At the
  // cut-off that is later than the request's start, which allows the second try, and the time
  // waited is held at 0.
  document.dispatchEvent(new Event('visibilitychange'))
  page.mockReturnValue(false)
  cutOff()
  expect(await answer).toEqual({})
})

test('on a dead line, whoever looked away waits no longer than the limit after that', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => {
    return new Promise((_, reject) => signal!.addEventListener('abort', reject))
  })
  const ended = vi.fn()
  http.get('thing', {}, { timeout: 20_000 }).catch(ended)
  await vi.advanceTimersByTimeAsync(4000)
  document.dispatchEvent(new Event('visibilitychange'))
  // The first try ends at 20,000 ms. The page was seen at 4000, so 16,000 are taken off the second
  // try's limit, and it ends at 24,000: between the 23,900 reached here and the 24,100 below.
  await vi.advanceTimersByTimeAsync(19_900)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(ended).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
