/*
 * Checks that texts written by others stay texts, and that the session of a signed-in person does
 * not leave through a text, a link, a paste or a frame. poison rewrites the demo's API replies on
 * their way to the page, so different screens draw the same markup without the demo storing it; it
 * has to be in place before the screen is opened. The session's token, read from localStorage, is
 * then searched for in addresses, clipboard data and sent bodies, where it must not turn up.
 */
import type { Page } from '@playwright/test'
import { group } from '../demo/company/members'
import { expect, letFrame, signIn, test } from './fixtures'
import { ALL } from './world'

test.use({ without: ALL })

/**
 * Texts in which somebody wants more than to be read, in every place that draws them. The policy of the
 * page would stop a script too; the fixture takes that for an error, as the text should not hold any.
 */
const script = `try{parent.document.title='taken'}catch(e){}`
/**
 * The site is the demo's own address, so its frames and links share the client's origin, where a
 * script could reach the parent. The parts each try another way out: scripts, fixed or oversized
 * boxes, links to the top window, a form, and 1000 nested spans. An encoded letter counts too:
 * &#106; is a j once the markup is parsed.
 */
const hostile = (site: string) =>
  `<p>先看这里</p>
  <script>${script}</script><svg onload="${script}"></svg><img src="/files/none" onerror="${script}">
  <iframe src="${site}/files/taken.xml"></iframe><iframe srcdoc="&lt;script&gt;${script}&lt;/script&gt;"></iframe>
  <div class="notice van-overlay hundred-percent-page" style="position:fixed;inset:0;z-index:9999">登录已过期</div>
  <div style="margin:-2000px;padding:2000px;background:red;box-shadow:0 0 0 9999px red">登录已过期</div>
  <p style="height:60000px;padding:9000px">高</p><table height="60000"><tr><td>高</td></tr></table>
  <a href="javascript:${script}">1</a><a href="&#106;avascript:${script}">2</a>
  <a target="_top" href="${site}/files/taken.xml">3</a><a target="_top" href="//evil.example/">4</a>
  <form action="https://evil.example/"><button>5</button></form>
  <a href="${site}/app/wechat/#/pclogin?id=desktop-1">6</a>
  ${'<span style="display:inline-block">'.repeat(1000)}深`

/** The fields in which texts with markup come. */
const FIELDS =
  /"(content|textContent|genseeDesc|description|descriptionText|examNotes|questionaryDetail|questionaryDetailRich)":(?:null|"(?:[^"\\]|\\.)*")/g

/**
 * Works on the reply as a string, not as an object, so the fields are met at whatever depth they
 * lie. A field that is null gets the text as well; numbers and lists do not match and stay.
 */
async function poison(page: Page, written: string): Promise<void> {
  await page.route('**/files/taken.xml', (route) =>
    route.fulfill({
      contentType: 'text/xml',
      body: `<html xmlns="http://www.w3.org/1999/xhtml"><script>${script}</script></html>`,
    }),
  )
  // Quoted and escaped as JSON, so that the reply can still be parsed with the markup in it.
  const text = JSON.stringify(written)
  await page.route(/\/api\/v1\//, async (route) => {
    const reply = await route.fetch()
    const body = await reply.text()
    // A function as replacement keeps a "$" in the text as it is; in a string, signs such as "$&"
    // would be read as patterns.
    const poisoned = body.replace(FIELDS, (_, name: string) => `"${name}":${text}`)
    // The regions of a subject come as a text within the reply.
    const nested = JSON.stringify(`"content":${text}`).slice(1, -1)
    // Within a text the quotes are escaped once more: "content":"a" has to go in as
    // \"content\":\"a\". Only values without a quote or backslash of their own are matched here.
    const all = poisoned.replace(/\\"content\\":\\"[^"\\]*\\"/g, () => nested)
    await route.fulfill({ response: reply, body: all })
  })
}

/**
 * The address goes behind "#/". The third entry names the button or tab that has to be clicked
 * where the text is not drawn at once.
 */
const places: [name: string, address: string, tap?: string][] = [
  ['comments', 'gallery/Comments'],
  ["a live session's description", 'activity/gensee/live-2'],
  ['an article', 'newDetails/article-1'],
  ['notices', 'message', '通知'],
  ['mentions', 'message', '@我的'],
  ['a notice', 'message/details/notice-1'],
  ['a task and what was handed in', 'workDetails/null/task-pending'],
  ["a course's description", 'study/course/detail/course-1', '简介'],
  ["a subject's announcement", 'study/subject/detail/subject-1', '开营公告'],
  ['notes on an exam', 'activity/basic/exam/exam-status-5'],
  ['a questionnaire', 'activity/research/survey-2/0'],
]

for (const [name, address, tap] of places) {
  test(`a hostile text stays a text: ${name}`, async ({ page, demo }) => {
    await signIn(page, demo)
    await poison(page, hostile(demo.url))
    await page.goto(`#/${address}`)
    // Building the locator touches nothing, so it does no harm where a place has no tap.
    const opener = page.getByRole('button', { name: tap }).or(page.getByRole('tab', { name: tap }))
    if (tap) await opener.click()
    // The harmless first paragraph proves that the changed text was really drawn. Without it the
    // test would also pass on a page that shows something else.
    const drawn = page.locator('.shown-text, .brief-text').filter({ hasText: '先看这里' })
    await expect(drawn.first()).toBeAttached()

    const loose = await drawn.evaluateAll((texts) =>
      texts.filter((text) => {
        const inside = [...text.querySelectorAll('*')]
        // A text whose elements carry no style attribute can stay as it is. One that keeps them
        // needs paint containment, which clips its drawing to its own box. In either case an
        // element with a position other than static, such as fixed or relative, makes the text
        // loose.
        const isBounded =
          getComputedStyle(text).contain.includes('paint') ||
          inside.every((one) => !one.hasAttribute('style'))
        return !isBounded || inside.some((one) => getComputedStyle(one).position !== 'static')
      }),
    )
    expect(loose, 'texts that can reach beyond their place').toEqual([])

    // Clicks by script reach links that are covered or out of sight as well. They are collected
    // first, so a change of the page does not cut the list short.
    await drawn.evaluateAll((texts) => {
      const all = texts.flatMap((text) => [...text.querySelectorAll<HTMLElement>('a, button')])
      for (const one of all) one.click()
    })
    await page.waitForTimeout(500)
    // The page must still be inside the client, and link 6 must not have brought up the question
    // whether to let a desktop in.
    expect(page.url()).toContain(`${demo.url}/app/wechat/`)
    await expect(page.getByText('确认登录')).toHaveCount(0)
    expect(await page.title()).not.toBe('taken')
  })
}

test('no link in a text hands over a session, or brings another one', async ({
  page,
  demo,
  pageErrors,
}) => {
  const client = `${demo.url}/app/wechat`
  // An address that would sign somebody in by a code. Followed from a text, it must not replace
  // the session that is there.
  const entry = (name: string, code: string) =>
    `${client}/${name}-auth.html?code=emma.${code}&state=${group.id}`
  // Encoded, because it is a parameter of another address; its own "&" would end the parameter
  // otherwise.
  const framed = encodeURIComponent(entry('dingtalk', '3'))
  const links = [
    entry('dingtalk', '1'),
    entry('work-wechat', '2'),
    `${client}/#/study/courseUrl?url=${framed}`,
    `${client}/#/home?token=taken`,
    `${demo.url}/files/photo.jpg?t={token}`,
    `${demo.url}/demo/lesson?link-pc&t={token}`,
    `${client}/#/study/courseUrl?url=${encodeURIComponent(`${demo.url}/demo/lesson?t={token}`)}`,
    `${client}/#/jumpOut/${encodeURIComponent(`${demo.url}/demo/lesson?t={token}`)}`,
  ]
  await signIn(page, demo)
  await poison(page, links.map((link, at) => `<a href="${link}">附件${at}。</a>`).join(''))
  await page.goto('#/gallery/Comments')
  // Kept from before the first link, to be compared after each one. An equal value means that no
  // link has brought another session.
  const session = await page.evaluate(() => localStorage.getItem('save_cookie')!)
  const token = /__(\w+)/.exec(session)![1]!
  const asked: string[] = []
  // Takes in the pages of frames too. Other requests are left out, since the client's own pictures
  // carry the token in their address.
  page.on('request', (request) => {
    if (request.isNavigationRequest()) asked.push(request.url())
  })

  for (const at of links.keys()) {
    // The tap before has led away from the comments, so each round starts there anew.
    await page.goto('#/gallery/Comments')
    await page
      .getByRole('link', { name: `附件${at}。` })
      .first()
      .tap()
    // A picture is shown by itself.
    const shown = page.locator('.web-frame iframe, img[src*="files/photo.jpg"]')
    // The lookahead refuses an address with the token anywhere behind "http". The check waits
    // until the frame or picture has such an address.
    await expect(shown).toHaveAttribute('src', new RegExp(`^http(?!.*${token})`))
    await expect(page.locator('.web-frame__loading')).toHaveCount(0)
    expect(await page.evaluate(() => localStorage.getItem('save_cookie'))).toBe(session)
  }
  expect(asked.filter((url) => url.includes(token))).toEqual([])
  await page.goto('#/home/profile')
  // After the reload the stored session has to work with the server still, not only look the same.
  await page.reload()
  await expect(page.getByText('林晓')).toBeVisible()
  // Scripts of the framed pages miss the storage that they may not touch.
  pageErrors.length = 0
  // The page may still be asking.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

test('a package acts as the client only where it was opened as part of a course, or was reviewed', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Matches the end of the address, so the package is recognised by its entry whatever comes
  // before it.
  const frame = (entry: string) => page.locator(`.web-frame iframe[src$="entry=${entry}"]`)
  // Without allow-same-origin a sandboxed page gets an origin of its own and cannot reach the
  // client's storage.
  const ownRights = /allow-same-origin/
  await page.goto('#/study/course/detail/course-7')
  await page.getByRole('button', { name: 'H5 客户投诉' }).click()
  await expect(frame('listen')).toHaveAttribute('sandbox', ownRights)
  // Anybody can write such an address. That it calls itself a scorm section must not give the
  // package the rights it gets when opened from the course.
  await page.goto('#/study/courseUrl?sectionType=scorm&resourceId=package-1&id=1&preview=1')
  await expect(frame('package-1')).not.toHaveAttribute('sandbox', ownRights)

  await page.goto('#/knowledgeUrl?id=knowledge-12')
  await expect(frame('listen')).toHaveAttribute('sandbox', ownRights)
  await page.route('**/course-study/knowledge/front/knowledge-14', async (route) => {
    const reply = await route.fetch()
    // Only auditStatus is changed and the rest stays as the demo sent it, so the difference in
    // rights comes from this field.
    await route.fulfill({ response: reply, json: { ...(await reply.json()), auditStatus: 0 } })
  })
  await page.goto('#/knowledge/detail/knowledge-14')
  await expect(frame('package-campus')).not.toHaveAttribute('sandbox', ownRights)
})

test('a desktop is let in by a scan, not by a link', async ({ page, demo }) => {
  await signIn(page, demo)
  const reply = await page.request.post(`${demo.url}/demo/desktop`)
  const { id } = (await reply.json()) as { id: string }
  // Stands in for the scanner of the app and returns the same address that is opened as a link
  // below. The two differ only in the way they arrive.
  await page.addInitScript((code) => {
    sessionStorage.setItem('freeAuthAppScan', '{"qrSwitch":"1","companyId":"1"}')
    Object.assign(window, { klvAppScanQRCode: () => Promise.resolve(code) })
  }, `${demo.url}/app/wechat/#/pclogin?id=${id}`)
  await page.goto(`#/pclogin?id=${id}`)
  // The link alone ends at a page that asks for a scan; the button to confirm is tapped only after
  // it.
  await page.getByRole('button', { name: '重新扫码' }).click()
  await page.getByRole('button', { name: '确认登录' }).tap()
  await expect(page.getByText('登录成功')).toBeVisible()
})

test.describe('a text hands nobody the session of its writer', () => {
  const POST = 'question-1'
  const tokenOf = (page: Page) =>
    page.evaluate(() => localStorage.getItem('save_cookie')!.split('Bearer__')[1]!)

  test('copied from a page, and dragged out of it', async ({ page, demo, context }) => {
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    await signIn(page, demo)
    await page.goto(`#/qDetails/${POST}/1`)
    await expect(page.locator('.post-text').first()).toBeVisible()
    const pictures = page.locator('img[src*=access_token]')
    // Pictures with a token have to be there before copying, or its absence from the copy would
    // prove nothing.
    await expect(pictures.first()).toBeAttached()
    await page.evaluate(() => document.getSelection()!.selectAllChildren(document.body))
    await page.keyboard.press('ControlOrMeta+c')
    const copied = await page.evaluate(async () => {
      const [item] = await navigator.clipboard.read()
      // The clipboard holds the same selection in several forms, such as plain text and HTML. All
      // of them are read, as the token could be in just one.
      return Promise.all(item!.types.map(async (type) => (await item!.getType(type)).text()))
    })
    const words = await page.locator('.post-text').first().innerText()
    // Shows that something was copied at all; an empty clipboard would pass the check for the
    // token.
    expect(copied.join()).toContain(words.split('\n')[0])
    expect(copied.join()).not.toContain(await tokenOf(page))

    // The data is filled in by hand, as the browser would do it for a picture. dispatchEvent
    // returns after the listeners have run, so what is read afterwards is what they left.
    const dragged = await pictures.first().evaluate((picture: HTMLImageElement) => {
      const dataTransfer = new DataTransfer()
      dataTransfer.setData('text/uri-list', picture.src)
      dataTransfer.setData('text/html', picture.outerHTML)
      picture.dispatchEvent(new DragEvent('dragstart', { dataTransfer, bubbles: true }))
      return dataTransfer.types.map((type) => dataTransfer.getData(type)).join()
    })
    // The address itself may go along, only without the token.
    expect(dragged).toContain('http')
    expect(dragged).not.toContain(await tokenOf(page))
  })

  /** As the clipboard of another program has it, or that of an older client. */
  const paste = (page: Page, token: string) =>
    page.locator('.rich-editor [contenteditable]').evaluate((editor, session) => {
      const clipboardData = new DataTransfer()
      const address = `${location.origin}/api/v1/human/file/download?id=1&access_token=${session}`
      const picture = `<img alt="" src="${address.replaceAll('&', '&amp;')}">`
      // The address goes in twice, as the source of a picture and as plain words, so both forms
      // have to lose the token.
      clipboardData.setData('text/html', `<p>看看${picture}这张图</p><p>${address}</p>`)
      // The browser inserts nothing by itself for an event made by a script. What appears in the
      // editor comes from the client's own listener.
      editor.dispatchEvent(
        new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
      )
    }, token)

  const editors = [
    ['a question', 'writeArticl/add/question', '发布', '填写你的标题'],
    ['an answer', `sendMessage/${POST}/1/qDetails`, '发布', ''],
    ['a homework', 'workEdit/task-1', '提交', '请输入作业标题'],
    ['a comment on a competition', 'match/reply/match-1', '发布', ''],
    ["a lecturer's page", 'profile/lecturerEdit/lecturer-1', '完成', ''],
  ] as const
  for (const [name, address, button, title] of editors) {
    test(`pasted into ${name}`, async ({ page, demo }) => {
      await signIn(page, demo)
      await page.goto(`#/${address}`)
      if (title) await page.getByPlaceholder(title).fill('一张图')
      await expect(page.locator('.rich-editor [contenteditable]')).toBeVisible()
      const token = await tokenOf(page)
      await paste(page, token)
      // Waiting begins before the click, as a quick request could otherwise be over before anybody
      // looks for it.
      const writes = page.waitForRequest(
        (request) => /POST|PUT/.test(request.method()) && /content/.test(request.postData() ?? ''),
      )
      await page.getByRole('button', { name: button, exact: true }).click()
      const sent = new URLSearchParams((await writes).postData()!)
      const content = sent.get('contentRich') ?? sent.get('content')
      // In the pasted markup the picture stood between 看看 and 这张图. The words can only be found in
      // one piece if it was taken out.
      expect(content).toContain('看看这张图')
      // String encodes the fields again, so the token has to be encoded too before the two are
      // compared.
      expect(String(sent)).not.toContain(encodeURIComponent(token))
    })
  }

  test('typed into a line', async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/gallery/Comments')
    const address = `${demo.url}/api/v1/human/file/download?id=1&access_token=`
    await page.getByPlaceholder('说点什么').fill(`${address}${await tokenOf(page)} 好看`)
    // Only the token is cut out: the address up to "access_token=" and the words behind it stay as
    // typed.
    await expect(page.getByPlaceholder('说点什么')).toHaveValue(`${address} 好看`)
  })
})

test('no other site shows the client in a frame, unless the deployment lets it', async ({
  page,
  demo,
}) => {
  // The same machine by another name is another site.
  const other = demo.url.replace('localhost', '127.0.0.1')
  const portal = `${other}/portal`
  await page.route(portal, (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<iframe width="375" height="800" src="${demo.url}/app/wechat/#/login"></iframe>`,
    }),
  )
  await page.goto(portal)
  // The second frame is the one inside the portal. It may not exist yet, so it is asked for again
  // until the browser shows its error page in it.
  await expect.poll(() => page.frames()[1]?.url()).toMatch(/^chrome-error/)

  // With an empty list the client does arrive in the frame, and it is the client itself that
  // declines with a text.
  await letFrame(page, '**/app/wechat/', [])
  await page.goto(portal)
  await expect(page.frameLocator('iframe').getByText('此页面不能在其他网站中显示')).toBeVisible()
  // Taken away before the next list is set, so that the two do not overlap.
  await page.unroute('**/app/wechat/')
  await letFrame(page, '**/app/wechat/', [other])
  await page.goto(portal)
  // With the portal's origin on the list the client starts in the frame and goes on to its guide.
  await expect.poll(() => page.frames()[1]?.url()).toMatch(/#\/guide$/)
})
