/*
 * Plays a member's sitting for 150 seeds, with kills and with lost or late requests, and checks
 * that the last answers are both shown on reopening and held by the server. All pages share
 * `disk`, `localStorage` and one queue of transactions. After its steps, `sit` opens one last page
 * that sends what is still due, and the test compares both results with `given`.
 */
import { expect, test, vi } from 'vitest'
import { dice } from '../../../demo/kernel/dice'
import { type Transaction, begin } from '../../../tests/disk'
import type { Rows } from './rows'
import type { Verdict, Work } from './work'

vi.mock('@/i18n', () => ({ loadCommonTexts: async () => {} }))
vi.mock('../screen/feedback', () => ({ toast: async () => {} }))
vi.mock('../storage/mirror', () => ({ mirrorSoon: () => {} }))

type Paper = Record<string, string>

interface Page {
  work: Work<Paper>
  isGone: boolean
}

/** What outlives a page, besides its storage. */
const disk: Rows = new Map()
let transactions = Promise.resolve()

type Roll = ReturnType<typeof dice>
const oneOf = <T>(list: readonly T[], roll: Roll): T => list[roll(list.length)]!

const moment = (ms = 0) => new Promise((resolve) => setTimeout(resolve, ms))

async function openPage(roll: Roll): Promise<Page> {
  const page = { isGone: false } as Page
  const maybeSoon = () => (roll(2) ? moment() : undefined)
  // Each page loads its modules anew, so what they hold in variables ends with the page; only
  // `disk` and the page's storage go on.
  vi.resetModules()
  vi.doMock('./rows', () => ({
    inRows: (...transaction: Transaction) =>
      new Promise<void>((resolve) => {
        transactions = transactions.then(async () => {
          await maybeSoon()
          // The promise stays open: a killed page never hears of its transaction, while the queue
          // moves on to the next.
          if (page.isGone) return
          const end = begin(disk, ...transaction)
          await maybeSoon()
          // A killed page leaves all as it was.
          if (page.isGone) return
          end()
          resolve()
        })
      }),
  }))
  const { rootVm } = await import('../session/setVm')
  const global = { currentUser: { id: 'a' } }
  Object.assign(rootVm, { $store: { state: { login: { isLogin: true } } }, global })
  page.work = await (await import('./work')).openWork<Paper>('exam', 7)
  return page
}

/** Somebody answers two questions while the page is killed and requests get lost or come late. */
async function sit(seed: number) {
  const roll = dice(seed)
  const given: Paper = { q1: '', q2: '' }
  const server: Paper = { q1: '', q2: '' }
  const late: (() => void)[] = []
  const steps: string[] = []
  let page = await openPage(roll)

  // The sender hears "unclear" for three different fates: an unanswered request has reached the
  // server, a lost one never does, and a late one does so at a later step or after the loop.
  const postFrom = (sender: Page) => async (due: Partial<Paper>) => {
    const arrive = () => void Object.assign(server, due)
    const fate = oneOf(['answered', 'answered', 'answered', 'unanswered', 'lost', 'late'], roll)
    steps.push(`${fate} ${JSON.stringify(due)}`)
    if (fate === 'late') late.push(arrive)
    else if (fate !== 'lost') arrive()
    await moment()
    if (sender.isGone) await new Promise(() => {})
    return (fate === 'answered' ? 'taken' : 'unclear') as Verdict
  }
  function answer() {
    const [part, text] = [oneOf(['q1', 'q2'], roll), oneOf(['A', 'B', ''], roll)]
    steps.push(`${part}=${text}`)
    given[part] = text
    // Not awaited, so that a kill can fall between answering and storing.
    void page.work.put(part, text)
  }
  const send = () => void page.work.send(postFrom(page))
  async function kill() {
    steps.push('killed')
    page.isGone = true
    page = await openPage(roll)
  }
  const arrive = () => late.shift()?.()
  const wait = () => moment(3)
  for (let step = 0; step < 14; step++)
    await oneOf([answer, answer, answer, answer, send, send, kill, arrive, wait], roll)()

  await moment(5)
  for (const one of late) one()
  page.isGone = true
  // A turn of up to 300,000 ms that a killed page still holds has then run out: 300,000 - 400,000
  // leaves -100,000.
  vi.setSystemTime(Date.now() + 400_000)
  const { work } = await openPage(roll)
  const shown = { q1: '', q2: '', ...work.parts }
  await work.send(async (due) => (Object.assign(server, due), 'taken'))
  return { given, shown, server, steps }
}

test('whenever the page is killed, what was done last is shown and arrives', async () => {
  // Only the date is faked: `moment` still waits for real, while the clock stands until
  // `setSystemTime` moves it.
  vi.useFakeTimers({ toFake: ['Date'] })
  for (let seed = 1; seed <= 150; seed++) {
    disk.clear()
    localStorage.clear()
    const { given, shown, server, steps } = await sit(seed)
    expect({ shown, server }, `${seed}: ${steps.join(', ')}`).toEqual({
      shown: given,
      server: given,
    })
  }
})
