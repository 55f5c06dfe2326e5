import { readFileSync } from 'node:fs'
import type { Page, Route } from '@playwright/test'
import { expect, holdBack, signIn, signInByHand, signOut, test } from './fixtures'
import { installShell } from './shell'
import { enterPaper } from './paper'
import { button, compose, swipe } from './touch'

// WeChat takes no files.
test.use({ without: ['isInWeChat'] })

type Files = Parameters<import('@playwright/test').FileChooser['setFiles']>[0]

/** Chooses pictures as a member does on a phone. */
async function choose(page: Page, opener: string | RegExp, files: Files, source = '手机相册选择') {
  await button(page, opener).tap()
  const asked = page.waitForEvent('filechooser')
  await button(page, source).tap()
  const chooser = await asked
  const camera = await chooser.element().getAttribute('capture')
  await chooser.setFiles(files)
  return camera
}

const photo = readFileSync('demo/media/photo.jpg')

/** A photo that the camera has stored on its side. */
function hugePhoto() {
  const onItsSide = 'ffe1002245786966000049492a0008000000010012010300010000000600000000000000'
  const parts = [photo.subarray(0, 2), Buffer.from(onItsSide, 'hex'), photo.subarray(2)]
  const buffer = Buffer.concat([...parts, Buffer.alloc(5_500_000)])
  return { name: 'IMG_2041.jpeg', mimeType: 'image/jpeg', buffer }
}

const sizeOf = (page: Page, content: Buffer) =>
  page.evaluate(async (base64) => {
    const image = new Image()
    image.src = `data:image/jpeg;base64,${base64}`
    await image.decode()
    return [image.naturalWidth, image.naturalHeight]
  }, content.toString('base64'))

test('a portrait arrives as small as it is shown, and upright', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/center/0')
  const camera = await choose(page, /头像/, hugePhoto(), '拍照')
  expect(camera).toBe('user')
  await expect(page.getByText('设置成功')).toBeVisible()
  const [sent] = [...demo.state.files.uploads.values()]
  expect(sent).toMatchObject({ name: 'IMG_2041.jpg', type: 'image/jpeg' })
  const [width, height] = await sizeOf(page, photo)
  expect(await sizeOf(page, sent!.content)).toEqual([480, (480 / height!) * width!])
  expect(sent!.content.length).toBeLessThan(100_000)
})

test('what nobody could see takes the place of no portrait; homework takes any file', async ({
  page,
  demo,
}) => {
  const { uploads } = demo.state.files
  const heic = (buffer: Buffer) => ({ name: 'IMG_2042.heic', mimeType: 'image/heic', buffer })
  const unreadable = heic(Buffer.from('....ftypheic'))
  const upload = page.getByRole('group', { name: 'IMG_2042.heic' })
  await signIn(page, demo)
  await page.goto('#/profile/center/0')
  await choose(page, /头像/, unreadable)
  await expect(upload).toContainText('文件格式不支持')
  expect(uploads.size).toBe(0)
  // Some browsers can read it.
  await choose(page, /头像/, heic(readFileSync('demo/media/square.jpg')))
  await expect(page.getByText('设置成功')).toBeVisible()
  expect([...uploads.values()]).toMatchObject([{ name: 'IMG_2042.jpg', type: 'image/jpeg' }])

  await page.goto('#/workEdit/task-1')
  await choose(page, '添加附件', unreadable)
  await expect(page.locator('.file-row')).toHaveText(['IMG_2042.heic'])
  const tooLarge = { status: 413, contentType: 'text/html', body: '<h1>413</h1>' }
  await page.route('**/file/upload', (route) => route.fulfill(tooLarge), { times: 1 })
  await choose(page, '添加附件', unreadable)
  await expect(upload).toContainText('文件大小超出限制')
  await expect(button(page, '重试')).toHaveCount(0)
})

test(
  'a picture that was added after the session had ended arrives once its member is back',
  { tag: '@straightIn' },
  async ({ page, demo }) => {
    const files = page.locator('.file-row')
    const form = page.getByText('提交作业')
    const attach = async (file: string) => {
      const end = (route: Route) => {
        demo.state.account.sessions.clear()
        return route.continue()
      }
      await page.route('**/file/upload', end, { times: 1 })
      await choose(page, '添加附件', `demo/media/${file}`)
      await expect(page).toHaveURL(/#\/login/)
    }
    await signIn(page, demo)
    await page.goto('#/workEdit/task-1')
    await attach('photo.jpg')
    await signInByHand(page)
    await expect(files).toHaveText(['photo.jpg'])

    await attach('square.jpg')
    await signInByHand(page, 'emma')
    await page.goto('#/workEdit/task-1')
    await expect(form).toBeVisible()
    await expect(page.getByRole('group')).toHaveCount(0)
    await signOut(page)
    await signInByHand(page)
    await page.goto('#/workEdit/task-1')
    await expect(files).toHaveText(['photo.jpg', 'square.jpg'])
  },
)

test('a picture that failed stands in its place once it was sent again', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/feedBack')
  demo.state.control.disturbances = [{ path: 'file/upload', status: 500, times: 1 }]
  await choose(page, '添加图片', ['demo/media/photo.jpg', 'demo/media/square.jpg'])
  const pictures = page.locator('.feedback__picture img')
  await expect(pictures).toHaveCount(1)
  await button(page, '重试').tap()
  await expect(pictures).toHaveCount(2)
  await expect(pictures.first()).toHaveAttribute('src', /upload-2/)
})

test('a portrait that the phone never sends is waited for no longer than a moment', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/profile/center/0')
  await button(page, /头像/).tap()
  await button(page, '拍照').tap()
  await expect.poll(() => shell.calls('initUi')).toHaveLength(1)
  const waits = page.getByText('等待手机上传')
  await expect(waits).toBeVisible()
  await page.mouse.click(180, 100)
  await expect(waits).toBeHidden()
  // What comes late counts all the same.
  await shell.tell('initUi', [{ id: 'square.jpg', path: 'square.jpg' }])
  await expect(page.getByText('设置成功')).toBeVisible()
})

const text = (page: Page) => page.locator('.rich-editor .tiptap')

/** Words and pictures in their order. */
const written = (page: Page) =>
  text(page).evaluate((shown) => {
    const one = shown.cloneNode(true) as HTMLElement
    const parts = [...one.querySelectorAll('img[src]')]
    for (const [place, part] of parts.entries())
      part.replaceWith(`[${part.getAttribute('src')!.match(/upload-(\d)/)?.[1] ?? place}]`)
    return one.textContent
  })

test('pictures come to stand where they were chosen, while their writer goes on elsewhere', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  await text(page).tap()
  await page.keyboard.type('先看图。再说。')
  for (const _ of '再说。') await page.keyboard.press('ArrowLeft')
  const letThrough = await holdBack(page, '**/system/file/upload*')
  await choose(page, '添加图片', ['demo/media/photo.jpg', 'demo/media/square.jpg'])
  await page.keyboard.press('End')
  await text(page).focus()
  await page.keyboard.type('大家')
  const title = page.getByPlaceholder('填写你的标题')
  await compose(title, 'banzu')
  letThrough()
  await expect(text(page).locator('img[src*=upload]')).toHaveCount(2)
  await page.keyboard.insertText('班组')
  await expect(title).toHaveValue('班组')
  expect(await written(page)).toBe('先看图。[1][2]大家再说。')
})

test('a picture comes into sight where it stands in a long text, but not for who reads elsewhere', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  await text(page).fill('一行\n'.repeat(80))
  await text(page).getByText('一行').nth(9).tap()
  await page.keyboard.type('先看图：')
  const picture = text(page).locator('img[src*=upload]')
  await choose(page, '添加图片', 'demo/media/square.jpg')
  await expect(picture).toBeInViewport({ ratio: 1 })

  // The next letter stands behind it, not in its place.
  await picture.tap()
  await page.keyboard.type('再说。')
  expect(await written(page)).toMatch(/先看图：\[1\]再说。/)

  const letThrough = await holdBack(page, '**/system/file/upload*')
  await choose(page, '添加图片', 'demo/media/photo.jpg')
  const read = text(page).getByText('一行').nth(40)
  await read.scrollIntoViewIfNeeded()
  letThrough()
  await expect(picture).toHaveCount(2)
  await expect.poll(() => picture.last().evaluate((one) => one.clientHeight)).toBeGreaterThan(100)
  await expect(read).toBeInViewport()

  await page.reload()
  const letLoad = await holdBack(page, /upload-3/)
  await choose(page, '添加图片', 'demo/media/square.jpg')
  await expect(picture).toHaveCount(3)
  await swipe(page, { x: 180, y: 300 }, { x: 0, y: 200 })
  await read.scrollIntoViewIfNeeded()
  letLoad()
  await expect.poll(() => picture.last().evaluate((one) => one.clientHeight)).toBeGreaterThan(100)
  await expect(read).toBeInViewport()
})

for (const way of ['paste', 'drop'])
  test(`a picture is sent like a chosen one after a ${way}`, async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/writeArticl/add/question')
    await text(page).tap()
    await page.keyboard.type('看图：')
    await text(page).evaluate((one, way) => {
      const data = new DataTransfer()
      data.items.add(new File(['x'], 'image.png', { type: 'image/png' }))
      const { right, top } = one.getBoundingClientRect()
      const options = { bubbles: true, cancelable: true, clientX: right - 9, clientY: top + 20 }
      one.dispatchEvent(
        way === 'drop'
          ? new DragEvent('drop', { dataTransfer: data, ...options })
          : new ClipboardEvent('paste', { clipboardData: data, ...options }),
      )
    }, way)
    await expect(text(page).locator('img[src*=upload]')).toHaveCount(1)
    expect(await written(page)).toBe('看图：[1]')
  })

test("a question's picture can be enlarged, and Back leads to the paper unasked", async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await enterPaper(page)
  await page.locator('.question-head .shown-text img').first().tap()
  const viewer = page.locator('.photos')
  await expect(viewer.locator('img').first()).toBeVisible()
  await expect(button(page, '保存图片')).toHaveCount(0)
  await page.goBack()
  await expect(viewer).toBeHidden()
  await expect(button(page, '交卷')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('so can one in an introduction that was cut', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-9')
  await page.getByRole('tab', { name: '简介' }).tap()
  const picture = page.locator('.cut-html img').first()
  await page.getByRole('button', { name: '展开' }).tap()
  await picture.tap()
  await expect(page.locator('.photos img').first()).toBeVisible()
})

const texts: [name: string, address: string, answer: string, opener?: string][] = [
  ['what a class is for', '/class/info/class-2', '**/class-info/**'],
  ['a notice of a class', '/classdetails/class-2', '**/class-notice/front*', '班级公告'],
  ['an announcement', '/profile/business-notice', '**/person-list-all*', '年度学习盘点'],
  ['the rules of a lottery', '/lottery-notice/lottery-1', '**/open-details/*'],
]
for (const [name, address, answer, opener] of texts) {
  test(`and one in ${name}`, async ({ page, demo }) => {
    await page.route(answer, async (route) => {
      const response = await route.fetch()
      const body = (await response.text()).replaceAll('</p>', '<img src=/files/photo.jpg></p>')
      await route.fulfill({ response, body })
    })
    await signIn(page, demo)
    await page.goto(`#${address}`)
    if (opener) await button(page, new RegExp(opener)).tap()
    await page.locator('.shown-text img').first().tap()
    await expect(page.locator('.photos img').first()).toBeVisible()
  })
}

test.describe('with a mouse', () => {
  test.use({ hasTouch: false, isMobile: false })

  test('a file that is dropped beside the text opens nowhere', async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/writeArticl/add/question')
    const title = page.getByPlaceholder('填写你的标题')
    // No browser of the tests opens what is dropped: whether it would is told by what becomes of the event.
    const opens = () =>
      title.evaluate((field) => {
        const dataTransfer = new DataTransfer()
        dataTransfer.items.add(new File(['x'], 'image.png', { type: 'image/png' }))
        const event = { dataTransfer, bubbles: true, cancelable: true }
        return field.dispatchEvent(new DragEvent('dragover', event))
      })
    await expect.poll(opens).toBe(false)
  })
})
