/*
 * Checks that what a member looks at or touches keeps its place while pictures and rows arrive
 * late, and that a tap counts for what stood under the finger. Many tests take the same path: hold
 * a request back, open a screen, note a position once it is at rest, let the answer go and
 * compare. Some freeze the page's clock to measure short spans, others run in real time. Changes
 * to the demo data come before the screen that shows them is opened.
 */
import type { Locator, Page } from '@playwright/test'
import { papers } from '../demo/exam/questions'
import type { Demo } from '../demo/server'
import { expect, holdBack, signIn, test } from './fixtures'
import { enterPaper, option } from './paper'
import { atRest, fingerOn, onIPhone, swipe, tapTwice } from './touch'

const chosen = (page: Page, number: number) =>
  page.locator(`article[data-id="${number}"] label:has(:checked)`)

for (const [paperShowRule, name] of [
  [1, 'each on its own page'],
  [2, 'all on one page'],
] as const)
  test(`a tap chooses the option that it was aimed at, the questions ${name}`, async ({
    page,
    demo,
  }) => {
    demo.state.exam.plans.find(({ id }) => id === 'exam-4')!.paperShowRule = paperShowRule
    await signIn(page, demo)
    // Installed before the paper opens, so that the timers of that screen run on the controlled
    // clock.
    await page.clock.install()
    const letGo = await holdBack(page, '**/*.svg')
    await enterPaper(page)
    if (paperShowRule === 1) {
      await page.getByText('我知道了').tap()
      await page.getByRole('button', { name: '下一题' }).tap()
    }
    await option(page, 2, 'D').scrollIntoViewIfNeeded()
    // From here time stands still and moves only through runFor, which makes the 290 and 20
    // milliseconds further down exact on a slow machine too.
    await page.clock.pauseAt(Date.now() + 5000)
    // Remembers the point where C stands now. Later taps of this finger go to that point even when
    // C has moved away.
    const finger = await fingerOn(page, option(page, 2, 'C'))

    await test.step('while its picture is on its way', async () => {
      await finger.tap()
      await expect(chosen(page, 2)).toContainText('C.')
    })

    await test.step('as the picture comes', async () => {
      // D is chosen in between, so that the C expected after the lift can't be left over from the
      // step before.
      await option(page, 2, 'D').tap()
      await expect(chosen(page, 2)).toContainText('D.')
      await page.clock.runFor(1000)
      const { y } = (await option(page, 2, 'C').boundingBox())!
      const moved = async () => (await option(page, 2, 'C').boundingBox())!.y - y
      const picture = page.locator('article[data-id="2"] img')
      // Pressed before the picture comes and lifted after it: the choice has to go by where the
      // press began.
      await finger.down()
      letGo()
      await expect.poll(() => picture.evaluate((one) => one.clientHeight)).toBeGreaterThan(50)
      await finger.up()
      await expect(chosen(page, 2)).toContainText('C.')
      // One page for all has room to scroll along.
      if (paperShowRule === 2) return expect(Math.abs(await moved())).toBeLessThan(2)
      // Without room to scroll, C does slide away from the finger. After 290 ms a tap on the old
      // spot still counts for C; at 290 + 20 = 310 ms it counts for what stands there now. So the
      // grace period has to end between the two.
      expect(await moved()).toBeGreaterThan(50)
      await page.clock.runFor(290)
      await finger.tap()
      await expect(chosen(page, 2)).toContainText('C.')
      await page.clock.runFor(20)
      await finger.tap()
      await expect(chosen(page, 2)).not.toContainText('C.')
    })

    await test.step('as the line goes', async () => {
      await page.clock.resume()
      // Measured afresh, because C has moved in one of the two layouts. The notice about the
      // network must not shift it at all, hence the exact comparison.
      const { y } = (await option(page, 2, 'C').boundingBox())!
      await page.context().setOffline(true)
      await option(page, 2, 'B').tap()
      await expect(page.getByText('等待网络，答案已存于本机')).toBeVisible()
      expect((await option(page, 2, 'C').boundingBox())!.y).toBe(y)
    })
  })

/** What comes late on a screen, and what stands beneath it. */
const PLACES: [address: string, late: RegExp, inSight: string][] = [
  ['home', /home-advertisement/, '新员工入职第一课'],
  ['home/subject', /subject-recommend/, '闯关地图'],
  ['home/integralMall', /mall.banner/, '硬壳方格笔记本'],
  ['match/index', /competition-banner/, '微课制作大赛'],
  ['activity-home', /gensee.activity-list/, '班组长能力提升班'],
  ['activity-home', /recommends-activity/, '班组长能力提升班'],
  ['topicDetails/topic-1', /ask-bar.topic.topic-1/, '牵头的是我们部门'],
  ['classdetails/class-2', /processing-sign/, '待办任务'],
  ['class/sign/class-2', /student-plus-check/, '结构化思维与表达 签到'],
  ['class/sign/class-2', /class-info.admin.basic/, '结构化思维与表达 签到'],
  ['class/info/class-2', /topic.ids/, '培训目标'],
  ['profile/train/signDetail/sign-12/class-13', /sign-detail-num/, '陆致远'],
  // At the lower edge.
  ['rank/1', /finish-count-my/, 'Emma Clarke'],
]

// The counterpart to the tests with a touch: here the late banner has to push the row down, and
// must not be hidden by scrolling along.
test('a screen that nobody has touched shows its top', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.clock.install()
  const letGo = await holdBack(page, /competition-banner/)
  await page.goto('#/match/index')
  const row = page.getByText('微课制作大赛').first()
  await expect(row).toBeVisible()
  const { y } = (await row.boundingBox())!
  const finger = await fingerOn(page, row)
  // Stopped before the release, so that the time for which the old spot still counts can't run out
  // while the test polls for the move.
  await page.clock.pauseAt(Date.now() + 5000)
  letGo()
  await expect.poll(async () => (await row.boundingBox())!.y - y).toBeGreaterThan(100)

  await test.step('and a tap just then opens what stood there before', async () => {
    await finger.tap()
    await page.clock.resume()
    await expect(page.getByRole('heading', { name: '微课制作大赛' })).toBeVisible()
  })
})

test('where nothing stands still, a tap opens what it hits', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/setting')
  const row = page.getByText('关于我们')
  await expect(row).toBeVisible()
  await page.waitForTimeout(600)
  // A block above the row grows by 2 px every 25 ms, 200 px in 2.5 seconds. The timers are all set
  // at once and run on by themselves.
  await row.evaluate((element) => {
    const late = document.createElement('div')
    element.closest('.settings-group')!.before(late)
    const grow = () => (late.style.height = `${late.clientHeight + 2}px`)
    for (let step = 0; step < 100; step++) setTimeout(grow, step * 25)
  })
  // About 60 of the 100 steps are done by then, so the tap falls into the middle of the movement,
  // with no still layout before it to go back to.
  await page.waitForTimeout(1500)
  await (await fingerOn(page, row)).tap()
  await expect(page.getByRole('heading', { name: '关于我们' })).toBeVisible()
})

test(
  'the second half of a double tap undoes nothing, and hits nothing that the first has brought',
  { tag: '@straightIn' },
  async ({ page, demo }) => {
    // The centre is worked out once, so both taps land on the same point even if the first has
    // changed what lies there.
    const tremble = async (target: Locator) => {
      const { x, y, width, height } = (await target.boundingBox())!
      await tapTwice(page, { x: x + width / 2, y: y + height / 2 }, () => page.waitForTimeout(200))
    }
    await signIn(page, demo)
    await page.goto('#/activity/research/detail/survey-1/0')
    const box = page.getByRole('checkbox').first()
    await box.scrollIntoViewIfNeeded()
    // If both taps counted, the second would clear the box again.
    await tremble(page.getByText('A.项目管理'))
    await expect(box).toBeChecked()

    // The changed query forces a full load. With a change of the hash alone the running page would
    // stay.
    await page.goto('?row#/profile/mycourse')
    await tremble(page.getByRole('button', { name: '更多操作' }).first())
    // A check for absence passes at once, so a dialog first gets half a second to appear.
    await page.waitForTimeout(500)
    await expect(page.getByRole('dialog')).toHaveCount(0)

    await page.goto('?back#/profile/mycourse')
    await page.locator('.record-row').first().tap()
    await expect(page.getByText('简介').first()).toBeVisible()
    // Adds a history entry without a reload. One step back leads to the course, and a second would
    // lead on to the list, which the address at the end rules out.
    await page.evaluate(() => (window.location.hash = '#/profile/setting'))
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
    // As it fades it still takes a tap, and the one after that is spare.
    await expect(page.locator('.app-loader')).toHaveCount(0)
    await tremble(page.getByRole('button', { name: '返回上一级' }))
    await page.waitForTimeout(500)
    await expect(page).toHaveURL(/#\/study\/course/)
  },
)

test('who goes on tapping turns a page with each tap but one', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/activity/research/detail/survey-2/0')
  await page.getByText('知道了').tap()
  const { x, y } = (await page.getByRole('button', { name: '下一题' }).boundingBox())!
  await page.waitForTimeout(500)
  // Four taps, 200 ms apart, at one point. If all counted, they would lead from question 1 to 5;
  // with one dropped it is 1 + 3 = 4.
  await tapTwice(page, { x: x + 20, y: y + 20 }, () => page.waitForTimeout(200), 4)
  await expect(page.getByText('4 / 5')).toBeVisible()
})

test('what the member has touched stays where it is, whatever comes late', async ({
  page,
  demo,
}) => {
  test.slow()
  await signIn(page, demo)
  for (const [place, [address, late, inSight]] of PLACES.entries())
    await test.step(`${address}, ${late.source}`, async () => {
      const letGo = await holdBack(page, late)
      // The index in the query makes neighbouring entries with the same address load anew as well.
      await page.goto(`?${place}#/${address}`)
      const touched = page.getByText(inSight).first()
      await expect(touched).toBeVisible()
      const top = async () => (await touched.boundingBox())!.y
      await atRest(top)
      const finger = await fingerOn(page, touched)
      // A press that is cancelled is a touch but no tap: the screen counts as touched, and nothing
      // opens.
      await finger.down()
      await finger.cancel()
      const before = await top()
      letGo()
      const areas = page.locator('.app-main *')
      // A scroll offset shows that something above has grown and an area has scrolled along to
      // make up for it. Without this wait the comparison below could pass before the late answer
      // had changed anything.
      const isHeld = () => areas.evaluateAll((all) => all.some(({ scrollTop }) => scrollTop > 10))
      await expect.poll(isHeld).toBe(true)
      expect(Math.abs((await atRest(top)) - before)).toBeLessThanOrEqual(2)
      await page.unroute(late)
    })
})

// The second style turns off the browser's own scroll anchoring, so there the page has to hold the
// place by itself.
for (const [where, style] of [
  ['in a browser that holds the place', ''],
  ['on an iPhone', '* { overflow-anchor: none !important }'],
])
  test(`a title stays under the finger as its rows come and those above it go, ${where}`, async ({
    page,
    demo,
  }) => {
    const { nominations, students } = demo.state.train
    const own = nominations.find(({ classId }) => classId === 'class-2')!
    // Set before the copies below are made. Spreading is shallow, so the sixteen added nominations
    // share this list, and its 14 students are enough for the checks on the eleventh row.
    own.students = students.filter(({ classId }) => classId === 'class-2').slice(0, 14)
    for (const name of '子丑寅卯辰巳午未申酉戌亥甲乙丙丁') {
      const organization = { id: name, name: `${name}区` }
      nominations.push({ ...own, id: `report-${name}`, organization })
    }
    const late = ['class-student/front', 'get-report-student-list']
    // The delay leaves a gap in which the old rows are gone and the new ones are not yet there.
    // Without it the count of zero below could be missed.
    demo.state.control.disturbances = late.map((path) => ({ path, delay: 600 }))
    await signIn(page, demo, 'emma')
    for (const [address, first, next, isLong] of [
      ['class/classBook/class-2', '设计组', '表达组', false],
      ['profile/train/trainees/class-2/5/report', '产品研发中心', '亥区', true],
      ['profile/train/trainees/class-2/5/report', '子区', '丑区', false],
    ] as const)
      await test.step(address, async () => {
        await page.goto(`?${next}#/${address}`)
        await page.evaluate((css) => {
          document.head.append(Object.assign(document.createElement('style'), { textContent: css }))
        }, style)
        const rows = page.locator('.person, .person-row')
        await page.getByRole('button', { name: first }).tap()
        await expect(rows.nth(10)).toBeVisible()
        const title = page.getByRole('button', { name: next })
        await title.scrollIntoViewIfNeeded()
        const top = async () => (await title.boundingBox())!.y
        const before = await atRest(top)
        await title.tap()
        await expect(rows).toHaveCount(0)
        await expect(rows.nth(10)).toBeVisible()
        await expect(title).toBeInViewport()
        // A short list has nothing left above it to stand on.
        if (isLong) expect(Math.abs((await atRest(top)) - before)).toBeLessThan(2)
      })
  })

test('a list that a finger moves stays there as its first rows come', async ({ page, demo }) => {
  await signIn(page, demo)
  for (const [address, late] of [
    ['home/ask', /trend.scroll.recommend/],
    ['topicDetails/topic-1', /trends-topic/],
    ['match/index', /competition.front/],
  ] as const)
    await test.step(address, async () => {
      const letGo = await holdBack(page, late)
      await page.goto(`?${address}#/${address}`)
      const area = page.locator('.list-scroll__area').filter({ has: page.locator('.list-foot') })
      const top = () => area.evaluate((one) => one.scrollTop)
      const greyRows = area.locator('.skeleton')
      await expect(greyRows.first()).toBeVisible()
      // Moves the finger 400 px up while grey rows still stand in for the real ones.
      await swipe(page, { x: 180, y: 700 }, { x: 0, y: -400 })
      const before = await atRest(top)
      letGo()
      await expect(greyRows).toHaveCount(0)
      // Real rows need not be as high as grey ones, so some drift is allowed, though far less than
      // the 400 px of the swipe.
      expect(Math.abs((await atRest(top)) - before)).toBeLessThan(100)
    })
})

/**
 * The query sets this picture apart from other uses of the same file, so a route can hold back the
 * added ones alone.
 */
const lateIn = (text: string) => `${text}<img src="/files/team-1.jpg?late">`

/** What members are led to, and which pictures come late above it. */
const LED: [string, (demo: Demo) => void, (page: Page) => Promise<Locator>][] = [
  [
    'a question of the answer sheet',
    ({ state }) => {
      state.exam.plans.find(({ id }) => id === 'exam-4')!.paperShowRule = 2
      // Each question up to the target gets a picture, so the 59 above it can all grow and push it
      // down.
      for (const question of papers.lean.slice(0, 60)) question.content = lateIn(question.content)
    },
    async (page) => {
      await enterPaper(page)
      await page.getByRole('button', { name: /^答题卡/ }).tap()
      await page.getByRole('button', { name: /^60 / }).tap()
      return page.locator('article[data-id="60"]')
    },
  ],
  [
    'the question at which a questionnaire goes on',
    () => {},
    async (page) => {
      await page.goto('#/activity/research/detail/survey-1/0')
      const last = page.locator('[id^="dbox-"]', { hasText: '学习资源' })
      await last.getByText('非常满意').first().tap()
      await page.reload()
      return last
    },
  ],
  [
    'the question that a hand-in names',
    () => {},
    async (page) => {
      await page.goto('#/activity/research/detail/survey-1/0')
      for (const option of ['研发与产品', '项目管理', '外语']) await page.getByText(option).tap()
      await page.getByRole('button', { name: '交卷' }).tap()
      await expect(page.getByText('您有未作答的必答题')).toBeVisible()
      return page.locator('.matrix-row').first()
    },
  ],
  [
    'the discussions of a post',
    ({ state }) => {
      const post = state.ask.posts.find(({ title }) => title.startsWith('跨部门项目推进不动'))!
      post.content = lateIn(lateIn(post.content))
    },
    async (page) => {
      await page.goto('#/ask')
      const post = page.locator('.feed-card', { hasText: '跨部门项目推进不动' })
      await post.getByRole('button', { name: '讨论(' }).tap()
      return page.locator('.discussion').first()
    },
  ],
]

for (const [what, prepare, open] of LED)
  test(`${what} stays in sight as pictures come above it, on an iPhone`, async ({ page, demo }) => {
    // The order matters: data first, then the iPhone setting and the route, and the screen last,
    // as its requests would otherwise go out before anything holds them.
    prepare(demo)
    await signIn(page, demo)
    await onIPhone(page)
    const letGo = await holdBack(page, /team-1.jpg\?late|books-1.jpg/)
    const shown = await open(page)
    await expect(shown).toBeInViewport()
    const top = async () => (await shown.boundingBox())!.y
    const before = await atRest(top)
    letGo()
    const pictures = page.locator('img[src*="team-1"], img[src*="books-1"]')
    await expect
      .poll(() => pictures.evaluateAll((all) => all.some((one) => one.clientHeight > 50)))
      .toBe(true)
    expect(Math.abs((await atRest(top)) - before)).toBeLessThan(5)
  })

test('in pages side by side what was touched stays as a picture comes above it, on an iPhone', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await onIPhone(page)
  await page.setViewportSize({ width: 375, height: 560 })
  // Reads letGo only when it runs, so the later declaration does no harm and each call releases
  // the route that was set up last.
  const stays = async (text: Locator) => {
    // Neighbouring pages are in the document too, but inert, and have to be left out. A picture
    // held back has no height yet, so it is awaited as attached, not as visible.
    const picture = page.locator('section:not([inert]) img').first()
    await expect(picture).toBeAttached()
    await text.scrollIntoViewIfNeeded()
    const top = async () => (await text.boundingBox())!.y
    const before = await atRest(top)
    const finger = await fingerOn(page, text)
    await finger.down()
    await finger.cancel()
    letGo()
    await expect.poll(() => picture.evaluate((one) => one.clientHeight)).toBeGreaterThan(50)
    expect(Math.abs((await atRest(top)) - before)).toBeLessThan(2)
  }

  let letGo = await holdBack(page, '**/photo.jpg')
  await page.goto('#/study/course/detail/course-9')
  await page.getByRole('button', { name: '展开' }).tap()
  await stays(page.getByText('这门课还在制作中'))

  letGo = await holdBack(page, '**/*.svg')
  demo.state.exam.plans.find(({ id }) => id === 'exam-4')!.paperShowRule = 1
  await enterPaper(page)
  await page.getByText('我知道了').tap()
  await page.getByRole('button', { name: '下一题' }).tap()
  await stays(option(page, 2, 'C'))
})

test('from a question that the answer sheet has led to, a wheel scrolls on evenly', async ({
  page,
  demo,
}) => {
  const [, , open] = LED[0]!
  demo.state.exam.plans.find(({ id }) => id === 'exam-4')!.paperShowRule = 2
  // Those above are higher than they are taken to be before they are drawn.
  for (const question of papers.lean.slice(0, -1))
    question.content += '<p>请结合现场实际作答。</p>'.repeat(12)
  await signIn(page, demo)
  await expect(await open(page)).toBeInViewport()
  await expect(page.locator('.van-overlay').filter({ visible: true })).toHaveCount(0)
  await page.mouse.move(180, 400)
  for (let turn = 0; turn < 10; turn++) {
    const all = page.locator('article')
    // Follows the first question that reaches below 300 px, chosen anew each turn because others
    // scroll into its place.
    const first = await all.evaluateAll((each) =>
      each.findIndex((one) => one.getBoundingClientRect().bottom > 300),
    )
    const top = () => all.nth(first).evaluate((one) => one.getBoundingClientRect().top)
    const before = await atRest(top)
    await page.mouse.wheel(0, -200)
    // Waits until the wheel has taken effect; before that the question is at rest as well.
    await expect.poll(top).not.toBe(before)
    // A turn of 200 px should move the question by about as much. If those above proved higher
    // than assumed and nothing made up for it, the jump would pass 210.
    expect((await atRest(top)) - before).toBeLessThan(210)
  }

  // So begins a slow move on a trackpad, here from the end.
  await page.getByRole('button', { name: /^答题卡/ }).tap()
  await page.getByRole('dialog').getByRole('button', { name: /^\d+ / }).last().tap()
  const last = page.locator('article').last()
  const top = () => last.evaluate((one) => one.getBoundingClientRect().top)
  const before = await atRest(top)
  // Five turns of 1 px, each left to settle, add up to about 5. If such small moves were swallowed
  // or undone, the question would stay near its start; asking for more than 3 leaves room for
  // rounding.
  for (let step = 0; step < 5; step++) {
    await page.mouse.wheel(0, -1)
    await atRest(top)
  }
  expect(await top()).toBeGreaterThan(before + 3)
})
