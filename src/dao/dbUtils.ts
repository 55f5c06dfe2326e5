import { get } from 'idb-keyval'
import { type SqlDatabase, type SqlRow, type Statement, openWebDatabase } from '@/platform/database'

const NAME = 'student_klv_db'

export const tables = { offcs: 'offcs', offks: 'offks' } as const

const columns = {
  offcs:
    'id, courseId, resourceId, userId, lessonLocation, resourceTotalTime, studyTime integer, createTime integer',
  offks: 'id, resourceId, userId, lessonLocation, resourceTotalTime, studyTime',
}

type Table = keyof typeof columns

let source: Promise<SqlDatabase> | undefined
let last: Promise<unknown> = Promise.resolve()

/** Each piece of work finds the database as the one before it left it. */
function inTurn<T>(work: () => Promise<T>): Promise<T> {
  const done = last.then(work)
  last = done.catch(() => {})
  return done
}

/** The one database with its tables, opened when it is first needed. */
export function getDBSource(): Promise<SqlDatabase> {
  if (!source) {
    source = open()
    source.catch((error) => {
      console.warn('e:', error)
      source = undefined
    })
  }
  return source
}

async function open(): Promise<SqlDatabase> {
  const database =
    openWebDatabase(NAME, '1.0', 'student klv app db', 1_048_576) ?? (await embedded())
  await createTables(database)
  return database
}

async function embedded(): Promise<SqlDatabase> {
  const { openEmbeddedDatabase } = await import('@/platform/embeddedDatabase')
  return openEmbeddedDatabase(NAME)
}

async function createTables(database: SqlDatabase): Promise<void> {
  for (const table of Object.values(tables)) {
    // Should that fail, the old table still serves one member.
    await renew(database, table).catch((error) => console.warn('e:', error))
    await database.run([
      `CREATE TABLE IF NOT EXISTS ${table} (${columns[table]}, UNIQUE (id, userId))`,
    ])
  }
}

/** Tables of older versions took a section once only, whoever studied it. */
async function renew(database: SqlDatabase, table: Table): Promise<void> {
  const [old] = await database.run([
    'SELECT sql FROM sqlite_master WHERE type = ? AND name = ?',
    ['table', table],
  ])
  if (!old || /unique\s*\(/i.test(String(old.sql))) return
  const names = columns[table].replaceAll(' integer', '')
  await database.run(
    [`CREATE TABLE ${table}_old AS SELECT ${names} FROM ${table}`],
    [`DROP TABLE ${table}`],
    [`CREATE TABLE ${table} (${columns[table]}, UNIQUE (id, userId))`],
    [`INSERT INTO ${table} (${names}) SELECT ${names} FROM ${table}_old`],
    [`DROP TABLE ${table}_old`],
  )
}

/** Runs the statements in a transaction of their own, after all that were given before. */
export const executeSql = (...statements: Statement[]): Promise<SqlRow[]> =>
  inTurn(async () => (await getDBSource()).run(...statements))

/** WebKit has something else by this name. */
const hasWebDatabase = () => typeof Reflect.get(window, 'openDatabase') === 'function'

/** Whether there can be any rows. Asking doesn't load the engine. */
export const hasDatabase = (): Promise<boolean> =>
  inTurn(async () => Boolean(source) || hasWebDatabase() || (await get(NAME)) !== undefined)
