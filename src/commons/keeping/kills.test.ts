import { beforeEach, expect, test, vi } from 'vitest'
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

/** The same for the same seed, so that a failure can be looked at. */
function chanceOf(seed: number): () => number {
  let state = seed * 7919
  return () => (state = (state * 48271) % 2147483647) / 2147483647
}
const oneOf = <T>(list: readonly T[], chance: () => number): T =>
  list[Math.floor(chance() * list.length)]!

const moment = (ms = 0) => new Promise((resolve) => setTimeout(resolve, ms))

async function openPage(chance: () => number): Promise<Page> {
  const page = { isGone: false } as Page
  const maybeSoon = () => (chance() < 0.5 ? moment() : undefined)
  vi.resetModules()
  vi.doMock('./rows', () => ({
    inRows: (prefix: string, change: (rows: Rows) => void) =>
      new Promise<void>((resolve) => {
        transactions = transactions.then(async () => {
          await maybeSoon()
          if (page.isGone) return
          const own = new Map([...disk].filter(([key]) => key.startsWith(prefix)))
          const before = [...own.keys()]
          change(own)
          const after = structuredClone(own)
          await maybeSoon()
          // A killed page leaves all as it was.
          if (page.isGone) return
          for (const key of before) disk.delete(key)
          for (const [key, row] of after) disk.set(key, row)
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
  const chance = chanceOf(seed)
  const given: Paper = { q1: '', q2: '' }
  const server: Paper = { q1: '', q2: '' }
  const late: (() => void)[] = []
  const steps: string[] = []
  let page = await openPage(chance)

  const postFrom = (sender: Page) => async (due: Partial<Paper>) => {
    const arrive = () => void Object.assign(server, due)
    const fate = oneOf(['answered', 'answered', 'answered', 'unanswered', 'lost', 'late'], chance)
    steps.push(`${fate} ${JSON.stringify(due)}`)
    if (fate === 'late') late.push(arrive)
    else if (fate !== 'lost') arrive()
    await moment()
    if (sender.isGone) await new Promise(() => {})
    return (fate === 'answered' ? 'taken' : 'unclear') as Verdict
  }
  const ways = {
    answer() {
      const [part, answer] = [oneOf(['q1', 'q2'], chance), oneOf(['A', 'B', ''], chance)]
      steps.push(`${part}=${answer}`)
      given[part] = answer
      void page.work.put(part, answer)
    },
    send: () => void page.work.send(postFrom(page)),
    async kill() {
      steps.push('killed')
      page.isGone = true
      page = await openPage(chance)
    },
    arrive: () => late.shift()?.(),
    wait: () => moment(3),
  }
  const { answer, send, kill, arrive, wait } = ways
  for (let step = 0; step < 14; step++)
    await oneOf([answer, answer, answer, answer, send, send, kill, arrive, wait], chance)()

  await moment(5)
  for (const one of late) one()
  page.isGone = true
  vi.setSystemTime(Date.now() + 400_000)
  const { work } = await openPage(chance)
  const shown = { q1: '', q2: '', ...work.parts }
  await work.send(async (due) => (Object.assign(server, due), 'taken'))
  return { given, shown, server, steps }
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
})

test('whenever the page is killed, what was done last is shown and arrives', async () => {
  for (let seed = 1; seed <= 150; seed++) {
    disk.clear()
    localStorage.clear()
    const { given, shown, server, steps } = await sit(seed)
    expect({ shown, server }, `${seed}: ${steps.join(', ')}`).toEqual({
      shown: given,
      server: given,
    })
  }
}, 60_000)
