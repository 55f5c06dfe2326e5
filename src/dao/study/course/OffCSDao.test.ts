/*
 * Runs the store of offline study on a real SQLite engine behind an imitation of the web view's
 * `openDatabase`, and again on local storage. Each test begins with an empty engine and empty
 * storage and then loads the modules anew, because they choose the store and remember the opened
 * database at module level. The platform flag and old rows therefore have to be in place before
 * `started()`. The last tests cover tables and rows left from earlier versions.
 */
import initSqlJs, { type Database } from 'sql.js'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { SqlValue } from '@/platform/database'
import type { OffcsStore } from './offcsRecord'

/**
 * Hoisted because `vi.mock` moves to the top of the module, ahead of ordinary constants.
 */
const device = vi.hoisted(() => ({ isIOS: false }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  // A getter gives the flag as it is at each import; a plain value would be fixed once the factory
  // had run.
  get isIOS() {
    return device.isIOS
  },
}))

const { Database: Engine } = await initSqlJs()
let database: Database

/** The database of an older web view, on the engine that those have inside. */
const openDatabase = () => ({
  transaction(
    act: (transaction: object) => void,
    fail: (error: unknown) => void,
    done: () => void,
  ) {
    const statements: [string, SqlValue[], (transaction: object, result: object) => void][] = []
    const transaction = {
      executeSql: (...statement: (typeof statements)[number]) => void statements.push(statement),
    }
    act(transaction)
    // Statements run in a later task, so no result is there in the same turn. One that fails rolls
    // back the whole batch and leads to `fail` instead of `done`.
    setTimeout(() => {
      try {
        database.run('BEGIN')
        for (const [text, values, answer] of statements) {
          const [result] = database.exec(text, values)
          // `exec` returns no result set when there are no rows, hence the empty list. Otherwise
          // values are paired with column names by their index.
          const rows = (result?.values ?? []).map((row) =>
            Object.fromEntries(row.map((value, index) => [result!.columns[index]!, value])),
          )
          answer(transaction, {
            rows: { length: rows.length, item: (index: number) => rows[index] },
          })
        }
        database.run('COMMIT')
      } catch (error) {
        database.run('ROLLBACK')
        fail(error)
        return
      }
      done()
    })
  },
})

/**
 * Only the id is unique here, so a second member's record of the same section would be ignored.
 * `unique` without a bracket after it is also how `renew` knows that the table must be rebuilt.
 */
const OLD_TABLE =
  'CREATE TABLE offcs (id unique, courseId, resourceId, userId, lessonLocation, resourceTotalTime, studyTime integer, createTime integer)'
const OLD_ROW = "INSERT INTO offcs VALUES ('s1', 'c1', 'r1', 'ada', '12', 90, 40, 1000)"

/** The store as it is after a start of the app. */
async function started(): Promise<OffcsStore> {
  // Stands for a restart: the opened database, the queue and the finished move are forgotten,
  // while the engine and local storage keep their contents.
  vi.resetModules()
  return (await import('./OffCSDao')).OffCSDao
}

beforeEach(() => {
  device.isIOS = false
  localStorage.clear()
  database = new Engine()
  vi.stubGlobal('openDatabase', openDatabase)
})

describe.each([
  ['database', false],
  ['local storage of iOS', true],
])('study records in the %s', (_, isIOS) => {
  let store: OffcsStore
  beforeEach(async () => {
    // Has to come before the import, which picks the store by this flag.
    device.isIOS = isIOS
    store = await started()
  })
  const section = { id: 's1', courseId: 'c1' }
  const of = async (member: string) => (await store.selectAllOffcsInfo(member)).rows

  test('reports of the same turn add up; the first start time stays', async () => {
    // None of these is awaited, yet all must count in the order of the calls. 30 + 45 makes 75,
    // the start time goes from 0 to 1000 and isn't replaced by 2000, and the last insert finds a
    // record and changes nothing.
    void store.insertOffcsInfo(section, 'ada')
    void store.addStudyTime({ ...section, studyTime: 30, createTime: 1000 }, 'ada')
    void store.addStudyTime(
      { ...section, studyTime: 45, createTime: 2000, lessonLocation: 7 },
      'ada',
    )
    void store.insertOffcsInfo({ ...section, studyTime: 5 }, 'ada')
    expect(await of('ada')).toEqual([
      {
        ...section,
        resourceId: '',
        userId: 'ada',
        lessonLocation: '7',
        resourceTotalTime: 0,
        studyTime: 75,
        createTime: 1000,
      },
    ])
  })

  test('two members keep records of the same section', async () => {
    await store.addStudyTime({ ...section, studyTime: 30 }, 'ada')
    await store.addStudyTime({ ...section, studyTime: 20 }, "o'neil")
    await store.deleteOffcsInfo(section, 'ada')
    // The second delete finds no record and must pass quietly, without touching the other
    // member's.
    await store.deleteOffcsInfo(section, 'ada')
    expect(await of('ada')).toEqual([])
    expect(await of("o'neil")).toMatchObject([{ studyTime: 20 }])
  })

  test.each([
    [17, '17'],
    ['17', 17],
  ])('study of member %j is found once their id comes as %j', async (before, id) => {
    await store.addStudyTime({ ...section, studyTime: 30 }, before as string)
    const [record] = await of(id as string)
    expect(record).toMatchObject({ studyTime: 30 })
    // Settling compares the member's id exactly, which works because the record carries the id in
    // the type it was kept in.
    await store.settleOffcsInfo(record!)
    expect(await of(id as string)).toEqual([])
  })

  test('what was counted goes; study that came meanwhile stays', async () => {
    await store.addStudyTime({ ...section, studyTime: 30 }, 'ada')
    await store.addStudyTime({ id: 's2', studyTime: 10 }, 'ada')
    const sent = await of('ada')
    // s1 now holds 45 while 30 were sent, so settling leaves 15. Nothing was added to s2, so its
    // record goes.
    await store.addStudyTime({ ...section, studyTime: 15 }, 'ada')
    for (const record of sent) await store.settleOffcsInfo(record)
    expect(await of('ada')).toMatchObject([{ id: 's1', studyTime: 15 }])
  })
})

test('a table of an older version keeps its rows and takes a second member', async () => {
  database.run(OLD_TABLE)
  database.run(OLD_ROW)
  // The first start rebuilds the table and gives ben 20; the second finds it rebuilt already and
  // adds 5, which makes 25.
  for (const time of [20, 5]) {
    const store = await started()
    await store.addStudyTime({ id: 's1', studyTime: time }, 'ben')
  }
  expect(database.exec('SELECT userId, studyTime, createTime FROM offcs')[0]?.values).toEqual([
    ['ada', 40, 1000],
    ['ben', 25, 0],
  ])
})

test('rows that iOS once kept in the database move before anything is added', async () => {
  device.isIOS = true
  database.run(OLD_TABLE)
  database.run(OLD_ROW)
  const store = await started()
  await store.addStudyTime({ id: 's1', studyTime: 20 }, 'ada')
  // 40 from the old table and 20 new ones make 60.
  expect((await store.selectAllOffcsInfo('ada')).rows).toMatchObject([{ id: 's1', studyTime: 60 }])
  expect(database.exec('SELECT * FROM offcs')).toEqual([])
})

test.each(['late', 'after another start'])(
  'study is kept while that database is silent, and joins its rows: %s',
  async (answer) => {
    device.isIOS = true
    database.run(OLD_TABLE)
    database.run(OLD_ROW)
    // Transactions are held back here, so the database gives no answer until the test runs them.
    const transactions: (() => void)[] = []
    vi.stubGlobal('openDatabase', () => ({
      transaction: (...given: Parameters<ReturnType<typeof openDatabase>['transaction']>) =>
        void transactions.push(() => openDatabase().transaction(...given)),
    }))
    let store = await started()
    await store.addStudyTime({ id: 's1', studyTime: 20, lessonLocation: 15 }, 'ada')
    // The wait for the database has ended without its rows, so only the new 20 show.
    expect((await store.selectAllOffcsInfo('ada')).rows).toMatchObject([{ studyTime: 20 }])

    vi.stubGlobal('openDatabase', openDatabase)
    if (answer !== 'late') store = await started()
    const moves = () => {
      // Finishing one transaction can lead to the next, so each poll runs what has gathered since
      // the last. `splice(0)` empties the list, so none runs twice.
      if (answer === 'late') for (const run of transactions.splice(0)) run()
      return store.selectAllOffcsInfo('ada')
    }
    // 40 + 20 makes 60, and the newer position 15 wins over the 12 of the old row.
    const both = { rows: [{ id: 's1', studyTime: 60, lessonLocation: '15' }] }
    await expect.poll(moves).toMatchObject(both)
    await expect
      .poll(async () => (await moves()) && database.exec('SELECT * FROM offcs'))
      .toEqual([])
    // Read once more after the table was emptied, to show that its rows aren't added a second
    // time.
    expect(await moves()).toMatchObject(both)
  },
)
