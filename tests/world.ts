import type { Locator, Page, TestInfo } from '@playwright/test'
import type { CompanyName } from '../demo/companies'
import type { Demo, Form } from '../demo/server'
import { dice, numberOf } from '../demo/kernel/dice'

/**
 * What a flow meets beside its own steps: a back end that writes its answers otherwise, a bad line, another way
 * to its first screen, a messenger, another company. `WORLD=<number>` draws one for each flow from that number and
 * its title.
 */
export interface World {
  form: Form | undefined
  badLine: number | undefined
  way: 'straight' | 'signIn' | 'reload'
  isInWeChat: boolean
  company: CompanyName | undefined
  /** Answers are some seconds behind what the member has written. */
  isLagging: boolean
}

export type Trait = keyof World

/** For flows that write the answers themselves, count requests or open no client. */
export const ALL: Trait[] = ['form', 'badLine', 'way', 'isInWeChat', 'company', 'isLagging']

const PLAIN: World = {
  form: undefined,
  badLine: undefined,
  way: 'straight',
  isInWeChat: false,
  company: undefined,
  isLagging: false,
}

/** What a flow can't stand, by its tags. */
const LIMITS: Partial<Record<string, Trait[]>> = {
  '@goodLine': ['badLine'],
  '@usualForm': ['form'],
  '@straightIn': ['way'],
  '@outsideWeChat': ['isInWeChat'],
  // Looks at once for what was written or got lost, or changes itself what the back end has.
  '@atOnce': ['isLagging'],
  '@plainWorld': ALL,
}

/** `without`: what no flow of the file can stand. */
export function worldOf({ titlePath, tags }: TestInfo, without: Trait[]): World {
  const { WORLD, SECOND_FORM, LAG } = process.env
  if (!WORLD) {
    const isLagging = Boolean(LAG) && !tags.some((tag) => LIMITS[tag]?.includes('isLagging'))
    return { ...PLAIN, form: SECOND_FORM ? 'second' : undefined, isLagging }
  }
  const seed = numberOf(`${WORLD} ${titlePath.join(' ')}`)
  const draw = dice(seed)
  const drawn: World = {
    form: ([undefined, 'second', 'third'] as const)[draw(3)],
    badLine: draw(2) ? seed : undefined,
    way: (['straight', 'signIn', 'reload'] as const)[draw(3)]!,
    isInWeChat: draw(3) === 0,
    company: ([undefined, 'coloured', 'strict'] as const)[draw(3)],
    isLagging: draw(3) === 0,
  }
  const limits = [...without, ...tags.flatMap((tag) => LIMITS[tag] ?? [])]
  const left = Object.fromEntries(limits.map((trait) => [trait, PLAIN[trait]]))
  return { ...drawn, ...left }
}

export const WECHAT =
  'Mozilla/5.0 (Linux; Android 14; Aspen 5) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Mobile Safari/537.36 MicroMessenger/8.0.49'

/**
 * Whoever reads that something got lost asks for it again, unless the screen has done so meanwhile. What a tap
 * should have opened is left to the flow: `tapUntil`.
 */
export async function askAgain(page: Page, isLeftToFlow: () => boolean): Promise<void> {
  const told = page.getByRole('dialog').filter({ hasText: '当前网络状态不佳' })
  for (const button of [
    page.getByText(/^重新加载$|^Reload$|点此重试$/).first(),
    told.getByRole('button', { name: '确认' }),
  ])
    await page.addLocatorHandler(
      button,
      async (found: Locator) => {
        if (!isLeftToFlow()) await found.click({ timeout: 2000 }).catch(() => {})
      },
      { noWaitAfter: true },
    )
}

/**
 * Does something once, between the first address that a flow opens and its next step. What the flow has told the
 * back end to disturb waits until `begins` is called.
 */
export function afterFirst(
  page: Page,
  { control }: Demo['state'],
  then: (begins: () => void, url: string) => Promise<unknown>,
): void {
  const goto = page.goto.bind(page)
  page.goto = async (url, options) => {
    page.goto = goto
    const { disturbances } = control
    control.disturbances = []
    const response = await goto(url, options)
    await then(() => (control.disturbances = disturbances), url)
    return response
  }
}
