/*
 * Describes how a paged list behaves when answers fail, come late or no longer fit what the server
 * holds. Most tests play the server with a scripted or computed `ask`, move the list by `loadTop`,
 * `loadMore`, `refresh` or `restart`, and then compare the rows, the status and the number of
 * requests. Changes by the member go through `overtaking`, which lets a list under way learn of
 * them.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import { overtaking } from '@/components/form/overtaking'
import StatusComponents from '@/components/status/StatusComponents.vue'
import { loadTexts, texts } from '@/i18n'
import type { Page } from '@/store/records'
import { usePagedList as create } from './usePagedList'
import type { Wanted } from './usePages'

// A toast may outlast its test.
await import('vant/es/toast')

/** Lists belong to screens. */
function usePagedList<T>(options: Parameters<typeof create<T>>[0]) {
  // Assigned in `setup`, which `mount` runs before it returns, so the list is there when the
  // helper hands it out.
  let list!: ReturnType<typeof create<T>>
  createApp({
    setup() {
      list = create(options)
      return () => null
    },
  }).mount(document.createElement('div'))
  return list
}

/**
 * A timer fires only after the promise callbacks already waiting have run, so answers given before
 * have been taken in by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('pages join up to the last one; one that fails leaves the others and can be asked for again', async () => {
  const failed = vi.fn<(failure: unknown) => void>()
  const lost = new Error('lost')
  const ask = vi
    .fn<(wanted: { page: number; pageSize: number }) => Promise<Page<string>>>()
    .mockResolvedValueOnce({ items: ['a', 'b'], recordCount: 3 })
    .mockRejectedValueOnce(lost)
    .mockResolvedValueOnce({ items: ['c'], recordCount: 3 })
  // Three rows in pages of two: the first page leaves one row to come. The second page is lost
  // once, and the next `loadMore` has to ask for page 2 again rather than go on to page 3.
  const list = usePagedList({ pageSize: 2, ask, failed })

  await list.loadTop()
  expect(list.isLast.value).toBe(false)
  await list.loadMore()
  expect(failed).toHaveBeenCalledWith(lost)
  expect(list.items.value).toEqual(['a', 'b'])
  await list.loadMore()
  // The second argument is the start: two rows lie before page 2.
  expect(ask).toHaveBeenLastCalledWith({ page: 2, pageSize: 2 }, 2)
  expect(list.items.value).toEqual(['a', 'b', 'c'])
  expect(list.isLast.value).toBe(true)
})

test('rows that a member has changed come anew, also when the first answer gets lost', async () => {
  const failed = vi.fn<(failure: unknown) => void>()
  // The answers given once are used up in order before the standing rejection applies. The first
  // refresh thus fails, tries again and gets 'published' without a word to the member; the second
  // one meets nothing but failures and reports them once.
  const ask = vi
    .fn<() => Promise<Page<string>>>()
    .mockRejectedValue(new HttpFailure(0))
    .mockResolvedValueOnce({ items: ['revoked'] })
    .mockRejectedValueOnce(new HttpFailure(0))
    .mockResolvedValueOnce({ items: ['published'] })
  const list = usePagedList({ pageSize: 2, ask, failed })
  await list.loadTop()
  await list.refresh()
  expect(list.items.value).toEqual(['published'])
  expect(failed).not.toHaveBeenCalled()
  await list.refresh()
  expect(failed).toHaveBeenCalledOnce()
})

test('what a list belongs to may be gone: nobody is told to try again', async () => {
  const gone = new HttpFailure(400, { errorCode: 60104 })
  const list = usePagedList({ pageSize: 2, ask: () => Promise.reject(gone) })
  await list.loadTop()
  // Other failures of the first page give 'loadError', as a test further down shows.
  expect(list.status.value).toBe('gone')
})

test('a late answer to the former question is dropped', async () => {
  const answers: ((page: Page<string>) => void)[] = []
  const ask = () => new Promise<Page<string>>((resolve) => answers.push(resolve))
  const list = usePagedList({ pageSize: 2, ask })

  list.restart()
  list.restart()
  // The answers come in reverse order: the second question is answered first, and the first
  // question's answer must not replace it.
  answers[1]!({ items: ['new'] })
  answers[0]!({ items: ['old'] })
  await settled()
  expect(list.items.value).toEqual(['new'])
  expect(list.isLoading.value).toBe(false)
})

test('what the member changes while a list comes anew is in it, and the list is asked for once more at most', async () => {
  let server = ''
  const answers: (() => void)[] = []
  const ask = vi.fn(() => {
    // The rows are copied when the question arrives, not when it is answered, so an answer under
    // way lacks whatever is added later.
    const items = [...server]
    return new Promise<Page<string>>((resolve) => answers.push(() => resolve({ items })))
  })
  const list = usePagedList({ pageSize: 2, ask })
  const answerAll = async () => {
    // `splice` empties the queue before any answer is given, so a question that an answer gives
    // rise to waits for the next round.
    for (const answer of answers.splice(0)) answer()
    await settled()
  }
  const add = (row: string) => overtaking(async () => void (server += row))
  void list.loadTop()
  await answerAll()

  void list.refresh()
  await Promise.all([add('a'), add('b')])
  await settled()
  await answerAll()
  expect(list.items.value).toEqual(['a', 'b'])
  expect([list.status.value, list.isLoading.value]).toEqual(['notDatas', false])
  // One question for the first load, one for the refresh and a single one for both additions. That
  // third one goes out before the refresh is answered, or one round of answers wouldn't have
  // settled the list.
  expect(ask).toHaveBeenCalledTimes(3)

  // Many lists are read anew by whoever changes them, within the sending or right behind it.
  for (const isWithin of [true, false]) {
    ask.mockClear()
    void list.refresh()
    await overtaking(async () => void (isWithin && list.refresh()))
    if (!isWithin) void list.refresh()
    await settled()
    await answerAll()
    // The refresh under way and one more. The change and the refresh that its sender asks for must
    // share that second question, whether the latter comes within the sending or behind it.
    expect(ask).toHaveBeenCalledTimes(2)
  }
})

test.each([
  ['who deletes what a list belongs to, while it comes anew, is not told that it is gone', 404, 0],
  ['a list that comes anew, and fails after a change in between, tells it', 500, 1],
])('%s', async (_, status, times) => {
  const failed = vi.fn<(failure: unknown) => void>()
  const ask = vi.fn<() => Promise<Page<string>>>().mockResolvedValue({ items: ['reply'] })
  const list = usePagedList({ pageSize: 2, ask, failed })
  await list.loadTop()
  void list.refresh()
  ask.mockRejectedValue(new HttpFailure(status))
  // The change does nothing by itself; that it took place is enough to have the list asked for
  // again.
  await overtaking(async () => {})
  await vi.waitFor(() => expect(list.isLoading.value).toBe(false))
  expect(ask).toHaveBeenCalledTimes(3)
  expect(failed).toHaveBeenCalledTimes(times)
})

test('a row pushed to the next page by a new one comes once', async () => {
  const pages = [
    [{ id: 3 }, { id: 2 }],
    [{ id: '2' }, { id: 1 }],
  ]
  // The second page repeats row 2 with its id as a string, so ids have to match across number and
  // string. `ask` may also answer with a bare array, without a count.
  const list = usePagedList<{ id: number | string }>({
    pageSize: 2,
    ask: async ({ page }) => pages[page - 1]!,
  })
  await list.loadTop()
  await list.loadMore()
  expect(list.items.value.map(({ id }) => id)).toEqual([3, 2, 1])
  // Since the member chose it, it may have come anew.
  list.remove({ id: 2 })
  // `remove` was given a new object, so it finds the row by its id and not by identity.
  expect(list.items.value.map(({ id }) => id)).toEqual([3, 1])
})

test('nothing is asked for behind a first page that failed', async () => {
  const ask = vi.fn<() => Promise<Page<string>>>().mockRejectedValue(new Error('lost'))
  const list = usePagedList({ pageSize: 2, ask })
  await list.loadTop()
  await list.loadMore()
  // Without a first page there is nothing to go on from, so `loadMore` asks nothing and the
  // failure stays visible in the status.
  expect(ask).toHaveBeenCalledOnce()
  expect(list.status.value).toBe('loadError')
})

test.each([
  [400, 60110],
  [500, 60120],
])('a list that is refused by status %i says why', async (status, errorCode) => {
  // The expected sentence is read from the table of error codes, which has to be loaded first.
  await loadTexts()
  const refusal = new HttpFailure(status, { errorCode })
  const list = usePagedList({ pageSize: 2, ask: () => Promise.reject(refusal) })
  await list.loadTop()
  const place = document.createElement('div')
  // The status goes straight from the list to the component that shows it, so the reason for the
  // refusal has to be carried in it.
  createApp(() => h(StatusComponents, { status: list.status.value })).mount(place)
  expect(place.textContent).toContain(texts.errorCodeStrings[errorCode])
})

test.each([true, false])(
  'rows that the server has lost and the list still shows hide no others (by start: %s)',
  async (countsByStart) => {
    const all = [...'abcdefg'].map((id) => ({ id, isFollowed: true }))
    // One that is listed for another reason.
    all[3]!.isFollowed = false
    // After a to c are shown, a and b leave and the server holds c to g. Going on at start 3, or
    // with page 2, would give f and g and skip d and e. The list has to reach back by the rows
    // that have left.
    let server = all
    const list = usePagedList<(typeof all)[number]>({
      pageSize: 3,
      countsByStart,
      // For d this says that it has left although the server still lists it, so the list may reach
      // back too far. The rows that come twice then have to be dropped.
      hasLeft: ({ isFollowed }) => !isFollowed,
      ask: async ({ page }, start) => {
        const from = countsByStart ? start : (page - 1) * 3
        return { items: server.slice(from, from + 3), recordCount: server.length }
      },
    })
    const end = (...ids: string[]) => {
      // The list was given these very objects, so `hasLeft` sees the change on rows already shown.
      for (const row of all) if (ids.includes(row.id)) row.isFollowed = false
      server = server.filter(({ id }) => !ids.includes(id))
    }
    await list.loadTop()
    end('a', 'b')
    await list.loadMore()
    end('c')
    while (!list.isLast.value) await list.loadMore()
    // Rows that the server has lost stay on the screen, in their old places.
    expect(list.items.value).toEqual(all)
  },
)

test.each([true, false])(
  'rows that come or go meanwhile are neither doubled nor left out (by start: %s)',
  async (countsByStart) => {
    let server = ['a', 'b', 'c', 'd', 'e']
    const list = usePagedList<string>({
      pageSize: 2,
      countsByStart,
      // Plain strings have no id, so the list needs to be told what makes two rows the same.
      keyOf: (row) => row,
      ask: async ({ page }, start) => {
        const from = countsByStart ? start : (page - 1) * 2
        return { items: server.slice(from, from + 2), recordCount: server.length }
      },
    })
    await list.loadTop()
    // With a gone, c moves up to index 1. Start 2 or page 2 would give d and e and leave c out.
    server = ['b', 'c', 'd', 'e']
    list.remove('a')
    await list.loadMore()
    // Now the rows move back by one, so a page may repeat what is shown. The new row stands before
    // what has been read and isn't expected in the list.
    server = ['new', ...server]
    while (!list.isLast.value) await list.loadMore()
    expect(list.items.value).toEqual(['b', 'c', 'd', 'e'])
  },
)

test.each<[string, { hidden?: number[]; most?: number; countsByStart?: boolean }]>([
  ['counts rows that it leaves out', { hidden: [1, 8] }],
  ['leaves out the last one', { hidden: [8] }],
  ['caps its pages', { most: 3 }],
  ['caps them and counts by start', { most: 3, countsByStart: true }],
])('a list is whole and ends, also after a refresh, where the server %s', async (_, strange) => {
  // Hidden rows still count in `recordCount`: with 1 and 8 hidden, seven rows are all that ever
  // come, though the server says nine. The end can't be told by comparing the rows shown with the
  // count.
  const { hidden = [], most = Infinity, countsByStart = false } = strange
  const all = Array.from({ length: 9 }, (_row, id) => ({ id }))
  const ask = vi.fn<(wanted: Wanted, start: number) => Promise<Page<{ id: number }>>>(
    async ({ page, pageSize }, start) => {
      const size = Math.min(pageSize, most)
      const from = countsByStart ? start : (page - 1) * size
      const cut = all.slice(from, from + size)
      return { items: cut.filter(({ id }) => !hidden.includes(id)), recordCount: all.length }
    },
  )
  const list = usePagedList({ pageSize: 2, countsByStart, ask })
  const shown = all.filter(({ id }) => !hidden.includes(id))
  await list.loadTop()
  for (let pages = 1; pages < 4; pages++) await list.loadMore()
  // Four pages of two cover eight of the nine places, so one is still open, even if its row turns
  // out to be hidden.
  expect(list.isLast.value).toBe(false)
  await list.refresh()
  const before = shown.filter(({ id }) => id < 8)
  // Only the beginning is compared, since a refresh may bring more rows than were shown before.
  expect(list.items.value.slice(0, before.length)).toEqual(before)
  await list.loadMore()
  expect(list.items.value).toEqual(shown)
  expect(list.isLast.value).toBe(true)
  await list.refresh()
  expect(list.items.value).toEqual(shown)
  expect(list.isLast.value).toBe(true)
  // Keeps a list from asking on and on for rows that the count promises and the server never
  // sends.
  expect(ask.mock.calls.length).toBeLessThan(15)
})

test('a long list comes anew in as few requests as the server allows, and goes on behind them', async () => {
  const MOST = 4
  const all = [...'abcdefghijklmno']
  const ask = vi.fn(async ({ page, pageSize }: Wanted): Promise<Page<string>> => {
    const size = Math.min(pageSize, MOST)
    return { items: all.slice((page - 1) * size, page * size), recordCount: all.length }
  })
  const list = usePagedList({ pageSize: 2, ask })
  await list.loadTop()
  for (let page = 2; page <= 5; page++) await list.loadMore()
  ask.mockClear()
  await list.refresh()
  // Five pages of two have shown ten rows. At four rows a request, three requests cover them (4 +
  // 4 + 4 = 12), where the original page size would take five.
  expect(ask).toHaveBeenCalledTimes(3)
  while (!list.isLast.value) await list.loadMore()
  // Going on after the refresh must fit the larger pages: no row of the 15 may be missing or
  // doubled where the two ways of counting meet.
  expect(list.items.value).toEqual(all)
})
