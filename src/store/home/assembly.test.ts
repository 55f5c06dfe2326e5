/*
 * Loads the home page through the store with replies stubbed by path, and checks the state that
 * results. The way tested runs from who the member is, through organisation, language and
 * configuration, to modules, footer and recommendations, with homeAjaxCount going down as requests
 * settle. Replies can be held back with later, failed with refused, or swapped by a second answer
 * in mid-test, which is how lost, late and outdated replies are played. answer returns the paths
 * asked since then, so a test can also prove that something was not asked. Store, route and
 * language are shared and put back by the hooks.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { rootVm, setVm } from '@/commons/session/setVm'
import { locale, setLocale } from '@/i18n'
import { askAhead } from '@/commons/network/askAhead'
import { answer, by, refused } from '../../../tests/backEnd'
import { strangers } from '../../../tests/gateways'
import { store } from '../store'

const replace = vi.fn<(to: unknown) => Promise<void>>()
const route = { name: 'home-index', query: {} as Record<string, string> }

const member = { id: 'm1', rootOrganization: { id: 'o1' } }
const home = () => store.state.home

/**
 * Replies for a page that loads without a fault; a test spreads them and overrides the path it is
 * about. The config's id repeats the organisation asked for, so c-o2 in the state tells that o2
 * was loaded.
 */
const configured = (modules: object[]) => ({
  'system/setting': { currentUser: member },
  'system/home-config/organization': [{ id: 'o1' }, { id: 'o2' }],
  'system/rule-config/key': { value: '0' },
  'system/rule-config/getkey': { value: '{"languageGroup":"1,2"}', companyName: 'Acme' },
  'system/home-config/config': ({ orgId }: { orgId: string }) => ({
    id: `c-${orgId}`,
    organizationId: orgId,
  }),
  'system/home-module': modules,
  'system/home-footer': { content: '[{"bottom":[]}]' },
  'course-study/course-info/front/recommend': [{ id: 'r1' }],
})

/** A reply that comes when the test says so. */
function later<T>() {
  let arrive!: (reply: T) => void
  const reply = new Promise<T>((resolve) => (arrive = resolve))
  return { reply, arrive }
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The router below holds this very object, so it is changed in place; a new object would leave
  // the store on the old route.
  Object.assign(route, { name: 'home-index', query: {} })
  const $router = { replace, currentRoute: { value: route } }
  setVm({ $store: store, $router: $router as never })
  store.commit('REPLACE_STATE')
  store.state.login.isLogin = true
  replace.mockReset()
})

afterEach(async () => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // The language is kept outside the store, so REPLACE_STATE would not bring it back after a test
  // in English.
  await setLocale('zh')
})

describe('a member opens the home page', () => {
  test('each module counts once, and a failed one empties no other', async () => {
    answer({
      ...configured([
        { id: 'a', moduleCode: 'big-banner' },
        { id: 'b', moduleCode: 'lecturer' },
        { id: 'c', moduleCode: 'news' },
        { id: 'd', moduleCode: 'not known' },
        { id: 'e', moduleCode: 'quick-nav', regionCode: 'quick-nav' },
      ]),
      'system/home-advertisement': Array.from({ length: 12 }, (_, id) => ({ id })),
      'training/home-lecturer': refused(1, 500),
      'system/home-news': [{ id: 'n1' }],
    })
    await store.dispatch('loadHome')
    // The lecturer's failure still brings the open count from 6 down to 0, and the news arrives
    // beside it. Of twelve advertisements eight are kept.
    expect(home()).toMatchObject({ homeAjaxCountSave: 6, homeAjaxCount: 0, homeNav: [] })
    expect(home().homeBigBannerDatas).toHaveLength(8)
    expect(home().homeNewDatas).toEqual([{ id: 'n1' }])
    expect(home().homeGuessYouLikeDatas).toEqual([{ id: 'r1' }])
    expect(home().homeSelectCompony).toBe('o1')
  })

  test('what got lost is asked for again, and nothing else', async () => {
    const page = configured([{ id: 'a', moduleCode: 'news' }])
    answer({ ...page, 'system/home-news': refused(1, 502), 'system/home-footer': refused(1, 502) })
    await store.dispatch('loadHome')
    expect(home()).toMatchObject({ homeLostParts: 2, homeHasNav: false })

    const asked = answer({ ...page, 'system/home-news': [{ id: 'n1' }] })
    await store.dispatch('loadLostParts')
    expect(home()).toMatchObject({
      homeLostParts: 0,
      homeHasNav: true,
      homeNewDatas: [{ id: 'n1' }],
    })
    expect(asked).toHaveLength(2)
  })

  test('what is under way already is asked for once, and waited for', async () => {
    const page = configured([{ id: 'a', moduleCode: 'news' }])
    answer({ ...page, 'system/home-news': refused(1, 502) })
    await store.dispatch('loadHome')
    const { reply, arrive } = later<object>()
    const asked = answer({ ...page, 'system/home-news': () => reply })
    // Both calls find the news as the one lost part. The second takes the promise that the first
    // has put into asking, so one request serves them both.
    const loads = [store.dispatch('loadLostParts'), store.dispatch('loadLostParts')]
    arrive([{ id: 'n1' }])
    await Promise.all(loads)
    expect(asked).toHaveLength(1)
  })

  test.each(['system/setting', 'system/home-config/config', 'system/home-module'])(
    'a page whose renewal got lost on the way stays, and is renewed by itself: %s',
    async (lost) => {
      const page = configured([{ id: 'a', moduleCode: 'news' }])
      answer({ ...page, 'system/home-news': [{ id: 'old' }] })
      await store.dispatch('loadHome')
      // Marks the page as shown; from here on a failed load counts as a lost renewal instead of an
      // empty start.
      store.commit('HOME_LOAD_END', true)

      answer({ ...page, [lost]: refused(1, 502) })
      await store.dispatch('loadHome')
      // The renewal itself is the lost part here, so asking again fails with the same 502 and the
      // old news stays.
      await expect(store.dispatch('loadLostParts')).rejects.toThrow('502')
      expect(home()).toMatchObject({ homeLoadEnd: true, homeNewDatas: [{ id: 'old' }] })

      // The renewal gets through now, but brings the news as a new lost part, so the count may not
      // reach 0 yet. The next round fetches it.
      answer({ ...page, 'system/home-news': refused(1, 502) })
      await store.dispatch('loadLostParts').catch(() => {})
      expect(home().homeLostParts).not.toBe(0)
      answer({ ...page, 'system/home-news': [{ id: 'new' }] })
      await store.dispatch('loadLostParts')
      expect(home()).toMatchObject({ homeLostParts: 0, homeNewDatas: [{ id: 'new' }] })
    },
  )

  test.each(['a firewall', 'a gateway whose service restarts', 'a gateway that finds no service'])(
    'a first page needs no tap, though %s answers for three seconds',
    async (stranger) => {
      vi.useFakeTimers()
      vi.stubGlobal('companyId', 'o1')
      vi.stubGlobal('askAhead', askAhead)
      const page = configured([{ id: 'a', moduleCode: 'news' }])
      const closed = () => by(strangers[stranger]!)
      answer(Object.fromEntries(Object.keys(page).map((path) => [path, closed])))
      // The stranger answers until 3000 ms of fake time; the good replies then have to be found by
      // loadHome alone, as no step of the test calls loadLostParts.
      setTimeout(() => answer({ ...page, 'system/home-news': [{ id: 'n1' }] }), 3000)
      const loaded = store.dispatch('loadHome')
      await vi.advanceTimersByTimeAsync(10_000)
      await loaded
      expect(home()).toMatchObject({
        homeNewDatas: [{ id: 'n1' }],
        homeStatusLoad: 'loadingDetail',
      })
    },
  )

  test('once the member has left, nobody asks a busy server for them', async () => {
    vi.useFakeTimers()
    answer({ 'system/setting': refused(1, 502) })
    const loaded = store.dispatch('loadHome')
    await vi.advanceTimersByTimeAsync(100)
    // The member leaves during the wait between two tries. A further try would show up in the list
    // of paths that the next answer returns, so an empty list means that the tries have ended.
    store.commit('REPLACE_STATE')
    const asked = answer({ 'system/setting': {} })
    await vi.advanceTimersByTimeAsync(10_000)
    await loaded
    expect(asked).toEqual([])
    expect(replace).not.toHaveBeenCalled()
  })

  test('who has changed departments since they signed in belongs to the new one', async () => {
    const of = (id: string) => ({ currentUser: { ...member, name: 'lin', organization: { id } } })
    rootVm.global = of('old')
    answer({ ...configured([]), 'system/setting': of('new') })
    await store.dispatch('loadHome')
    expect(rootVm.global).toMatchObject(of('new'))
  })

  test('a page of which nothing comes says so, until something does', async () => {
    const failing = { 'system/home-news': refused(1, 500) }
    const page = configured([
      { id: 'a', moduleCode: 'news' },
      { id: 'b', moduleCode: 'quick-nav', regionCode: '[]' },
    ])
    const recommend = 'course-study/course-info/front/recommend'
    answer({ ...page, ...failing, [recommend]: refused(1, 500) })
    for (let time = 0; time < 2; time++) {
      await store.dispatch('loadHome')
      store.commit('HOME_LOAD_END', true)
      expect(home().homeAllFailed).toBe(true)
    }
    answer({ ...page, ...failing })
    await store.dispatch('loadHome')
    expect(home().homeAllFailed).toBe(false)
    // Fails like the rounds in the loop, yet the recommendations of the last load are still on the
    // page, so the flag stays false.
    answer({ ...page, ...failing, [recommend]: refused(1, 500) })
    await store.dispatch('loadHome')
    expect(home().homeAllFailed).toBe(false)
  })

  test('a module that takes long holds up the others for a moment only', async () => {
    vi.useFakeTimers()
    const slow = later<object[]>()
    answer({
      ...configured([
        { id: 'a', moduleCode: 'news' },
        { id: 'b', moduleCode: 'lecturer' },
      ]),
      'system/home-news': [{ id: 'n1' }],
      'training/home-lecturer': () => slow.reply,
    })
    const loaded = store.dispatch('loadHome')
    // Count 1 means that news and the rest have come and the lecturer's request alone is open.
    await vi.waitFor(() => expect(home().homeAjaxCount).toBe(1))
    await vi.advanceTimersByTimeAsync(3000)
    await loaded
    // After three seconds the load stops waiting and the count drops to 0 with the request still
    // open; its late reply goes into the list all the same.
    expect(home().homeAjaxCount).toBe(0)
    slow.arrive([{ id: 'l1' }])
    await vi.waitFor(() => expect(home().homeTeacherBillBoradDatas).toMatchObject([{ id: 'l1' }]))
  })

  test('what was asked for the last organisation neither shows nor counts', async () => {
    const slow = later<object[]>()
    answer({
      ...configured([{ id: 'a', moduleCode: 'news' }]),
      'system/home-news': ({ organizationId }: { organizationId: string }) =>
        organizationId === 'o1' ? slow.reply : [{ id: 'of o2' }],
    })
    store.state.login.isLogin = false
    const first = store.dispatch('getHomeId', { id: 'o1' })
    await vi.waitFor(() => expect(home().homeAjaxCount).toBe(1))
    await store.dispatch('getHomeId', { id: 'o2' })
    slow.arrive([{ id: 'of o1' }])
    await first
    // The late reply of o1 must change neither the list nor the count, which o2 has brought to 0
    // already.
    expect(home().homeNewDatas).toEqual([{ id: 'of o2' }])
    expect(home().homeAjaxCount).toBe(0)
  })

  test('a business home that fails once it was left says nothing about this page', async () => {
    const config = later<unknown>()
    const session = later<object>()
    answer({
      ...configured([]),
      'system/setting': () => session.reply,
      'system/home-config/config': () => config.reply,
    })
    const left = store.dispatch('getHomeId', { id: 'b1', businessType: 1 })
    const loaded = store.dispatch('loadHome')
    // The refusal arrives when loadHome has taken over, so it may not set loadError for a page
    // that is no longer open.
    config.arrive(refused(90114))
    await left
    expect(home().homeStatusLoad).toBe('loadingDetail')
    // Ordinary replies from here on, before the session arrives; otherwise the new page would
    // receive the refused config as well.
    answer(configured([]))
    session.arrive({ currentUser: member })
    await loaded
    expect(home().homeAjaxCount).toBe(0)
  })

  test.each([
    ['the member is known', { currentUser: member }],
    ['that has failed', refused(1, 500)],
  ])('a business home opened while the page asks who is here stays once %s', async (_, reply) => {
    const session = later<unknown>()
    answer({ ...configured([]), 'system/setting': () => session.reply })
    const loaded = store.dispatch('loadHome')
    // The choice is made while system/setting is still open. What follows from its reply, the
    // member's own organisation or a failure, may not displace b1.
    store.commit('HOME_SET_SELECT_COMPONY', 'b1')
    await store.dispatch('getHomeId', { id: 'b1', businessType: 1 })
    session.arrive(reply)
    await loaded
    expect(home()).toMatchObject({ homeSelectCompony: 'b1', homeStatusLoad: 'loadingDetail' })
  })

  test('a page on the screen keeps its lists until the new ones are there', async () => {
    const modules = [{ id: 'a', moduleCode: 'newest' }]
    const answers = {
      ...configured(modules),
      'course-study/rank-study/cached': [{ id: 's1' }],
      'course-study/course-info/front/find-by-ids': [{ id: 's1', subjectType: 3 }],
    }
    answer(answers)
    await store.dispatch('loadHome')
    store.commit('HOME_LOAD_END', true)
    const shown = [{ id: 's1', subjectType: 3 }]
    expect(home().homeHotNewCourseAndSubject[0]).toEqual(shown)

    const slow = later<object[]>()
    answer({ ...answers, 'course-study/rank-study/cached': () => slow.reply })
    const refreshed = store.dispatch('loadHome')
    await vi.waitFor(() => expect(home().homeAjaxCount).toBe(1))
    expect(home().homeHotNewCourseAndSubject[0]).toEqual(shown)
    expect(home().homeGuessYouLikeDatas).toEqual([{ id: 'r1' }])
    // An empty list is a valid answer and replaces the old entries, unlike a reply that is still
    // on its way.
    slow.arrive([])
    await refreshed
    expect(home().homeHotNewCourseAndSubject[0]).toEqual([])
  })

  // Columns after the title: the path that fails, whether the device is online, and the expected
  // homeLoadEnd and homeStatusLoad. A failure takes the page down in the first row, where the
  // device is online and the modules are refused; the others keep it.
  test.each([
    ['refused', 'system/home-module', true, false, 'loadError'],
    ['without a network', 'system/home-module', false, true, 'loadingDetail'],
    ['before it is known who asks', 'system/setting', true, true, 'loadingDetail'],
  ])('a refresh that fails, %s', async (_, failing, onLine, homeLoadEnd, homeStatusLoad) => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(onLine)
    answer({ ...configured([]), [failing]: refused(1, 500) })
    store.commit('HOME_LOAD_END', true)
    await store.dispatch('loadHome')
    expect(home()).toMatchObject({ homeLoadEnd, homeStatusLoad })
  })
})

describe('the organisation', () => {
  // Columns: title, saved choice, value of the rule, organisation expected. With no saved choice,
  // 1 picks the last of the list, o2, and 0 picks o1. A saved o9 missing from the list gives o1
  // even under 1.
  test.each([
    ['the saved choice', { id: 'o2' }, '0', 'o2'],
    ['a saved choice that is gone', { id: 'o9' }, '1', 'o1'],
    ['no choice', undefined, '0', 'o1'],
    ['no choice, and the last of the list by rule', undefined, '1', 'o2'],
  ])('%s', async (_, saved, value, chosen) => {
    answer({ ...configured([]), 'system/rule-config/key': { value } })
    store.commit('SYSTEM_SET_ORGANIZATION_ID_SELECT', saved)
    await store.dispatch('getHomeOrganizeId', { currentUser: member })
    expect(home().homeConfig).toBe(`c-${chosen}`)
    expect(store.state.sys.organizationSelect?.id).toBe(chosen)
  })

  test.each(['system/rule-config/key', 'system/home-config/organization'])(
    'a member’s first page is looked for again where %s got lost',
    async (lost) => {
      const answers = { ...configured([]), 'system/rule-config/key': { value: '1' } }
      const shown: string[] = []
      // Three loads in turn: with the reply lost o1 stands in; once it arrives rule 1 yields o2;
      // then rule 0 would yield o1, but the o2 found before is kept.
      for (const first of [
        { [lost]: refused(1, 502) },
        {},
        { 'system/rule-config/key': { value: '0' } },
      ]) {
        answer({ ...answers, ...first })
        await store.dispatch('getHomeOrganizeId', { currentUser: member })
        shown.push(home().homeConfig)
      }
      expect(shown).toEqual(['c-o1', 'c-o2', 'c-o2'])
    },
  )

  test('a list that does not arrive costs no member their choice', async () => {
    // A failed list can't show that o2 is gone, so the saved choice holds, whereas o9 above was
    // missing from a list that came.
    answer({ ...configured([]), 'system/home-config/organization': refused(1, 500) })
    store.commit('SYSTEM_SET_ORGANIZATION_ID_SELECT', { id: 'o2' })
    await store.dispatch('getHomeOrganizeId', { currentUser: member })
    expect(home().homeConfig).toBe('c-o2')
  })
})

test.each([
  ['learn', [['system/home-config/config?orgId=learn&language=1']], []],
  ['', [], ['/login']],
])('a visitor of the company "%s"', async (companyId, configs, left) => {
  vi.stubGlobal('companyId', companyId)
  store.state.login.isLogin = false
  const asked = answer(configured([]))
  await store.dispatch('loadHome')
  // The filter also matches home-config/organization, so the comparison shows too that a visitor
  // doesn't ask for the list of organisations.
  expect(asked.filter((path) => path.includes('home-config'))).toEqual(configs.flat())
  expect(replace.mock.calls.flat()).toEqual(left)
  expect(asked.some((path) => /setting|recommend/.test(path))).toBe(false)
})

/**
 * The rule comes as JSON text, with languageGroup as a number or as text with commas; the tests
 * use both forms.
 */
const offered = (languageGroup: unknown) => ({ value: JSON.stringify({ languageGroup }) })

// Language 1 is zh and 2 is en. A rule that offers no English moves the member to zh and asks with
// language=1; a rule that fails leaves en alone.
test.each([
  ['one', offered(1), 'zh', '1'],
  ['none', offered(''), 'zh', '1'],
  ['both', offered('1,2'), 'en', '2'],
  ['what nobody answers', refused(1, 500), 'en', '2'],
])('an English member of an organisation that offers %s', async (_, rule, language, code) => {
  await setLocale('en')
  const asked = answer({ ...configured([]), 'system/rule-config/getkey': rule })
  await store.dispatch('getHomeId', { id: 'o1' })
  expect(locale.value).toBe(language)
  expect(asked).toContain(`system/home-config/config?orgId=o1&language=${code}`)
})

test('an English member reads the Chinese page of an organisation that has no other', async () => {
  await setLocale('en')
  // Refuses language 2 and answers language 1, so c1 in the state proves a second request in
  // Chinese.
  answer({
    ...configured([]),
    'system/home-config/config': ({ language }: { language: string }) =>
      language === '2' ? refused(1) : { id: 'c1', organizationId: 'o1' },
  })
  await store.dispatch('loadHome')
  expect(home()).toMatchObject({ homeConfig: 'c1', homeStatusLoad: 'loadingDetail' })
})

test('a refused Chinese page is no failure before the rule has said which languages there are', async () => {
  const rule = later<object>()
  answer({
    ...configured([]),
    'system/rule-config/getkey': () => rule.reply,
    'system/home-config/config': ({ language }: { language: string }) =>
      language === '1' ? refused(1) : { id: 'c2', organizationId: 'o1' },
  })
  const loading = store.dispatch('loadHome')
  // Real time for the Chinese refusal to come in while the rule is held back; loadError at this
  // point would be too early.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(home().homeStatusLoad).toBe('loadingDetail')
  rule.arrive(offered(2))
  await loading
  await vi.waitFor(() => expect(home().homeConfig).toBe('c2'))
  expect(home().homeStatusLoad).toBe('loadingDetail')
})

test('where English alone is offered, a Chinese start goes on in English', async () => {
  const asked = answer({
    ...configured([{ id: 'a', moduleCode: 'news' }]),
    'system/rule-config/getkey': offered('2'),
    'system/home-config/config': ({ language }: { language: string }) =>
      language === '1' ? refused(1) : { id: 'c1', organizationId: 'o1' },
    'system/home-news': [{ id: 'n1' }],
  })
  await store.dispatch('getHomeId', { id: 'o1' })
  await vi.waitFor(() => expect(home().homeNewDatas).toEqual([{ id: 'n1' }]))
  expect(locale.value).toBe('en')
  // One request in Chinese, refused, and one in English: the change of language must not load the
  // configuration a third time.
  expect(asked.filter((path) => path.includes('home-config/config'))).toHaveLength(2)
})

test('a language that one organisation has forced ends with it', async () => {
  await setLocale('zh')
  const organisation = async (languages: string) => {
    answer({ ...configured([]), 'system/rule-config/getkey': offered(languages) })
    await store.dispatch('getHomeId', { id: 'o1' })
  }
  await organisation('2')
  await vi.waitFor(() => expect(locale.value).toBe('en'))
  // Forced to en a second time, the language in use is en already. It must not be taken for the
  // member's own, or the last step would stay in en instead of returning to zh.
  await organisation('2')
  await organisation('1,2')
  await vi.waitFor(() => expect(locale.value).toBe('zh'))
})

test('the tabs of a business home lead to it, in their order', async () => {
  // Given in falling order of sort and expected in rising order. Paths change on the way: /home
  // becomes /business-home, /match/index gets /home in front, and the news carries the business
  // home's id and flag.
  const bottom = [
    { name: 'Mall', url: '/home/integralMall', sort: 5 },
    { name: '发现', url: 'https://example.com', sort: 4 },
    { name: 'Match', url: '/match/index', sort: 3 },
    { name: 'News', url: '/home/new', sort: 2 },
    { name: 'Home', url: '/home', sort: 1 },
  ]
  answer({ 'system/home-footer': { content: JSON.stringify([{ bottom }]) } })
  await store.dispatch('setBottomNav', { homeConfigId: 'b1', businessBool: 1 })
  expect(home().homeBottomNavConfig).toEqual([
    { name: 'Home', url: '/business-home', sort: 1 },
    { name: 'News', url: '/home/new', sort: 2, businessId: 'b1', bool: 1 },
    { name: 'Match', url: '/home/match/index', sort: 3 },
    { name: '发现', url: '/home/discovery', sort: 4 },
    { name: 'Mall', url: '/home/integralMall', sort: 5 },
  ])
  // The outside address leaves the tab, whose url becomes /home/discovery, and is kept in the
  // store instead.
  expect(store.state.sys.discoverParams).toBe('https://example.com')
})

test.each([[null], ['[]'], ['[{"bottom":null}]']])(
  'tabs that come as %j leave the last ones there',
  async (content) => {
    const bottom = [{ name: 'Home', url: '/home', sort: 1 }]
    answer({ 'system/home-footer': { content: JSON.stringify([{ bottom }]) } })
    await store.dispatch('setBottomNav', { homeConfigId: 'c1' })
    answer({ 'system/home-footer': { content } })
    await expect(store.dispatch('setBottomNav', { homeConfigId: 'c1' })).rejects.toThrow('tabs')
    expect(home().homeBottomNavConfig).toEqual(bottom)
  },
)

test('business homes show in tens; one that is not the member’s leads home', async () => {
  const list = Array.from({ length: 25 }, (_, id) => ({ id: `b${id}` }))
  answer({ 'system/business-home-config/organization': list })
  const lengths: number[] = []
  for (const page of [1, 2, 3, 4]) {
    await store.dispatch('getHomebusinessApi', page)
    lengths.push(home().homebusinesslist.length)
  }
  // Page n shows the first n times 10 entries: 10, 20, then the 25 there are, and page 4 adds
  // nothing.
  expect(lengths).toEqual([10, 20, 25, 25])

  Object.assign(route, { name: 'business-home', query: { id: 'b7' } })
  await store.dispatch('getHomebusinessApi', 1)
  expect(home().homeSelectCompony).toBe('b7')
  // x is not among the 25 ids b0 to b24, so the member is led to home-index, with an error for the
  // caller.
  route.query = { id: 'x' }
  await expect(store.dispatch('getHomebusinessApi', 1)).rejects.toThrow('not a business home')
  expect(replace).toHaveBeenCalledWith({ name: 'home-index' })
})

test('without a member, nobody is marked as having answered the first questions', () => {
  // Leaves no member in the store, so the mutation has nothing to mark and still may not throw.
  store.commit('REPLACE_STATE')
  expect(() => store.commit('ACTIVE_USER', 1)).not.toThrow()
})
