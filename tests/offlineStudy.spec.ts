/*
 * Downloads three sections to an emulated phone, studies them with and without a network, and
 * checks the player, the download list or the time that the demo server counts. `openApp` prepares
 * shell, session and store, and `download` needs that store to queue the files. Running pages lose
 * the network through the browser context and the shell together; `cutOff` is for pages that are
 * about to start without one. Where time matters, it is read from `demo.state.study.standings`,
 * keyed by member, course and file name.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, keptStudy, signIn, test } from './fixtures'
import { phoneOf } from './phone'
import { type Shell, installShell } from './shell'
import { exposeStore } from './store'
import { tapInPlace } from './touch'

const COURSE = 'course-3'
/**
 * Place, name and file of a sound, a document and a video, so a loop over them meets each kind of
 * player. The file name is also the `resourceId` and the last part of the key of a standing.
 */
const SECTIONS = [
  ['1-1', '倾听的三个层次', '3_podcast.mp3'],
  ['1-2', '练习清单', '3_handbook.pdf'],
  ['2-3', '示范：向上汇报', '3_lesson-sd.mp4'],
] as const

/** A document whose characters stand in none of its own fonts, as older programs write them. */
function foreignDocument(): Buffer {
  const font = '/BaseFont/STSong-Light'
  // The text is written as two-byte codes under a predefined Chinese encoding, and no font file is
  // embedded: a reader needs character maps from elsewhere to draw it.
  const text = 'BT /F1 60 Tf 30 200 Td <4F60597D> Tj ET'
  // Object numbers come from the places in this list, the first being `1 0 obj`, so references
  // such as `7 0 R` break when entries move.
  const objects = [
    '/Type/Catalog/Pages 2 0 R',
    '/Type/Pages/Kids[3 0 R]/Count 1',
    '/Type/Page/Parent 2 0 R/MediaBox[0 0 300 400]/Contents 7 0 R/Resources<</Font<</F1 4 0 R>>>>',
    `/Type/Font/Subtype/Type0${font}/Encoding/UniGB-UCS2-H/DescendantFonts[5 0 R]`,
    `/Type/Font/Subtype/CIDFontType0${font}/FontDescriptor 6 0 R/DW 1000/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>`,
    '/Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/Ascent 880/Descent -120',
    `/Length ${text.length}`,
  ].map((entries, place) => `${place + 1} 0 obj\n<<${entries}>>\n`)
  // `join` closes every object but the last, which stays open because its stream has to follow its
  // entries before `endobj`.
  const written = `${objects.join('endobj\n')}stream\n${text}\nendstream\nendobj\n`
  return Buffer.from(`%PDF-1.4\n${written}trailer\n<</Root 1 0 R>>\n`)
}

/** The client in its shell, at home. */
async function openApp(page: Page, demo: Demo, platform: 'ios' | 'android'): Promise<Shell> {
  const shell = await installShell(page, { platform })
  await signIn(page, demo)
  await exposeStore(page)
  await page.goto('')
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  return shell
}

/** Has the phone download sections of the course, and waits for their files. */
async function download(page: Page, url: string, documents = 'pdf'): Promise<void> {
  // With `documents` set to `docx`, `3_handbook.pdf` is announced as a `docx` while its name and
  // address stay the same; `mp3` and `mp4` pass through unchanged.
  const files = SECTIONS.map(([place, childName, name], index) => ({
    parentId: 'course-3',
    parentName: '高效沟通的五个习惯',
    childId: `course-3-section-${place}`,
    childName,
    resourceId: name,
    url: `${url}/files/${name}`,
    extention: name.split('.').pop()!.replace('pdf', documents),
    index,
  }))
  await page.evaluate(async (all) => {
    for (const downSection of all)
      await window.appStore.dispatch('startDownload', { downSection, type: 'course' })
  }, files)
  // A dispatch that has returned isn't taken for a finished file: entries count once their status
  // is 12, and all three must get there.
  const finished = () =>
    page.evaluate(
      () =>
        Object.values(window.appStore.state.download.downloadListInfo).filter(
          ({ status }) => status === 12,
        ).length,
    )
  await expect.poll(finished, { timeout: 20_000 }).toBe(SECTIONS.length)
}

test('sections are studied on a train, and count once when the network is back', async ({
  page,
  context,
  demo,
}) => {
  // Each section runs for more than five seconds of real time, after a download, so the usual
  // limit is tripled.
  test.slow()
  // The page plays the video here; on Android the shell does.
  const shell = await openApp(page, demo, 'ios')
  const [, , id] = SECTIONS[1]
  const content = foreignDocument()
  const document = { id, name: id, type: 'application/pdf', content, memberId: '' }
  demo.state.files.uploads.set(id, document)
  // The last of what is fetched ahead.
  const ready = page.waitForResponse(/Adobe-GB1-UCS2/)
  await download(page, demo.url)
  // The document brings no font of its own, so this character map has to arrive before the network
  // goes.
  await ready

  // The context makes the browser's requests fail, while the shell reports the loss to the client;
  // both are needed for a phone without a network.
  await context.setOffline(true)
  await shell.network('none')
  // A new hash moves within the running page, so nothing has to be loaded for it offline.
  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  await page.getByRole('tab', { name: '已下载' }).click()
  const spent: number[] = []
  for (const [, name] of SECTIONS) {
    // Study of the earlier sections is still kept on the phone, so each section is measured from
    // the amount before it. The clock starts before the tap, which makes `spent` an upper bound.
    const before = await keptStudy(page)
    const began = Date.now()
    await page.getByRole('button', { name: new RegExp(name) }).click()
    await expect(page.getByRole('heading', { name })).toBeVisible()
    // What can't be seen or heard yet isn't studied.
    const isDrawn = () =>
      page.locator('canvas[width]').evaluateAll(([one]) => {
        const canvas = one as HTMLCanvasElement | undefined
        // Without a canvas `data` is undefined and the answer false, so the poll simply goes on.
        const { data } =
          canvas?.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? {}
        // Every fourth byte is a pixel's red and the third after it its alpha. Darkness alone
        // proves nothing: an untouched canvas is all zeros, and 0 is below 80, but its alpha isn't
        // 255.
        return Boolean(
          data?.some((value, at) => at % 4 === 0 && value < 80 && data[at + 3] === 255),
        )
      })
    const isPlayed = () =>
      page
        .locator('video, audio')
        .evaluateAll(([one]) => (one as HTMLMediaElement)?.currentTime > 5)
    await expect
      .poll(async () => (await isDrawn()) || (await isPlayed()), { timeout: 30_000 })
      .toBe(true)
    await expect.poll(() => keptStudy(page)).toBeGreaterThanOrEqual(before + 5)
    await page.goBack()
    // Study counts in whole seconds, to the nearest.
    spent.push(Math.round((Date.now() - began) / 1000))
    await page.getByRole('tab', { name: '已下载' }).click()
  }
  await context.setOffline(false)
  await shell.network('wifi')
  // With 8 seconds spent on a section, a count of 7 passes and 14, the same study sent twice,
  // fails. A file without a standing counts as 0 and fails as well.
  const counted = () =>
    SECTIONS.map(([, , file], at) => {
      const standing = demo.state.study.standings.get(`member-1 ${COURSE} ${file}`)
      return (standing?.studyTime ?? 0) >= 4 && (standing?.studyTime ?? 0) <= spent[at]!
    })
  await expect.poll(counted, { timeout: 40_000 }).toEqual([true, true, true])
})

test('a downloaded section plays on the page of its course without a network', async ({
  page,
  context,
  demo,
}) => {
  const shell = await openApp(page, demo, 'ios')
  const ready = page.waitForResponse(/Adobe-GB1-UCS2/)
  await download(page, demo.url)
  await ready
  await page.evaluate(() => void (location.hash = '#/study/course/detail/course-3'))
  const section = page.getByText('倾听的三个层次').last()
  await expect(section).toBeVisible()

  // The page of the course is already open; from here on the sound can't be fetched from the
  // server.
  await context.setOffline(true)
  await shell.network('none')
  await tapInPlace(section)
  const place = () => page.locator('audio').evaluate((sound: HTMLAudioElement) => sound.currentTime)
  await expect.poll(place).toBeGreaterThan(1)
})

test('a reload in the player finds the file and the place again; nothing stays chosen unseen', async ({
  page,
  demo,
}) => {
  await openApp(page, demo, 'ios')
  await download(page, demo.url)
  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  await page.getByRole('tab', { name: '已下载' }).click()
  await page.getByRole('button', { name: /倾听的三个层次/ }).click()
  const place = () => page.locator('audio').evaluate((sound: HTMLAudioElement) => sound.currentTime)
  // Playing beyond 7 and asking for 4 after the reload leaves room for a place that was noted a
  // few seconds earlier.
  await expect.poll(place, { timeout: 40_000 }).toBeGreaterThan(7)
  await page.reload()
  await expect(page.getByRole('heading', { name: '倾听的三个层次' })).toBeVisible()
  await expect.poll(place).toBeGreaterThan(4)

  await page.goBack()
  await page.getByRole('tab', { name: '已下载' }).click()
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByRole('checkbox').click()
  await expect(page.getByRole('button', { name: '删除(1)' })).toBeVisible()
  await page.getByRole('tab', { name: '正在下载' }).click()
  // `exact` keeps this from matching `删除(1)`. The button without a number, disabled, shows that
  // the choice ended with the change of tab.
  await expect(page.getByRole('button', { name: '删除', exact: true })).toBeDisabled()
  await page.getByRole('tab', { name: '已下载' }).click()
  // The section has to be chosen anew. Had the old choice survived, this click would undo it and
  // `删除(1)` would not appear.
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: '删除(1)' }).click()
  await expect(page.getByText('高效沟通的五个习惯')).toHaveCount(0)
})

test('the place that another device reached stays, and the next study goes on there', async ({
  page,
  context,
  demo,
}) => {
  const shell = await openApp(page, demo, 'ios')
  const ready = page.waitForResponse(/Adobe-GB1-UCS2/)
  await download(page, demo.url)
  await ready
  await context.setOffline(true)
  await shell.network('none')
  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  const section = page.getByRole('button', { name: /倾听的三个层次/ })
  const place = () => page.locator('audio').evaluate((sound: HTMLAudioElement) => sound.currentTime)
  await section.click()
  await expect.poll(place).toBeGreaterThan(3)

  const key = `member-1 ${COURSE} 3_podcast.mp3`
  const elsewhere = { finishStatus: 1, lessonLocation: '40', studyTime: 40, touchedAt: 1 }
  // The other device's standing is put on the server while the phone is still offline, so the
  // phone's few seconds arrive after it.
  demo.state.study.standings.set(key, { begunAt: 0, before: 0, ...elsewhere })
  await context.setOffline(false)
  await shell.network('wifi')
  await page.goBack()
  const standing = () => demo.state.study.standings.get(key)!
  // The 40 seconds from elsewhere and the more than 3 from here add up to over 41. The place isn't
  // added or replaced: it stays at 40, although this phone stood near 3.
  await expect.poll(() => standing().studyTime).toBeGreaterThan(41)
  expect(standing().lessonLocation).toBe('40')
  await section.click()
  await expect.poll(place).toBeGreaterThan(39)
})

test("a document is timed in the phone's own reader, and fetched again once its file is gone", async ({
  page,
  demo,
}) => {
  const shell = await openApp(page, demo, 'android')
  await download(page, demo.url, 'docx')
  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  const section = page.getByRole('button', { name: /练习清单/ })
  await section.tap()
  // The reader belongs to the shell, so its opening is seen by the call that the shell received.
  await expect.poll(() => shell.calls('pdfTurnTo')).toHaveLength(1)
  await expect.poll(() => keptStudy(page)).toBeGreaterThanOrEqual(3)
  await page.getByRole('button', { name: '返回' }).first().tap()
  const studyTime = () =>
    demo.state.study.standings.get(`member-1 ${COURSE} 3_handbook.pdf`)?.studyTime
  await expect.poll(studyTime).toBeGreaterThan(2)

  const file = shell.files.paths().find((path) => path.endsWith('3_handbook.pdf'))!
  // The file vanishes without the client being told, so its list still offers the section. The new
  // download must end up at the same path.
  shell.files.take({ do: 'remove', path: file })
  await section.tap()
  await page.getByRole('button', { name: '重新下载' }).tap()
  await expect(page.getByText('"练习清单",')).toBeVisible()
  expect(shell.files.paths()).toContain(file)
})

test("the phone's player leads back to the downloads by its own button", async ({ page, demo }) => {
  const shell = await openApp(page, demo, 'android')
  await download(page, demo.url)
  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  await page.getByRole('button', { name: /示范：向上汇报/ }).tap()
  await expect(page.locator('#native-player')).toBeVisible()
  // The player's button lies outside the page; the test sends the event that the shell would send
  // for it.
  await shell.tell('VideoPlugin.startup', JSON.stringify({ event: 'videoBack' }))
  await expect(page.getByRole('heading', { name: '我的下载' })).toBeVisible()
})

/** From the next start on there is no network; the client itself lies on the phone. */
async function cutOff(page: Page): Promise<void> {
  // An init script works from the next document on, so the running page keeps its own `onLine`
  // until it is reloaded.
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'onLine', { get: () => false, configurable: true }),
  )
  // Requests under `/app/wechat/` go through, as does anything that isn't HTTP; other addresses
  // fail like those of a lost network.
  const isOutside = ({ protocol, pathname }: URL) =>
    protocol.startsWith('http') && !pathname.startsWith('/app/wechat/')
  await page.route(isOutside, (route) => route.abort())
}

test('a downloaded video can be played faster, also after a start without a network', async ({
  page,
  demo,
}) => {
  await openApp(page, demo, 'ios')
  await download(page, demo.url)
  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  await page.getByRole('button', { name: /示范：向上汇报/ }).tap()
  const speed = page.getByRole('button', { name: '倍速' })
  await expect(speed).toBeVisible()
  await cutOff(page)
  await page.reload()
  await speed.tap()
  await page.getByRole('menuitemradio', { name: '1.5x' }).tap()
  await expect(page.locator('video')).toHaveJSProperty('playbackRate', 1.5)
})

test('study outlives an app that is killed twice on a train, and counts once', async ({ demo }) => {
  test.slow()
  let shell: Shell | undefined
  let isOnTrain = false
  const phone = phoneOf(demo, 'learner', async (page) => {
    // Each start gets the shell of the start before as `former`, so that the phone's storage
    // outlives the killed page. `isOnTrain` is read here, so it has to be set before
    // `phone.start`.
    shell = await installShell(page, { platform: 'ios', former: shell })
    await exposeStore(page)
    if (isOnTrain) {
      await cutOff(page)
      return
    }
    // What was left open a moment ago might still be studied in another tab.
    if (shell.copy || shell.files.paths().length)
      await page.addInitScript(() => {
        // The first start has nothing stored and those on the train have returned above, so this
        // is for the last one. Its clock is two minutes ahead but keeps running.
        const now = Date.now
        Date.now = () => now() + 120_000
      })
  })
  let page = await phone.start('')
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  await download(page, demo.url)
  // The shell's copy is JSON with `downloadInfo` as JSON text inside, hence two parses. `download`
  // has looked at the page's store alone; a kill before the copy is made would lose the list.
  const finished = () =>
    Object.values<{ status: number }>(
      JSON.parse(JSON.parse(shell!.copy || '{}').downloadInfo || '{}'),
    ).filter(({ status }) => status === 12)
  await expect.poll(finished).toHaveLength(SECTIONS.length)

  const place = () => page.locator('audio').evaluate((sound: HTMLAudioElement) => sound.currentTime)
  isOnTrain = true
  for (const seconds of [7, 14]) {
    await phone.kill()
    page = await phone.start('#/profile/myDownload')
    await page.getByRole('button', { name: /倾听的三个层次/ }).click()
    // The second time it goes on where it was.
    await expect.poll(place, { timeout: 20_000 }).toBeGreaterThan(seconds)
  }
  await phone.kill()

  isOnTrain = false
  await phone.start('')
  const standing = () => demo.state.study.standings.get(`member-1 ${COURSE} 3_podcast.mp3`)
  // The place is text, and `Number(undefined)` is NaN, which is never greater, so the poll waits
  // for the standing. Asking for 9 after reaching 14 allows for seconds lost in the kill.
  await expect
    .poll(() => Number(standing()?.lessonLocation), { timeout: 30_000 })
    .toBeGreaterThan(9)
  expect(standing()!.studyTime).toBeGreaterThan(7)
  // Two rides of about 7 seconds make some 14; counted twice they would be near 28.
  expect(standing()!.studyTime).toBeLessThan(22)
  await phone.end()
})
