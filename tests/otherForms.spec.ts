/*
 * Changes the demo server's answers on their way and checks that the screens cope with fields that
 * are absent, null or written differently. `rewrite` fetches the real answer and passes its JSON
 * through a change; `without` and `eachRow` build such changes for a whole answer or its rows.
 * Checks that need one change and one look are rows of `cases`, run by a single loop, and those
 * with more steps stand alone. Each change is in place before the page asks for the answer.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'
import { ALL } from './world'

test.use({ without: ALL })

/** Back ends leave fields out, write records that are gone as `null`, and count rows that they don't send. */

type Row = Record<string, unknown>

/** Changes the answers of an address on their way. */
const rewrite = (page: Page, url: string, change: (answer: Row) => unknown) =>
  page.route(url, async (route) => {
    const response = await route.fetch()
    // Passing `response` along keeps the status and headers of the real answer; the body alone is
    // replaced.
    await route.fulfill({ response, json: change(await response.json()) })
  })

/**
 * Works on a copy and on the top level: `without('id')` turns `{ id: 1, name: 'a' }` into `{ name:
 * 'a' }`, but an `id` deeper inside stays.
 */
const without =
  (...names: string[]) =>
  (answer: Row) =>
    Object.fromEntries(Object.entries(answer).filter(([name]) => !names.includes(name)))

/**
 * Lists come bare or under `items`. In the second form the fields beside the rows stay as they
 * were.
 */
const eachRow = (change: (row: Row, place: number) => unknown) => (answer: Row | Row[]) => {
  if (Array.isArray(answer)) return answer.map(change)
  return { ...answer, items: (answer.items as Row[]).map(change) }
}

type Change = (answer: Row) => unknown

/**
 * The address is the part after `#`, and `seen` selects what must be visible there. Changes range
 * from a null topic put before the real ones to `() => null`, which makes the whole answer `null`.
 */
const cases: [name: string, url: string, change: Change, address: string, seen: string][] = [
  [
    'an expert keeps the panel when one of the topics is gone',
    '**/ask-bar/expert/front/*',
    ({ expertTopics, ...expert }) => ({
      ...expert,
      expertTopics: [{ topic: null }, ...((expertTopics as Row[] | null) ?? [])],
    }),
    '/expertDetails/expert-4',
    '.expert-panel h2',
  ],
  [
    'a class names its head teachers, written out',
    '**/class-info/app-list*',
    eachRow((row) => ({ ...row, teachers: '林晓,王磊' })),
    '/profile/train',
    'text=林晓、王磊',
  ],
  [
    'a lesson without lecturers has its name',
    '**/new-get-activity-business-list*',
    eachRow((row) => ({ ...row, activityLectures: '', activitySections: '' })),
    '/class/calendar/class-2',
    '.activity b',
  ],
  [
    'an order tells when it was made, written out',
    '**/order-front/order-detail*',
    ({ mallOrder, ...line }) => ({
      ...line,
      mallOrder: { ...(mallOrder as Row), orderTime: '2026-12-31T00:40:39' },
    }),
    '/order-details/line-2-1',
    'text=2026-12-31T00:40:39',
  ],
  [
    'a vote that the member has missed shows its figures',
    '**/vote/front/user-record-detail*',
    () => null,
    '/class/voteDetail/result/vote-3',
    'text=敢讲，会讲，讲好',
  ],
]

for (const [name, url, change, address, seen] of cases) {
  test(name, async ({ page, demo }) => {
    await signIn(page, demo)
    await rewrite(page, url, change)
    await page.goto(`#${address}`)
    // A selector may fit several elements, which the check would refuse without `first()`.
    await expect(page.locator(seen).first()).toBeVisible()
  })
}

test('the step that an approval waits for is marked, also where nobody has counted the steps', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await rewrite(page, '**/approved-record-detail/*', without('taskListLength'))
  await page.goto(`#/profile/myApproval/detail/${demo.state.message.approvals[0]!.id}`)
  // Exactly one step: marking none or several fails alike.
  await expect(page.locator('li.current')).toHaveCount(1)
})

test('goods whose stock nobody knows can be ordered', async ({ page, demo }) => {
  await signIn(page, demo)
  // Null means an unknown stock, unlike 0, so it mustn't block the order.
  await rewrite(page, '**/goods-front/goods-2', (goods) => ({ ...goods, inventory: null }))
  await page.goto('#/integral-mall/order/goods-2')
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  await tap('快递')
  await tap('请选择收货地址')
  await page.getByText('林晓').tap()
  await tap('确认并提交订单')
  await expect(page.getByText('商品兑换成功')).toBeVisible()
})

test('a bill that is read in January sums up the year before', async ({ page, demo }) => {
  await signIn(page, demo)
  await rewrite(page, '**/report/bill/get*', without('year'))
  const year = new Date().getFullYear()
  // Month 0 is January. If the test runs in 2030, the page believes it is 10 January 2031 and,
  // with `year` gone from the answer, has to arrive at 2030 by itself.
  await page.clock.setFixedTime(new Date(year + 1, 0, 10))
  await page.goto('#/profile/mystudybill')
  await expect(page.locator('.bill-year').first()).toHaveText(String(year))
})

test('the exams of a class are all there without ids, and so is a list whose server hides a row', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/class/exam/class-2')
  const exams = page.locator('.task-card')
  await expect(exams.first()).toBeVisible()
  // `count()` doesn't wait, hence the check for a first card above. The number comes from the
  // unchanged answer, so rows that merge for want of an id show up after the reload.
  const count = await exams.count()
  await rewrite(page, '**/get-activity-list-by-types*', eachRow(without('id')))
  await page.reload()
  await expect(exams).toHaveCount(count)

  // Each answer loses its first row while its other fields stay, so any total among them no longer
  // fits the rows.
  await rewrite(page, '**/knowledge/front*', (answer) => ({
    ...answer,
    items: (answer.items as Row[]).slice(1),
  }))
  await page.goto('#/knowledge')
  await expect(page.locator('.list-item').first()).toBeVisible()
  // Rows loaded on the way push the end further down, so scrolling is repeated until the closing
  // line appears.
  await expect(async () => {
    await page.locator('.list-scroll__area').last().hover()
    await page.mouse.wheel(0, 9000)
    await expect(page.getByText('没有更多了')).toBeVisible({ timeout: 500 })
  }).toPass()
})

test('a post that names only its author is theirs to change, also before they are known', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Without `isCreator`, authorship has to follow from the author named in the post.
  await rewrite(page, '**/question-2', without('isCreator'))
  demo.state.control.disturbances = [{ path: 'system/setting', status: 500 }]
  await page.goto('#/writeArticl/edit/question?id=question-2')
  const again = page.getByRole('button', { name: '重新加载' })
  await expect(again).toBeVisible({ timeout: 20_000 })
  // The failure lasts until the button to load again is there; lifted sooner, an automatic retry
  // might succeed and the button never show.
  demo.state.control.disturbances = []
  await again.click()
  // The expected title is read from the server's state, so the form is compared with the stored
  // post.
  const { title } = demo.state.ask.posts.find(({ id }) => id === 'question-2')!
  await expect(page.getByPlaceholder('填写你的标题')).toHaveValue(title)
})
