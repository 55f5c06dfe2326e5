import type { Page } from '@playwright/test'
import { group } from '../demo/company/members'
import type { Demo } from '../demo/server'
import { expect, signIn, signInByHand, test, visit } from './fixtures'
import { knownAddresses, routerOf } from './screens'

/**
 * Members send on the address of what they see, as it is or by WeChat's card. It means the same to whoever opens
 * it: nothing begins, is used up or sent in their name, and whoever has to sign in on the way gets there, too.
 *
 * `SCREEN=/profile npx playwright test addresses.spec` opens the address of each screen that holds that text, by
 * every way; "/" takes them all.
 */

const only = process.env.SCREEN

const PAGE = '/study/courseUrl?id=any'
const PACKAGE = `${PAGE}&sectionType=scorm&resourceId=package-7`

/** What begins something, or belongs to somebody: where its address leads, and what stands there. */
const SENT: [address: string, place: string, words: string][] = [
  ['/activity/exam/answer-paper/exam-1', '/activity/basic/exam/exam-1', '开始考试'],
  ['/activity/exam/score-detail/exam-3', '/activity/basic/exam/exam-3', '开始考试'],
  ['/activity/research/detail/survey-3/class-2', '', '年度培训效果评估'],
  ['/activity/research/answer/research-record-1/0', '', '内容已下架或不存在'],
  ['/activity/gensee/detail/live-2', '/activity/gensee/live-2', '直播详情'],
  ['/workDetails/null/task-1?memberId=member-1', '', '暂无提交作业'],
  ['/study/subject/game/subject-4?item=subject-4-item-1-1', '', '安全色与安全标志'],
  ['/gameQuestion/game-1-1/0/1', '/gameSectionList/game-1-1', '选择关卡'],
  ['/gameFinish/game-1-1/1/2?experience=20', '/gameSectionList/game-1-1', '选择关卡'],
  ['/match/worksDetail/works-2?isJudges=1', '', '参与讨论'],
  ['/writeArticl/edit/article?id=article-2', '/qDetails/article-2/2', '一张看板只回答一个问题'],
  [`${PAGE}&url=https%3A%2F%2Freading.example.com&courseId=course-5`, '', '安全生产警示教育'],
  [`${PACKAGE}&courseId=course-7`, '/study/course/detail/course-7', '客户投诉'],
  // Of a package in a subject.
  [`${PACKAGE}&courseId=subject-7`, '/study/subject/detail/subject-7', '启航'],
]

/** By these the back end knows who has signed in, and what was opened or read. */
const MAY_CHANGE = new RegExp(
  `^\\.(${[
    'account',
    'ask\\.posts\\.\\d+\\.browseNum',
    'live\\.visitors',
    'match\\.visits',
    'message\\.(notices|mentions)',
    'records\\.(studies|logs)',
    'research\\.records\\.\\d+\\.(id|memberId|researchId|businessId|lecturerId)',
    'study\\.(standings|courseStatuses|channels|previews)',
  ].join('|')})`,
)

/** All that the back end remembers, by its place. What is empty counts as not there. */
function memory(value: unknown, place = ''): [string, unknown][] {
  if (!value || typeof value === 'function') return []
  const isPlain = [Object.prototype, Array.prototype].includes(Object.getPrototypeOf(value))
  if (!isPlain && !(value instanceof Map)) return [[place, value]]
  const parts = value instanceof Map ? [...value] : Object.entries(value)
  return parts.flatMap(([name, part]) => memory(part, `${place}.${name}`))
}

function remembered({ state }: Demo): Map<string, unknown> {
  const { requests: _asked, control: _told, ...features } = state
  return new Map(memory(features))
}

function changes(before: Map<string, unknown>, after: Map<string, unknown>): string[] {
  const places = new Set([...before.keys(), ...after.keys()])
  return [...places].filter(
    (place) => before.get(place) !== after.get(place) && !MAY_CHANGE.test(place),
  )
}

const plain = (address: string) => `#${address}`
const card = (address: string) =>
  `?routerPath=${encodeURIComponent(address)}&organization=${group.id}`

/** Each time a visitor comes, as on a phone that has only seen the start screens. */
async function forgetMember(page: Page): Promise<void> {
  await page.addInitScript(() => {
    if (window.parent === window) localStorage.clear()
  })
  await visit(page)
}

/** A page of the same site without the client: each address opens as the first one. */
const leave = (page: Page) => page.goto('static/subject/icon-award1.png')

const placeOf = (page: Page) => decodeURIComponent(new URL(page.url()).hash.slice(1)).split('?')[0]!

const WAYS = [
  [plain, true],
  [card, false],
  [plain, false],
  [card, true],
] as const

for (const [link, isMember] of only ? [] : WAYS.slice(0, 2)) {
  const who = isMember ? 'a member of another department' : 'one who signs in on the way'
  test(`what is sent as a ${link.name} address begins nothing, and leads ${who} there`, async ({
    page,
    demo,
  }) => {
    test.slow()
    await (isMember ? signIn(page, demo, 'zhengkai') : forgetMember(page))
    // Only the first ones have a way of their own through the home page.
    for (const [address, place, words] of isMember ? SENT : SENT.slice(0, 6)) {
      await test.step(address, async () => {
        await leave(page)
        if (!isMember) await page.context().clearCookies()
        const before = remembered(demo)
        await page.goto(link(address))
        if (!isMember) await signInByHand(page, 'zhengkai')
        await expect(page.locator('.app-main')).toContainText(words)
        expect(placeOf(page)).toBe(place || address.split('?')[0])
        expect(changes(before, remembered(demo))).toEqual([])
      })
    }
  })
}

/** Until nothing is asked any more. */
async function settle(page: Page): Promise<void> {
  await page.waitForTimeout(1500)
  await page.waitForLoadState('networkidle', { timeout: 5000 }).catch(() => {})
}

const PARTS = [0, 1, 2, 3]
for (const part of only ? PARTS : []) {
  test(`the address of each screen, part ${part + 1}`, async ({ page, demo, browser, baseURL }) => {
    test.setTimeout(3_600_000)
    await signIn(page, demo, 'zhengkai')
    await page.goto('')
    const all = await knownAddresses(await routerOf(page), demo.url)
    const sent = all.filter((one) => one.includes(only!) && !one.startsWith('/gallery'))
    const context = await browser.newContext({ baseURL: baseURL!, hasTouch: true, isMobile: true })
    const visitor = await context.newPage()
    await forgetMember(visitor)
    for (const address of sent.filter((_, place) => place % PARTS.length === part)) {
      await test.step(address, async () => {
        let place: string | undefined
        for (const [link, isMember] of WAYS) {
          const tab = isMember ? page : visitor
          await leave(tab)
          if (!isMember) await context.clearCookies()
          const before = remembered(demo)
          await tab.goto(link(address))
          // Some screens are open to visitors.
          const form = tab.getByPlaceholder('账号/邮箱')
          const isAsked = () =>
            form.waitFor({ timeout: 8000 }).then(
              () => true,
              () => false,
            )
          if (!isMember && (await isAsked())) await signInByHand(tab, 'zhengkai')
          await settle(tab)
          // By a card the own screen of a questionnaire stands before its questions.
          const here = () => placeOf(tab).replace('/research/detail/', '/research/')
          place ??= here()
          const message = `${address} as a ${link.name} address`
          await expect.soft.poll(here, { message, timeout: 10_000 }).toBe(place)
          expect.soft(changes(before, remembered(demo)).slice(0, 9), message).toEqual([])
        }
      })
    }
    await context.close()
  })
}
