/*
 * Starts the client under bad conditions and checks that a usable screen comes up: a silent back
 * end, lost or late scripts, an old browser, forbidden storage, custom modules. The tests hold
 * back, delay or refuse files and answers by routes, which have to be set before the page that
 * asks for them is opened. Two of them need no browser page and read the built files in dist-tests
 * instead, so a build must exist before they run. The last tests sign in once on every platform
 * the shell is asked to play.
 */
import { readFileSync, readdirSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { canSpeak, expect, holdBack, signIn, slowDown, test, visit } from './fixtures'
import { type Platform, installShell } from './shell'
import { ALL } from './world'

test.use({ without: ALL })

/** Starts that must not end on a white page. */

test('a back end that does not answer leaves a usable client', async ({ page, demo }) => {
  await signIn(page, demo)
  // Every request fails at once here, whereas the next test leaves one hanging; a client may cope
  // with the one and not with the other.
  await page.route('**/api/v1/**', (route) => route.abort())
  await page.goto('')
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  await page.getByRole('link', { name: '我的' }).click()
  await expect(page).toHaveURL(/profile/)
})

test('a back end that takes a question and never answers does not hold the start up', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // A handler that neither answers nor passes the request on leaves it open for good. Only a time
  // limit of the client's own can let the start go on, hence the 20 seconds below.
  await page.route('**/custom-config/front*', () => {})
  await page.goto('')
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible({ timeout: 20_000 })
})

test('of two addresses opened during the start, the last one counts', async ({ page, demo }) => {
  await signIn(page, demo)
  // Two signals in opposite directions: arrive tells the test that the file has been asked for,
  // release lets it through. A promise runs its function at once, so both variables hold the real
  // resolve before anyone calls them.
  let arrive = () => {}
  const isAwaited = new Promise<void>((resolve) => (arrive = resolve))
  let release = () => {}
  const isReleased = new Promise<void>((resolve) => (release = resolve))
  await page.route('**/assets/screens-*', async (route) => {
    arrive()
    await isReleased
    await route.continue()
  })
  // Waits just for the page to begin, as the full load could depend on the very file that is held
  // back.
  await page.goto('#/profile/setting', { waitUntil: 'commit' })
  await isAwaited
  // Changes the address while the first screen is still awaited. Once the file comes, the late
  // arrival of the first must not win over the second.
  await page.evaluate(() => (window.location.hash = '/profile/myclass'))
  release()
  await expect(page.getByText('内训师认证培训班')).toBeVisible()
  await expect(page).toHaveURL(/#\/profile\/myclass$/)
})

test('Back leads home from an address that was typed before its screen was known', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Gives back the function that lets the file through, so the address can be typed while the
  // screens are still unknown.
  const arrive = await holdBack(page, '**/assets/screens-*')
  // Begins to listen before the page is opened; a request made earlier than that would be missed
  // and awaited in vain.
  const asked = page.waitForRequest('**/assets/screens-*')
  await page.goto('')
  const home = page.getByRole('button', { name: '切换首页' })
  await expect(home).toBeVisible()
  await asked
  await page.evaluate(() => (window.location.hash = '/profile/setting'))
  // Leaves the client a frame to take note of the new address while its screen is still lacking.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  arrive()
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  // Home must have stayed in the history as an entry of its own, although the next address came so
  // early.
  await page.goBack()
  await expect(home).toBeVisible()
})

test('a screen that got lost on the way opens once the network is back', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  await page.getByRole('link', { name: '我的' }).click()
  await expect(page.getByText('林晓')).toBeVisible()
  // What tells the member of it arrives after the start.
  await canSpeak(page)
  // Changing the hash loads no page, so this works offline as well, where a real navigation would
  // fail.
  const open = (path: string) => page.evaluate((to) => (window.location.hash = to), path)

  await page.context().setOffline(true)
  await open('/resetPass')
  // Asks at the same time that the toast stands in a status region and has neither role nor
  // tabindex of its own.
  const toast = page.locator('[role=status] > .van-toast:not([role], [tabindex])', {
    hasText: '当前网络状态不佳，请稍后再试',
  })
  // The colours show that the toast has its styles even though the network is gone.
  await expect(toast).toHaveCSS('background-color', 'rgb(29, 33, 41)')
  await expect(toast).toHaveCSS('color', 'rgb(255, 255, 255)')
  await expect(page.getByText('林晓')).toBeVisible()
  await page.context().setOffline(false)
  // Setting a hash that is already there raises no event, so the test goes by way of another
  // address before it asks for the lost screen again.
  await open('/home/profile')
  await open('/resetPass')
  await expect(page.getByPlaceholder('请输入新密码')).toBeVisible()
})

test('a start that lacks a script offers another try', async ({ page }) => {
  await visit(page)
  // Takes away one script at a time, so a failure at any of these four points must lead to the
  // same offer.
  for (const script of ['index', 'first', 'start', 'LoginScreen']) {
    await page.route(`**/${script}-*.js`, (route) => route.abort())
    // The script's name in the query makes every address a new one and so loads the page afresh; a
    // change of the hash alone would keep the running client.
    await page.goto(`?${script}#/login`)
    await expect(page.getByText('页面加载失败')).toBeVisible()
    // Must come before the tap on 重试, or the second try would lack the script too.
    await page.unroute(`**/${script}-*.js`)
    await page.getByRole('button', { name: '重试' }).click()
    await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible()
  }
  // This page is an entry of its own with its own script, so it has to make the offer by itself.
  await page.route('**/dingtalk-auth-*.js', (route) => route.abort())
  await page.goto('dingtalk-auth.html')
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible()
})

test('whoever has too old a browser reads what to update', async ({ page, pageErrors }) => {
  // The body is no valid JavaScript, so the script fails as a whole when it is parsed, as new
  // syntax does in an old browser. The message therefore cannot come from that script.
  await page.route('**/index-*.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'what no browser reads yet' }),
  )
  await page.goto('')
  await expect(page.getByText('请更新系统浏览器组件（WebView）或 App。')).toBeVisible()
  // The syntax error was wanted. Setting the length empties the same array, so whoever else holds
  // it sees it empty too.
  pageErrors.length = 0
})

test('a tab of home opens on its own address, however late the rest of the client comes', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Two seconds without the other screens: the tab's first article must not wait for a file it
  // does not need.
  await slowDown(page, '**/screens-*.js', 2000)
  await page.goto('#/home/ask')
  await expect(page.getByRole('article').first()).toBeVisible()
})

test('the script before home stays within 127 KB, however many features come', () => {
  const html = readFileSync('dist-tests/index.html', 'utf8')
  // The files of home's lower half are found by their names in the folder and added to those that
  // the page itself names.
  const lowerHalf = readdirSync('dist-tests/assets').filter((name) =>
    /^(home|later)-.*\.js$/.test(name),
  )
  // The look-behind takes the path without its leading ./ so that it can be put after dist-tests/
  // below; style sheets do not match.
  const scripts = [
    ...html.match(/(?<=\.\/)assets\/[\w-]+\.js/g)!,
    ...lowerHalf.map((name) => `assets/${name}`),
  ]
  // Each file is compressed by itself, since each travels by itself; one archive of them all would
  // come out smaller than what is sent.
  const sizes = scripts.map((name) => gzipSync(readFileSync(`dist-tests/${name}`)).length)
  // The sum is in bytes, so the limit comes to 127 × 1024 = 130,048 of them.
  expect(sizes.reduce((sum, size) => sum + size) / 1024).toBeLessThan(127)
})

test('a course that a link opens waits neither for its players nor for what home asks', () => {
  const html = readFileSync('dist-tests/index.html', 'utf8')
  // Takes the text behind the linked-files mark and cuts it at the first mention of the screens,
  // which leaves the part about the course.
  const [ofCourse] = html.split('name="linked-files"')[1]!.split('assets/screens-')
  // Shows that the right part was cut out; without this, the check below would also pass on a
  // piece that names nothing at all.
  expect(ofCourse).toContain('assets/linked-detail-')
  expect(ofCourse).not.toMatch(/assets\/(players|actions-home)-/)
})

// Makes one test for each address, with the address in the title to keep the names distinct.
for (const address of [
  'study/course/detail/course-2',
  'activity/basic/exam/exam-4',
  'classdetails/class-1',
  'activity/gensee/live-2',
]) {
  test(`what a link needs is asked ahead, and once: ${address}`, async ({ page, demo }) => {
    await signIn(page, demo)
    const asked: string[] = []
    // Listens before the page opens, as the earliest requests are the ones in question. The method
    // is noted too, so a GET and a POST to one address count as two different questions.
    page.on('request', (one) => {
      if (one.url().includes('/api/v1/')) asked.push(`${one.method()} ${one.url()}`)
    })
    await page.goto(`#/${address}`)
    await expect(page.locator('.app-main h1').first()).toBeVisible()
    // Waits until the network is quiet, so that a question repeated late is also on the list.
    await page.waitForLoadState('networkidle')
    // Whatever was asked before the first custom-config/front counts as asked ahead.
    const ahead = asked.slice(
      0,
      asked.findIndex((one) => one.includes('custom-config/front')),
    )
    expect(ahead.length).toBeGreaterThan(1)
    // Keeps those asked ahead that occur more than once in the whole list. With A and B ahead and
    // A, B, C, A in all, A would remain and fail the test.
    expect(ahead.filter((one) => asked.filter((other) => other === one).length > 1)).toEqual([])
  })
}

test('a course that a link opens plays before the other screens are there, and leads to them', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Holds two files back, the screens and their words, so the course has to play without either.
  const arrive = await holdBack(page, '**/assets/{screens,rest-zh}-*')
  // Where the machine is busy, the client asks before the video is there.
  const asked = page.waitForRequest('**/assets/screens-*')
  await page.goto('#/study/course/detail/course-2')
  await page.locator('.stage-offer').click()
  await expect(page.locator('video')).toBeVisible()
  // Leaves for a screen that is not there yet. The client must remember the wish and open it after
  // the files have been let through.
  await page.evaluate(() => (window.location.hash = '/profile/setting'))
  await asked
  arrive()
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  // The way back leads to the course, whose video must be there again.
  await page.goBack()
  await expect(page.locator('video')).toBeVisible()
})

test('a screen never stands without its words, whose coming would move the rows', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Delays the words by 1.5 seconds, long enough for a screen that does not wait for them to be
  // caught without them.
  await slowDown(page, '**/assets/rest-zh-*', 1500)
  await page.goto('#/profile/myjudges')
  // Looks again and again inside the page and gives back the whole text of the very moment in
  // which the row appeared. Reading the text in a second step could come after the missing words
  // had arrived and hide the fault.
  const shown = await page.waitForFunction(() => {
    const words = document.body.innerText
    return words.includes('给叉车装上') && words
  })
  expect(await shown.jsonValue()).toContain('所属赛事')
})

test('an old web view will do', async ({ page, demo }) => {
  await signIn(page, demo)
  // Runs before any script of the page and takes newer methods from the built-in objects, so a
  // call to one of them fails unless the client brings its own.
  await page.addInitScript(() => {
    Reflect.deleteProperty(Object, 'hasOwn')
    Reflect.deleteProperty(String.prototype, 'at')
    const newer = 'at findLast findLastIndex toReversed toSorted toSpliced with'
    for (const name of newer.split(' ')) Reflect.deleteProperty(Array.prototype, name)
  })
  await page.goto('#/home/profile')
  await expect(page.getByRole('button', { name: '我的收藏' })).toBeVisible()
  // Differs from the address before in the hash alone, so the same run goes on to the editor,
  // still without those methods.
  await page.goto('#/writeArticl/add/question')
  await expect(page.locator('.rich-editor [contenteditable]')).toBeVisible()
})

test('an impatient tap past the start picture still leads to the link', async ({ page }) => {
  // A stored picture and the note that the guide has been seen make the start picture come up
  // first.
  await page.addInitScript(() => {
    localStorage.setItem('guided', 'true')
    localStorage.setItem(
      'start_img',
      'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>',
    )
  })
  await page.goto('#/register')
  // The second click comes when the first may already have removed the picture, and so can hit
  // what lies beneath. It must not lead away from the form that the link asked for.
  await page.getByRole('button', { name: '跳过' }).dblclick()
  await expect(page.getByPlaceholder('真实姓名')).toBeVisible()
})

test('broken notes of an earlier run are started over', async ({ page }) => {
  await visit(page)
  // Leaves JSON that breaks off in the middle under three keys. Parsing it throws, and an error
  // that nobody catches would end the start.
  await page.addInitScript(() => {
    for (const key of ['learner_state', 'APP_CONFIG_INFO', 'localStorage_cache_user_data']) {
      localStorage.setItem(key, '{"broken')
    }
  })
  await page.goto('#/login')
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible()
})

test('forbidden storage costs the memory, not the run', async ({ page }) => {
  // Must be in place before the client's first look at the storage, hence an init script.
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) {
      Object.defineProperty(window, name, {
        configurable: true,
        // Throws as soon as the property is read, as browsers do when storage is blocked. A guard
        // around getItem alone would come too late if the storage object is fetched outside it.
        get: () => {
          throw new DOMException('denied', 'SecurityError')
        },
      })
    }
  })
  await page.goto('#/login')
  // Nothing can tell the client that the guide has been seen, so the guide comes up here and not
  // the sign-in form.
  await expect(page.getByText('立即体验').or(page.locator('.guide'))).toBeVisible()
})

test.describe('without a site address', () => {
  test.use({ pageSettings: { _domain_: '' } })
  test('the page says what is missing', async ({ page }) => {
    await page.goto('')
    await expect(page.getByText('尚未配置站点地址')).toBeVisible()
  })
})

// These tests answer the list at custom-config/front with one module, whose file address is its
// domain and its path together, and serve that file themselves. What the module does when it runs
// is then read from the window or from the screen.
test.describe('with custom modules', () => {
  /** One that waits for the application as the README says; `extend` is its own. */
  async function bringModule(page: Page, { url }: Demo, extend: string): Promise<void> {
    // The module lies on the demo's own origin, because one from elsewhere is left out, as the
    // first test here shows.
    const item = { moduleName: 'app', domain: `${url}/app/wechat/`, moduleLoadPath: 'own.js' }
    // Takes the first js block of the README as the module's beginning, so the documented example
    // is tested as well. The extend text is put behind it, which works as function declarations
    // are hoisted within a script.
    const example = /```js\n(.*?)```/s.exec(readFileSync('README.md', 'utf8'))![1]!
    await page.route('**/custom-config/front*', (route) => route.fulfill({ json: [item] }))
    await page.route('**/own.js*', (route) =>
      route.fulfill({ contentType: 'text/javascript', body: example + extend }),
    )
  }

  test('the main one runs before the application; one from elsewhere is left out', async ({
    page,
    demo,
  }) => {
    const item = { moduleName: 'app', domain: `${demo.url}/app/wechat/`, moduleLoadPath: 'own.js' }
    let loaded = 0
    await visit(page)
    // Counts how often the file is asked for. The script notes at the moment it runs whether the
    // application's element is still empty, which is true only before the client has drawn
    // anything.
    await page.route('**/own.js*', (route) => {
      loaded++
      return route.fulfill({
        contentType: 'text/javascript',
        body: `window.ownModule = !document.getElementById('app').children.length && !window.hotcss`,
      })
    })
    await page.route('**/custom-config/front*', (route) => route.fulfill({ json: [item] }))
    await page.goto('#/login')
    await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible()
    expect(await page.evaluate('window.ownModule')).toBe(true)
    // Its screens use what the client's own import for themselves.
    const directive = `document.getElementById('app').__vue_app__.directive('hourMin')`
    expect(await page.evaluate(`Boolean(${directive})`)).toBe(true)

    // The route reads this object at every request, so the change shows in the next answer.
    item.domain = 'https://elsewhere.example/'
    await page.reload()
    await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible()
    // The route for own.js matches on any host, so a request to the other site would have been
    // counted too. One means that the file was not even asked for after the reload.
    expect(loaded).toBe(1)
  })

  test('its screens have the root instance, the texts, and a store that starts over with each member', async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await bringModule(
      page,
      demo,
      `function extend(made) {
        const { $router, $store } = made.config.globalProperties
        $store.registerModule('own', { state: () => ({ taps: 0 }), mutations: { TAP: (own) => own.taps++ } })
        const render = function () {
          const { global, isLogin, xssFilter } = this.$root
          const name = xssFilter('<i onclick="x">' + global.currentUser?.name + '</i>')
          return [this.$t('homeStrings.noNet'), isLogin, name, this.$store.state.own.taps].join()
        }
        $router.addRoute({ path: '/own', component: { render } })
      }`,
    )
    await page.goto('#/own')
    // The four values of the render function, joined by commas: a text of the client, the sign-in
    // state, the name and the count. The name shows that xssFilter drops the onclick and keeps the
    // tag.
    const words = (taps: number) => page.getByText(`暂无网络,true,<i>learner</i>,${taps}`)
    await expect(words(0)).toBeVisible()
    // Reaches the store from outside the screen, as the client's own code would.
    const commit = (name: string) =>
      page.evaluate(
        `document.getElementById('app').__vue_app__.config.globalProperties.$store.commit('${name}')`,
      )
    await commit('TAP')
    await expect(words(1)).toBeVisible()
    // Starts the store over. The module's state is made by a function, so its count can be made
    // anew and falls from 1 to 0.
    await commit('REPLACE_STATE')
    await expect(words(0)).toBeVisible()
  })

  test('its screens replace those of the client from the start, and may be written by options', async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    // Adds two screens under names that the client has itself. They use data, computed, mounted,
    // refs and methods, so each of these has to work for a screen written by options.
    await bringModule(
      page,
      demo,
      `function extend(made) {
        const screen = (name) => ({
          data: () => ({ taps: 0 }),
          computed: { words() { return name + ': ' + this.taps } },
          mounted() { if (this.$refs.own) this.tap() },
          methods: { tap() { this.taps++ } },
          render() {
            const style = 'display: block; margin-top: calc(var(--home-header) + var(--s-top))'
            return this.$h('b', { ref: 'own', style, onClick: this.tap }, this.words)
          },
        })
        const { $router } = made.config.globalProperties
        $router.addRoute('home', { path: '', name: 'home-index', component: screen('Own home') })
        $router.addRoute('home', { path: 'profile', name: 'profile', component: screen('Own profile') })
        window.extended = (window.extended ?? 0) + 1
      }`,
    )
    await page.goto('')
    // The count is 1 without a tap, since mounted finds its ref and taps once itself. The tap here
    // makes it 2 and shows that the screen stays reactive.
    await page.getByText('Own home: 1').tap()
    await expect(page.getByText('Own home: 2')).toBeVisible()
    // The frame around it is the organisation's.
    await expect(page.getByRole('link', { name: '考试' })).toBeVisible()
    // The query forces a fresh load, so this address is a start of its own and not a step within
    // the running client.
    await page.goto('?again#/home/profile')
    await expect(page.getByText('Own profile: 1')).toBeVisible()
    // The counter lives on the window and begins anew with the load, so 1 means that the module
    // was run once in this start.
    expect(await page.evaluate('window.extended')).toBe(1)
  })

  test('one that the phone knows comes though its list gets lost or takes long, and its file once', async ({
    page,
    demo,
  }) => {
    await visit(page)
    await bringModule(page, demo, 'window.ownModule = true; function extend() {}')
    // Used after each start: the sign-in form must be there and the module must have run before
    // it.
    const isThere = async () => {
      await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible()
      expect(await page.evaluate('window.ownModule')).toBe(true)
    }
    // The first start goes undisturbed, so that the phone gets to know the module.
    await page.goto('#/login')
    await isThere()
    // The route added last is asked first, so from here on the list fails while the module's own
    // route is still beneath.
    await page.route('**/custom-config/front*', (route) => route.fulfill({ status: 503 }))
    // Fails one time and then gives way to the earlier route, so a second try for the file
    // succeeds.
    await page.route('**/own.js*', (route) => route.abort(), { times: 1 })
    await page.reload()
    await isThere()
    // Now the list is left open for good instead of failing, so the client has to go on with what
    // it knows.
    await page.route('**/custom-config/front*', () => {})
    const begun = Date.now()
    await page.reload({ waitUntil: 'commit' })
    await isThere()
    // Bounds the whole wait for the form by real time: a list that never answers may not cost ten
    // seconds.
    expect(Date.now() - begun).toBeLessThan(10_000)
  })

  test('one that answers too late is left out, and does nothing in the client that has started', async ({
    page,
    demo,
  }) => {
    const item = { moduleName: 'app', domain: `${demo.url}/app/wechat/`, moduleLoadPath: 'own.js' }
    // Replaces the page's timers before it opens, so the client's time limit can be run through
    // below without waiting for it.
    await page.clock.install()
    await visit(page)
    let answer = () => {}
    const isOver = new Promise<void>((resolve) => (answer = resolve))
    await page.route('**/own.js*', async (route) => {
      await isOver
      await route.fulfill({ contentType: 'text/javascript', body: 'window.ownModule = true' })
    })
    await page.route('**/custom-config/front*', (route) => route.fulfill({ json: [item] }))
    // The file of the module stays open, so waiting for the full load might not come to an end.
    await page.goto('#/login', { waitUntil: 'commit' })
    await expect(page.getByText('定制化加载....')).toBeVisible()
    // Lets ten seconds pass on the page's clock, which makes the client give up on the module and
    // start.
    await page.clock.runFor(10_000)
    await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible()
    // The file arrives after the start is over, which is the case in question.
    answer()
    // Real time on the test's side, not on the page's clock: a script that was still going to run
    // gets the chance to do so before the check.
    await page.waitForTimeout(500)
    expect(await page.evaluate('window.ownModule')).toBeUndefined()
  })
})

for (const platform of ['android', 'ios', 'desktop', 'phone', 'wechat', 'dingtalk'] as Platform[]) {
  test(`signs in on ${platform}`, async ({ page, demo }) => {
    await visit(page)
    // The shell has to be installed before the page opens, since the client may look for it from
    // its first script on.
    const shell = await installShell(page, { platform })
    await page.goto('#/login')
    await page.getByPlaceholder('账号/邮箱').fill('learner')
    await page.getByPlaceholder('密码').fill('Learner-2026')
    await page.getByRole('button', { name: '登录', exact: true }).click()
    // The end of the pattern is fixed, so a tab below home would not pass.
    await expect(page).toHaveURL(/#\/home$/)
    await expect(page.locator('#eLoading')).toHaveCount(0)

    const isShell = platform === 'android' || platform === 'ios'
    // Compares both ways: on android and ios saveStorage must have been called, on the other four
    // platforms not once.
    expect((await shell.calls('saveStorage')).length > 0).toBe(isShell)
    const login = demo.state.requests.find(({ path }) => path.endsWith('/app-login'))
    expect(String(login!.body.username)).toBeTruthy()
  })
}
