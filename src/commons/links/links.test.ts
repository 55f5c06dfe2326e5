/*
 * Checks where links lead: to a screen, to a store action that opens an object, to an outside
 * page, or nowhere. Router, store and plugins are replaced by recorders: pushes and dispatches
 * land in `opened` in the order they happen, outside pages are read by `visits`, and messages by
 * `refusals`. The plugins reply from `answers`, and dispatches reject with `failure`, so a test
 * sets these two before it follows a link.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import router from '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '@/store/store'
import { HttpFailure } from '../network/http'
import { toast } from '../screen/feedback'
import { getSchemeURL, jumpToUrl } from './links'
import { startPlugin } from '../plugin/plugins'
import { rootVm, setVm } from '../session/setVm'

// The recorder below resolves each path against the router, so the routes have to be there before
// the first test.
await allScreens()

const device = vi.hoisted(() => ({ isIOS: true, isBrowser: false }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  get isIOS() {
    return device.isIOS
  },
  get isBrowser() {
    return device.isBrowser
  },
}))
vi.mock('../plugin/plugins', () => ({ startPlugin: vi.fn() }))
// The router's `push` is replaced here, so no navigation would ever lead away from a start screen
// and end the real wait.
vi.mock('./afterStart', () => ({ afterStart: () => Promise.resolve() }))
vi.mock('../screen/feedback', () => ({
  messageBox: vi.fn(),
  closeMessageBox: vi.fn(),
  toast: vi.fn<() => Promise<void>>(async () => {}),
}))

const SITE = 'https://learn.example.com'
const page = window as unknown as Record<string, unknown>
const LINK = { isByLink: true }
const opened: unknown[] = []
let answers: Record<string, unknown>
let failure: Error

beforeEach(() => {
  vi.clearAllMocks()
  Object.assign(device, { isIOS: true, isBrowser: false })
  page.NativeBridge = {}
  localStorage.setItem('save_cookie', 'authorization=Bearer__secret')
  opened.length = 0
  answers = {}
  failure = new Error('refused')
  setVm({ $store: store, $router: router })
  rootVm.global = { currentUser: { id: 'u1' } }
  store.state.login.isLogin = true
  // Nothing is navigated, so the current route stays as it is. A path without a route is recorded
  // with a prefix and can't pass for an opened screen.
  vi.spyOn(router, 'push').mockImplementation((to) => {
    const { fullPath, matched } = router.resolve(to)
    opened.push(matched.length ? fullPath : `no such screen: ${fullPath}`)
    return Promise.resolve()
  })
  // The rejection is a plain error unless a test sets another, so by default the action is the
  // only thing recorded.
  vi.spyOn(store, 'dispatch').mockImplementation(((name: string, payload: object) => {
    opened.push([name, payload])
    return Promise.reject(failure)
  }) as never)
  // The check is for the key, not the value, so a plugin can also answer null. A name that isn't
  // in `answers` gets no reply at all.
  vi.mocked(startPlugin).mockImplementation(((name: string, options: object = {}) => {
    const { iosSuc, androidSuc } = options as Partial<Record<string, (answer: unknown) => void>>
    if (name in answers) (name.startsWith('android') ? androidSuc : iosSuc)?.(answers[name])
  }) as never)
})

beforeAll(() => loadTexts())

/**
 * A timer fires only after the promise callbacks already queued, and those they queue in turn,
 * have run.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))
const refusals = () => vi.mocked(toast).mock.calls.map(([text]) => text)

describe('the link that started the app', () => {
  // Some types open through an action and others by a path. The last row shows that an id with
  // slashes and a "?" is encoded and stays one segment.
  const kinds: [kind: string, id: string, opens: unknown][] = [
    ['1', 'c1', ['validateCourseInfo', { courseId: 'c1', ...LINK }]],
    ['2', 's1', '/study/subject/detail/s1'],
    ['3', '12', '/knowledge/detail/12?auditStatus=1'],
    ['4', 'g1', ['goGenseeInspect', { id: 'g1' }]],
    ['6', 'q1', ['research_activity_access', { researchQuestionaryId: 'q1', ...LINK }]],
    ['8', 'a1', '/qDetails/a1/8'],
    ['11', 'a1', '/qDetails/a1/11'],
    ['2', '../../login?a=1', '/study/subject/detail/..%2F..%2Flogin%3Fa%3D1'],
  ]

  test.each(kinds)('type %s, id %s', async (type, id, opens) => {
    answers.iosStartShareFunc = `${SITE}/link?from=x&id=${encodeURIComponent(id)}&type=${type}#top`
    getSchemeURL()
    await settled()
    // The same object now comes as JSON, with a numeric type. Two calls follow, but `opened` may
    // gain just one entry: a start by link is followed once.
    window.shareStart = true
    answers = { androidStartShareFunc: JSON.stringify({ id, type: Number(type), resourceID: '7' }) }
    getSchemeURL()
    getSchemeURL()
    await settled()
    expect(opened).toEqual([opens, opens])
    expect(refusals()).toEqual([])
  })

  // `isTold` says whether the member sees a message: an iOS link with an unusable type or id is
  // reported, an answer that names no object is passed over. `constructor` is a name that every
  // plain object inherits, so a bare lookup would find something, and `%2e%2e` decodes to `..`.
  test.each([
    ['iosStartShareFunc', 'https://learn.example.com/link', false],
    ['iosStartShareFunc', null, false],
    ['iosStartShareFunc', `${SITE}/?id=1&type=5`, true],
    ['iosStartShareFunc', `${SITE}/?id=1&type=constructor`, true],
    ['iosStartShareFunc', `${SITE}/?id=%2e%2e&type=1`, true],
    ['iosStartShareFunc', `${SITE}/?id=1&type=${'9'.repeat(100_000)}`, true],
    ['androidStartShareFunc', '{"id":"9","type":"2","resourceID":"0"}', false],
    ['androidStartShareFunc', '{"id":"","type":"2","resourceID":"7"}', false],
    ['androidStartShareFunc', '{"id":', false],
    ['androidStartShareFunc', 'null', false],
  ])('%s %s, case %# opens nothing', async (operation, answer, isTold) => {
    window.shareStart = true
    answers = { [operation]: answer }
    getSchemeURL()
    await settled()
    expect(opened).toEqual([])
    expect(refusals()).toEqual(isTold ? ['错误的链接地址'] : [])
  })

  test('changes nothing where it names what is open', async () => {
    // `replace` isn't stubbed, so the route really changes. The course counts as open although its
    // address goes on with `/0/1`, and only `c2` is opened.
    await router.replace('/study/course/detail/c1/0/1')
    for (const id of ['c1', 'c2']) {
      answers.iosStartShareFunc = `${SITE}/?id=${id}&type=1`
      getSchemeURL()
      await settled()
    }
    // The route goes back before the assertion, so a failure here can't leave later tests on a
    // course.
    await router.replace('/')
    expect(opened).toEqual([['validateCourseInfo', { courseId: 'c2', ...LINK }]])
  })

  // Without a session no action is asked; the path itself is pushed.
  test('leads a visitor to the path that the sign-in opens later', async () => {
    store.state.login.isLogin = false
    answers.iosStartShareFunc = `${SITE}/?id=c1&type=1`
    getSchemeURL()
    await settled()
    void jumpToUrl(`${SITE}/#/study/task/9`)
    // The work is that of whoever signs in, not of the member before.
    expect(opened).toEqual(['/study/course/detail/c1', '/workDetails/null/9?memberId='])
  })
})

// The fourth argument, `c7`, fills in where the address lacks a second id: `index/3` becomes
// `3/c7`, while `3/4` keeps its own 4. The last row has the two "?" of a link shared from a page
// with a query. The result is read without waiting, so the opening has to start within the call.
test.each([
  ['#/study/course/detail/abc/info', ['validateCourseInfo', { courseId: 'abc', ...LINK }]],
  ['#/study/course/detail/a%2F..%2Fb', ['validateCourseInfo', { courseId: 'a%2F..%2Fb', ...LINK }]],
  ['#/study/subject/detail/5?from=a/b', '/study/subject/detail/5?from=a/b'],
  ['#/exam/exam-detail/7?from=a/b', ['before_exam', { id: '7', toBasic: true, ...LINK }]],
  ['#/study/task/9', '/workDetails/null/9?memberId=u1'],
  ['#/exam/research-activity/index/3', '/activity/research/3/c7'],
  [
    '#/exam/research-activity/3/4',
    ['before_research', { id: '3', businessId: '4', pushFrom: 'custom', ...LINK }],
  ],
  ['#/activity/gensee/detail/3', ['goGenseeInspect', { id: '3' }]],
  ['#/exam/paper/8', ['before_exam', { id: '8', from: 'train', ...LINK }]],
  ['app/wechat/index.html#/home/course', '/home/course'],
  ['app/wechat//#/home/course', '/home/course'],
  ['app/wechat/', '/home'],
  [
    'app/wechat/?company_id=7?routerPath=%2Fhome%2Fcourse&organization=o1',
    '/qrScan?path1=company_id%3D7&path2=%2Fhome%2Fcourse&organization=o1',
  ],
])('a link to %s opens its screen', async (route, opens) => {
  void jumpToUrl(`${SITE}/${route}`, '', '', 'c7')
  expect(opened).toEqual([opens])
  expect(visits()).toEqual([])
})

// `slice(1)` skips the action that was tried first. After a lost answer the plain screen must
// follow it; after a refusal, nothing.
test.each([
  ['study/course/detail/c1', '/study/course/detail/c1'],
  ['exam/exam-detail/e1', '/activity/basic/exam/e1'],
  ['exam/paper/e1', '/activity/basic/exam/e1'],
  ['exam/research-activity/r1/c1', '/activity/research/r1/c1'],
  ['activity/gensee/detail/g1', '/activity/gensee/g1'],
])('where nobody answers about %s, its screen opens and can ask again', async (route, place) => {
  for (const [lost, opens] of [
    [new HttpFailure(0), [place]],
    [new HttpFailure(400, { errorCode: 40205 }), []],
  ] as const) {
    failure = lost
    opened.length = 0
    void jumpToUrl(`${SITE}/#/${route}`)
    await settled()
    expect(opened.slice(1)).toEqual(opens)
  }
})

test.each(['app/wechat', '/v920/app/wechat'])(
  "behind a back end with a version, links to %s are the client's own",
  (place) => {
    vi.stubGlobal('_isOpenProxy', true)
    void jumpToUrl(`${SITE}/${place}/#/qDetails/question-1/9`)
    // Undone before the assertion, so the global doesn't outlast a failing test.
    vi.unstubAllGlobals()
    expect([opened, visits()]).toEqual([['/qDetails/question-1/9'], []])
  },
)

/**
 * Each entry holds the address and the title that one `visitUrl` call was given.
 */
const visits = () =>
  (vi.mocked(startPlugin).mock.calls as [string, { iosParams?: string[] }?][]).flatMap(
    ([name, options]) => (name === 'visitUrl' ? [options!.iosParams] : []),
  )

test('the address of a screen alone opens it', () => {
  void jumpToUrl('#/rank')
  void jumpToUrl('#/match/detail/match-1')
  expect(opened).toEqual(['/rank', '/match/detail/match-1'])
})

// Each address is tried in the app and then in a browser, hence two messages. One contains
// `link-pc`, which must not be enough to open it.
test.each([
  '#/nowhere',
  'javascript:alert(1)//link-pc',
  'data:text/html,x',
  'file:///etc/hosts',
  'no address',
])('%s stays closed', async (url) => {
  void jumpToUrl(url)
  device.isBrowser = true
  void jumpToUrl(url)
  await settled()
  expect([opened, visits()]).toEqual([[], []])
  expect(refusals()).toEqual(['错误的链接地址', '错误的链接地址'])
})

describe('an outside page', () => {
  // The plugin's answer is the address to go to after the return. It is followed like any other
  // link, while the promise still yields the subject's id.
  test('reports the subject when the member is back, and where to go next', async () => {
    answers.visitUrl = `${SITE}/#/study/course/detail/c2`
    expect(await jumpToUrl('https://other.example/a?b=1', '外部专题', '55')).toBe('55')
    expect(visits()).toEqual([['https://other.example/a?b=1', '外部专题']])
    expect(opened).toEqual([['validateCourseInfo', { courseId: 'c2', ...LINK }]])
  })

  // Without `outTokenVal` this address would open a screen of the client; with it, the page is
  // visited unchanged.
  test('with the mark of a foreign subject is no subject of ours', () => {
    const url = `${SITE}/#/study/subject/detail/5?outTokenVal=x`
    void jumpToUrl(url)
    expect(visits()).toEqual([[url, '']])
  })

  // `link-pc` becomes `link-app` and the subject's id is appended. The token follows with "&"
  // where the address already has a "?". In a browser a screen gets the address as its parameter,
  // without the token.
  test.each(['link-pc/x', 'link-pc/x?a=1'])('%s gets the token on a phone only', (path) => {
    void jumpToUrl(`${SITE}/${path}`, '', '5')
    const target = `${SITE}/${path.replace('link-pc', 'link-app')}/5`
    const mark = path.includes('?') ? '&' : '?'
    expect(visits()).toEqual([[`${target}${mark}token=Bearer__secret`, '']])

    device.isBrowser = true
    void jumpToUrl(`${SITE}/${path}`, '', '5')
    const shown = router.resolve(opened[0] as string)
    expect(decodeURI(String(shown.params.address))).toBe(target)
  })

  // With the fifth argument true, no token is added and `{token}` stays as written. Under `files/`
  // the same holds without that argument, but there the placeholder is emptied: `?t={token}`
  // becomes `?t=`.
  test.each([
    ['link-app/x', `${SITE}/link-pc/x`, true],
    ['page?t={token}', `${SITE}/page?t={token}`, true],
    ['files/upload-1?t=', `${SITE}/files/upload-1?t={token}`, false],
    ['files/link-app', `${SITE}/files/link-pc`, false],
  ])('learns nothing of who comes: %s', (shown, url, isByMember) => {
    void jumpToUrl(url, '', '', '', isByMember)
    expect(visits()).toEqual([[`${SITE}/${shown}`, '']])
  })

  // The first origin is listed in `trustedOrigins`, the second is the root set above. The others
  // differ in host or scheme; what stands before an "@" is user info and not the host. The last
  // has the right origin but no `link-pc`, so it gets no token either.
  test('gets the token where it is trusted, and nowhere else', () => {
    window.deployment.trustedOrigins = ['https://partner.example']
    localStorage.setItem('_app_url_temp_changeCompanyName', '1')
    window._app_url_temp_root = 'https://branch.example'
    const urls = [
      'https://partner.example/link-pc',
      'https://branch.example/link-pc',
      'https://elsewhere.example/link-pc',
      'https://learn.example.com@elsewhere.example/link-pc',
      'https://learn.example.com.elsewhere.example/link-pc',
      'http://learn.example.com/link-pc',
      `${SITE}/page`,
    ]
    for (const url of urls) void jumpToUrl(url)
    expect(visits().map((visit) => visit![0]!.includes('secret'))).toEqual([
      true,
      true,
      ...Array.from({ length: 5 }, () => false),
    ])
    window._app_url_temp_root = ''
  })
})

// With `sectionType` the subject's id is handed back and no screen opens. An empty address does
// nothing by itself, but opens the subject when its id comes as the third argument.
test('a section link only names its subject', async () => {
  expect(await jumpToUrl(`${SITE}/#/x?subjectId=55&sectionType=3`)).toBe('55')
  void jumpToUrl(`${SITE}/#/x?sectionType=3`)
  void jumpToUrl('')
  expect([opened, visits()]).toEqual([[], []])
  void jumpToUrl('', '', '5')
  expect(opened).toEqual(['/study/subject/detail/5'])
})
