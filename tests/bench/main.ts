/*
 * Starts the demo server, builds and serves the floor page, and takes the same figures of both in
 * one Chromium. For each subject, measure loads the page several times and then taps to and fro,
 * while measureScreens takes the figures of single screens. The floor is done before the client,
 * never beside it, so the two don't compete for the processor. The results are joined by the names
 * of their figures into one table, and tapOnCourse fills a second one for the client alone.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { type Browser, type CDPSession, type Page, chromium } from '@playwright/test'
import { build } from 'vite'
import { kitStyles } from '../../build/kitStyles'
import { signIn } from '../../demo/account'
import { startDemo } from '../../demo/server'
import { chromiumPath } from '../../scripts/chromium'
import { routerOf } from '../screens'
import { measureScreens } from './screens'
import { slowPhone } from './slowPhone'
import { tapOnCourse } from './tapOnCourse'

/** Prints how fast the client is beside an empty page of the same make. It judges nothing. */

const RUNS = 5
interface Subject {
  url: string
  /** The first of the page that can be used. */
  frame: string
  /** Shown when the first screen is complete. */
  ready: string
  /** Two taps that lead there and back, with what each must show. */
  taps: [tap: string, shows: string][]
  /**
   * Left out for the floor, which has no members; open then leaves the storage untouched.
   */
  cookie?: string
}

/**
 * Builds into a new temporary folder and serves it from memory of nothing: each request reads its
 * file again. The folder stays until the returned close is called.
 */
async function serveFloor() {
  const outDir = mkdtempSync(join(tmpdir(), 'floor-'))
  const root = join(import.meta.dirname, 'floor')
  await build({
    root,
    base: './',
    configFile: false,
    logLevel: 'error',
    plugins: [kitStyles()],
    build: { outDir },
  })
  const server = createServer((request, response) => {
    const path = request.url === '/' ? 'index.html' : request.url!.slice(1)
    if (path === 'lesson.mp4') {
      response.writeHead(200, { 'content-type': 'video/mp4' })
      // Read relative to the working directory, so the bench has to be started from the root of
      // the repository.
      return response.end(readFileSync('demo/media/lesson-sd.mp4'))
    }
    const type = path.endsWith('.js')
      ? 'text/javascript'
      : path.endsWith('.css')
        ? 'text/css'
        : 'text/html'
    try {
      // Compressed because start counts bytes as they come over the wire; plain files would make
      // the floor look heavier than it is.
      const content = gzipSync(readFileSync(join(outDir, path)))
      response.writeHead(200, { 'content-type': type, 'content-encoding': 'gzip' }).end(content)
    } catch {
      // A file that isn't there, such as an icon the browser asks for by itself, must not end the
      // whole run with an exception.
      response.writeHead(404).end()
    }
  })
  // Port 0 lets the system choose a free one, which can be read only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, resolve))
  const close = () => {
    server.close()
    rmSync(outDir, { recursive: true })
  }
  return { url: `http://localhost:${(server.address() as AddressInfo).port}/`, close }
}

async function open(
  browser: Browser,
  { cookie }: Pick<Subject, 'cookie'>,
): Promise<[Page, CDPSession]> {
  // A new context has an empty cache and storage, so each call gives a phone that was never here
  // before.
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    // The measuring itself evaluates texts.
    bypassCSP: true,
  })
  // Runs in the page before its own scripts, at each navigation, so the client finds the member
  // signed in when it starts. The function can't see variables of this module, hence the cookie as
  // an argument.
  await context.addInitScript((kept) => {
    if (!kept) return
    sessionStorage.setItem('prestart', 'true')
    localStorage.setItem('guided', 'true')
    localStorage.setItem('save_cookie', kept)
  }, cookie)
  const page = await context.newPage()
  return [page, await context.newCDPSession(page)]
}

/** Compressed script before the first screen, and the time to it on a slow phone. */
async function start(browser: Browser, subject: Subject) {
  const [page, cdp] = await open(browser, subject)
  await slowPhone(cdp)
  // The type comes with the response and the size only at its end, so the request's id has to link
  // the two.
  const scripts = new Set<string>()
  let bytes = 0
  cdp.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script') scripts.add(requestId)
  })
  cdp.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (scripts.has(requestId)) bytes += encodedDataLength
  })
  const began = performance.now()
  // Goes on as soon as the page's answer arrives. Waiting for its load event would hide how early
  // the frame is there.
  await page.goto(subject.url, { waitUntil: 'commit' })
  await shown(page, subject.frame)
  const frame = performance.now() - began
  await shown(page, subject.ready)
  const time = performance.now() - began
  await page.waitForFunction(hasPictures)
  const result = { bytes, frame, time, pictures: performance.now() - began }

  // The next day: the scripts are on the phone. What follows home is given its time first.
  await page.waitForLoadState('networkidle')
  // Leaves the page but keeps its context, and with it the cache, so the next visit is a full
  // start without the downloads.
  await page.goto('about:blank')
  const beganAgain = performance.now()
  await page.goto(subject.url, { waitUntil: 'commit' })
  await shown(page, subject.ready)
  const again = performance.now() - beganAgain
  await page.context().close()
  return { ...result, again }
}

/** Looks at every frame: a locator's own waiting looks twice a second only. */
const shown = (page: Page, selector: string) =>
  page.waitForFunction((wanted) => document.querySelector(wanted)?.checkVisibility(), selector)

/** All those in the window. */
const hasPictures = () =>
  [...document.images].every((picture) => {
    const { top, left, right } = picture.getBoundingClientRect()
    // With a window 812 high, a picture that begins at 900 isn't waited for. One that isn't
    // displayed has a right edge of 0 and doesn't count either.
    const isSeen = top < window.innerHeight && left < window.innerWidth && right > 0
    return picture.complete || !isSeen
  })

/** The time from a tap to the next screen's heading, and the memory that many changes leave. */
async function change(browser: Browser, subject: Subject) {
  const [page, cdp] = await open(browser, subject)
  await page.goto(subject.url)
  await page.locator(subject.ready).first().waitFor()
  // Once there and back untimed, so that code loaded on first use falls neither into the times nor
  // into the memory.
  for (const [tap, shows] of subject.taps) await timed(page, tap, shows)
  // What is still on its way would count by chance.
  await page.waitForLoadState('networkidle')
  const before = await heap(cdp)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const times: number[] = []
  // 25 rounds of two taps make the 50 changes named in the table. The last tap has to lead back,
  // or the next round won't find its first link.
  for (let i = 0; i < 25; i++) {
    for (const [tap, shows] of subject.taps) times.push(await timed(page, tap, shows))
  }
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await page.waitForLoadState('networkidle')
  const result = { tap: median(times), memory: (await heap(cdp)) - before }
  await page.context().close()
  return result
}

const timed = (page: Page, tap: string, shows: string) =>
  page.evaluate(
    async ([from, to]) => {
      // Measured by the page's own clock, so the way between this process and the browser isn't in
      // it.
      const began = performance.now()
      document.querySelector<HTMLElement>(from!)!.click()
      while (!document.querySelector(to!)) await new Promise(requestAnimationFrame)
      return performance.now() - began
    },
    [tap, shows],
  )

async function heap(cdp: CDPSession): Promise<number> {
  // Without this, garbage not yet collected would count as memory that the changes leave.
  await cdp.send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp.send('Runtime.getHeapUsage')
  return usedSize
}

/**
 * Of 5 values it takes the third; of an even number the upper of the middle two, so the 26th of
 * 50. An empty list gives undefined.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

async function measure(browser: Browser, subject: Subject) {
  const starts = []
  for (let i = 0; i < RUNS; i++) starts.push(await start(browser, subject))
  const changes = await change(browser, subject)
  // Each median is taken by itself, so the figures of one column may come from different runs.
  return {
    'script before home, KB': median(starts.map(({ bytes }) => bytes)) / 1024,
    'frame shown, s': median(starts.map(({ frame }) => frame)) / 1000,
    'home shown, s': median(starts.map(({ time }) => time)) / 1000,
    'pictures shown, s': median(starts.map(({ pictures }) => pictures)) / 1000,
    'home shown again, s': median(starts.map(({ again }) => again)) / 1000,
    'tap to next screen, ms': changes.tap,
    'memory after 50 changes, MB': changes.memory / 1024 ** 2,
  }
}

const demo = await startDemo({ port: 0 })
const floor = await serveFloor()
const browser = await chromium.launch({ executablePath: chromiumPath() })
const { token_type, access_token } = signIn(demo, demo.state.account.members[0]!)

const floorUrl = floor.url
const clientUrl = `${demo.url}/app/wechat/`
const cookie = `authorization=${token_type}__${access_token}`

/** The catalogue as one long page. */
async function openWithLongList(): Promise<[Page, CDPSession]> {
  const [page, cdp] = await open(browser, { cookie })
  const items = Array.from({ length: 1000 }, (_, place) => ({
    id: `course-${place}`,
    name: `课程 ${place}`,
    finishStatus: place % 5,
    courseHour: 2,
    visits: place,
  }))
  // Set before the page goes anywhere, so the first request for the list is already answered from
  // here. The 1000 items match the 1000 rows of the floor.
  await page.route(/course-front\?/, (route) =>
    route.fulfill({ json: { items, recordCount: 1000 } }),
  )
  return [page, cdp]
}

const least = await measure(browser, {
  url: floorUrl,
  frame: 'button',
  ready: 'button',
  taps: [
    ['button', 'h1'],
    ['button', 'h1'],
  ],
})
const leastScreens = await measureScreens(browser, () => open(browser, {}), {
  beforePaper: floorUrl,
  beforeRows: floorUrl,
  paper: `${floorUrl}#/paper`,
  option: '.option',
  rows: `${floorUrl}#/rows`,
  row: '.row',
  video: `${floorUrl}#/video`,
})
const client = await measure(browser, {
  url: clientUrl,
  frame: '[href="#/home"]',
  ready: '.navigation',
  taps: [
    ['[href="#/home/course"]', '[href="#/home/course"][aria-current]'],
    ['[href="#/home"]', '[href="#/home"][aria-current]'],
  ],
  cookie,
})
/** As the exam's own screen does it on the member's word: the address alone begins nothing. */
async function enterPaper(page: Page): Promise<void> {
  const router = await routerOf(page)
  const params = { type: 'answer-paper', id: 'exam-4' }
  // The state goes into the history entry, not into the address, which is why a plain URL won't do
  // for this screen.
  const paper = { name: 'activity-exam', params, state: { vouchedFor: params.id } }
  await router.evaluate((one, to) => void one.push(to), paper)
}
const clientScreens = await measureScreens(browser, openWithLongList, {
  beforePaper: `${clientUrl}#/activity/basic/exam/exam-4`,
  beforeRows: clientUrl,
  paper: enterPaper,
  option: '.option',
  rows: `${clientUrl}#/study/course/index`,
  row: '.course-card',
  video: `${clientUrl}#/study/course/detail/course-2`,
})

const tapped = await tapOnCourse(() => open(browser, { cookie }), clientUrl)

console.table(
  Object.fromEntries(
    Object.entries({ ...client, ...clientScreens }).map(([figure, value]) => {
      // Looked up by the same name, so a figure has to be called alike for floor and client.
      const at = { ...least, ...leastScreens }[figure as keyof typeof client]
      const round = (number: number) => Number(number.toFixed(2))
      // The difference is taken before rounding: 0.504 and 1.006 show as 0.5 and 1.01, with 0.5
      // above.
      return [figure, { floor: round(at), client: round(value), above: round(value - at) }]
    }),
  ),
)
console.table(tapped)
// The browser goes first, so that no page still holds a connection when the two servers close.
await browser.close()
floor.close()
await demo.close()
