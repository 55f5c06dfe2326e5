/*
 * Takes the client through the same flows in several engines, each test with a demo server and an
 * engine of its own. A test first starts the client while its files are cut off, then signs in,
 * and only then does what is particular to it. The flows act through `memberAt`, which finds
 * things by their visible names, and they provoke failures by replacing the server's list of
 * disturbances. They build on each other: later ones need the session and the stored flags of the
 * earlier ones.
 */
import { mkdirSync } from 'node:fs'
import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from '@playwright/test'
import { productionLine } from '../../demo/company/pictures'
import { type Demo, startDemo } from '../../demo/server'
import { openChromium } from './chromium'
import type { Engine } from './engine'
import { memberAt } from './member'
import { openOldSafari } from './oldSafari'
import { tour } from './tour'
import { openWebKit } from './webkit'

/**
 * The client in the oldest engines that it is built for, and in those of iPhones. With `TOUR=1` it opens
 * every screen there, or with `SCREEN` some of them.
 */
const ENGINES = {
  'Chromium 80': () => openChromium(80),
  'Chromium 87': () => openChromium(87),
  WebKit: openWebKit,
  'like Safari 14': openOldSafari,
}

type Stay = (engine: Engine, demo: Demo, site: string) => Promise<void>

/**
 * The picture is taken in `finally`, before the engine closes, so a failed test shows where it
 * stopped.
 */
function testIn(name: string, start: () => Promise<Engine>, stay: Stay): void {
  test(name, async () => {
    const demo = await startDemo({ port: 0 })
    const engine = await start()
    try {
      const site = `${demo.url}/app/wechat/`
      await startWithoutNetwork(engine, demo, site)
      await signIn(engine, site)
      await stay(engine, demo, site)
      // `open` starts the list of errors anew, so what was thrown during the failed start, before
      // `signIn` opens the page again, doesn't count here.
      expect(await engine.errors(), 'errors on the page').toEqual([])
    } finally {
      mkdirSync('tests/shots', { recursive: true })
      await engine.picture(`tests/shots/${name}.png`)
      await engine.close()
      await demo.close()
    }
  })
}

for (const [name, start] of Object.entries(ENGINES)) {
  testIn(name, start, async (engine, demo, site) => {
    if (process.env.TOUR)
      return expect(await tour(engine, demo.url, `tests/shots/${name}`)).toEqual([])
    await openWithoutNetwork(engine, demo)
    // True for both Chromium versions, false for the WebKit and Safari entries. It decides whether
    // a lost file may cost the member a second tap.
    await openOnBadLine(engine, demo, name.startsWith('Chromium'))
    await seePictures(engine, site)
    await study(engine, demo)
    await leavePaper(engine, demo)
  })
}

if (!process.env.TOUR)
  testIn('a minute with an exam, like Safari 14', openOldSafari, async (engine) => {
    const { press, reads } = memberAt(engine)
    await openPaper(engine)
    // Until then the paper fetches its pictures.
    await wait(61_000)
    await press('交卷')
    await press('确认')
    await reads('交卷成功')
  })

/** While it lasts, no file of the client arrives. */
async function withoutFiles(demo: Demo, task: () => Promise<void>): Promise<void> {
  // Without `times` this lasts until the list is replaced. Setting it drops whatever disturbances
  // were there before.
  demo.state.control.disturbances = [{ path: 'assets/*', drop: true }]
  await task()
  demo.state.control.disturbances = []
}

/**
 * The flags are stored between the failed load and the retry: the page already has its origin's
 * storage, and the client that then starts finds them in place.
 */
async function startWithoutNetwork(engine: Engine, demo: Demo, site: string): Promise<void> {
  const { reads, press } = memberAt(engine)
  await withoutFiles(demo, async () => {
    await engine.open(site)
    await reads('页面加载失败')
  })
  await engine.run(() => {
    sessionStorage.setItem('prestart', 'true')
    localStorage.setItem('guided', 'true')
  })
  await press('重试 / Retry')
  await reads('推荐学习')
}

async function openWithoutNetwork(engine: Engine, demo: Demo): Promise<void> {
  const { goTo, reads, press } = memberAt(engine)
  await goTo('/home')
  await withoutFiles(demo, async () => {
    await press('排行榜')
    await reads('当前网络状态不佳')
  })
  // Old ones have to renew the page before they ask again.
  await press('排行榜')
  await reads('你当前排名')
}

/** A tap after which some files get lost once: two at the same time, half-way, or to the page of a Wi-Fi. */
const SHORT_LOSSES = {
  我的收藏: [{ path: 'assets/MyCollectionScreen-*', lose: true, times: 2 }],
  我的班级: [{ path: 'assets/MyClassScreen-*.js', portal: true, times: 1 }],
}

/**
 * The server gets the very objects of `SHORT_LOSSES`, and their `times` must have come down to 0
 * at the end, for example from 2 to 0 for the two files. Otherwise the screen could have opened
 * without any loss, and the flow would have shown nothing.
 */
async function openOnBadLine(engine: Engine, demo: Demo, keepsFailures: boolean): Promise<void> {
  const { goTo, reads, press } = memberAt(engine)
  for (const [name, losses] of Object.entries(SHORT_LOSSES)) {
    await goTo('/home/profile')
    demo.state.control.disturbances = losses
    await press(name)
    if (keepsFailures) {
      await reads('当前网络状态不佳')
      await press(name)
    }
    const heading = () => document.querySelector('h1')?.textContent
    await expect.poll(() => engine.run(heading).catch(() => ''), name).toBe(name)
    expect(
      losses.map(({ times }) => times),
      'still to be lost',
    ).toEqual(losses.map(() => 0))
  }
}

/** Those of a later start, which stand before the page has all its measures. */
async function seePictures(engine: Engine, site: string): Promise<void> {
  // The new query forces a fresh load. A change of the hash alone would stay in the same document.
  await engine.open(`${site}?later#/home`)
  await memberAt(engine).reads('推荐学习')
  // The parent's box decides what is in view, so a picture that has no size yet still counts. In a
  // window 812 high, a box from 700 to 900 is checked and one that starts at 812 is not. A picture
  // of height 1 or less counts as missing.
  const missing = () =>
    [...document.images]
      .filter((one) => {
        const { top, bottom } = one.parentElement!.getBoundingClientRect()
        return bottom > 0 && top < innerHeight && !(one.complete && one.height > 1)
      })
      .map(({ src }) => src)
  await expect.poll(() => engine.run(missing), 'pictures in view').toEqual([])
}

async function signIn(engine: Engine, site: string): Promise<void> {
  const { reads, press, write } = memberAt(engine)
  await engine.open(`${site}?again#/login`)
  await write('账号/邮箱', 'learner')
  await write('密码', 'Learner-2026')
  await press('登录')
  await reads('推荐学习')
  await press('我的')
  await reads('林晓')
}

/** In ms. The question that is turned to may stand in its place for a moment and go on. */
const SLIDES_IN = 600

async function study(engine: Engine, demo: Demo): Promise<void> {
  const { goTo, reads, press, write } = memberAt(engine)
  // Some hints and choices are expected only where the page sees a touch screen, so the steps
  // below press them only there.
  const hasTouch = await engine.run(() => 'ontouchstart' in window)

  await test.step('reads a document', async () => {
    await goTo('/profile/manual/handbook.pdf')
    if (hasTouch) await press('知道了')
    await reads('1 /5')
    const words = () => document.querySelector('canvas')?.textContent
    await expect
      .poll(() => engine.run(words), 'words for searches and screen readers')
      .toMatch(/\S/)
  })

  await test.step('opens a course', async () => {
    await goTo('/study/course/detail/course-1')
    await press('新员工手册')
    await reads('1 /5')
  })

  await test.step('answers a questionnaire', async () => {
    await goTo('/activity/research/detail/survey-2/0')
    await press('知道了')
    await press('每天')
    await press('下一题')
    await wait(SLIDES_IN)
    await press('口味')
    // Leaving a questionnaire half-way brings up a question, which has to be confirmed before the
    // next step can go anywhere.
    await goTo('/home')
    await press('确认')
  })

  await test.step('practises', async () => {
    await goTo('/exam/practice/write/list/practice-1/1')
    await press('答题卡')
    await press('2')
    await wait(SLIDES_IN)
    await press('立即点击，避免账号被停用')
    await goTo('/home')
    await press('确认')
  })

  await test.step('sits an exam', async () => {
    await goTo('/activity/basic/exam/exam-a')
    await press('开始考试')
    // The button that follows has the same name as the one just pressed. Waiting for this text
    // keeps the second press from hitting the first button again, as `press` takes the last match
    // in the document.
    await reads('下次再考')
    await press('开始考试')
    await press('我知道了')
    await press('tomato-7river-Lamp!')
    await press('下一题')
    await wait(SLIDES_IN)
    await press('不点击链接，通过公司内部渠道核实并上报')
    await press('交卷')
    await press('确认')
    await reads('交卷成功')
  })

  await test.step('asks a question with a picture', async () => {
    await goTo('/writeArticl/add/question')
    await write('填写你的标题（必填）', 'Which gloves?')
    await write('填写详细描述问题，便于解答', 'For the cold store.')
    await press('添加图片')
    if (hasTouch) await press('手机相册选择')
    await engine.give('demo/media/square.jpg')
    const pictures = () => document.querySelectorAll('[role=textbox] img:not([class])').length
    await expect.poll(() => engine.run(pictures), 'the picture has arrived').toBe(1)
    await press('发布')
    await reads('发布成功')
    // Looks at what the server stored, since the message of success alone doesn't prove that the
    // picture went along with the text.
    const asked = demo.state.ask.posts.find(({ title }) => title === 'Which gloves?')
    expect(asked?.content).toMatch(/^<p>For the cold store\..*<img/)
  })
}

async function openPaper(engine: Engine): Promise<void> {
  const { goTo, reads, press } = memberAt(engine)
  await goTo('/activity/basic/exam/exam-4')
  await press('开始考试')
  await reads('下次再考')
  await press('开始考试')
  await reads('交卷')
}

/** The browser may put the paper aside as it stands, for a step back, and with it what the paper was doing. */
async function leavePaper(engine: Engine, demo: Demo): Promise<void> {
  demo.state.control.disturbances = [{ path: productionLine, status: 503, times: 1 }]
  await openPaper(engine)
  const width = () => document.querySelector<HTMLImageElement>('article img')!.naturalWidth
  // A refused picture has a natural width of 0. As the server refuses it just once, a width above
  // 0 means that the client asked again.
  await expect.poll(() => engine.run(width), 'a picture that was refused').toBeGreaterThan(0)
  // The page leaves by itself here instead of through `engine.open`, and it stays on the same
  // origin, so the next page shares its database.
  await engine.run((address) => void (location.href = address), `${demo.url}/demo/outbox`)
  await expect.poll(() => engine.run(() => location.pathname).catch(() => '')).toBe('/demo/outbox')
  // A `readwrite` transaction has to wait for earlier ones on the same store. If the paper left
  // one open when it was put aside, this one would be held up, and the time measured would show
  // it.
  const useDatabase = () =>
    new Promise<number>((resolve) => {
      const began = Date.now()
      const opening = indexedDB.open('work')
      opening.addEventListener('success', () => {
        const change = opening.result.transaction('rows', 'readwrite')
        change.objectStore('rows').count()
        change.addEventListener('complete', () => resolve(Date.now() - began))
      })
    })
  expect(await engine.run(useDatabase), 'ms until other pages get at the work').toBeLessThan(1000)
}
