/*
 * Keeps offline study of course sections per member, in SQL where the web view has its own
 * database and the platform isn't iOS, otherwise in local storage. The choice is made once, when
 * the module loads, and callers see the same methods either way. In SQL each call runs its
 * statements as one transaction, in the order of the calls. Failed writes are logged and dropped,
 * while a failed read reaches the caller.
 */
import { OffCSDaoLS } from './OffCSDaoLS'
import { executeSql, tables } from '@/dao/dbUtils'
import { isIOS } from '@/platform/env'
import type { SqlValue, Statement } from '@/platform/database'
import { type OffcsRecord, type OffcsStore, type Rows, completed } from './offcsRecord'
import { sameId } from '@/store/records'

const table = tables.offcs
const OF_MEMBER = 'WHERE id = ? AND userId = ?'

/** A report that can't be written must not stop the player. */
async function write(...statements: Statement[]): Promise<void> {
  try {
    await executeSql(...statements)
  } catch (error) {
    console.warn('offcs:', error)
  }
}

async function select(condition: string, values: SqlValue[]): Promise<Rows<OffcsRecord>> {
  const rows = await executeSql([`SELECT * FROM ${table} ${condition}`, values])
  return { rows: rows as unknown as OffcsRecord[] }
}

/**
 * `OR IGNORE` rests on the table's `UNIQUE (id, userId)`: a second insert for the same member and
 * section leaves the row as it is.
 */
const insertion = (record: OffcsRecord): Statement => [
  `INSERT OR IGNORE INTO ${table} (id, courseId, resourceId, userId, lessonLocation,
    resourceTotalTime, studyTime, createTime) VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
  [
    record.id,
    record.courseId,
    record.resourceId,
    record.userId,
    record.lessonLocation,
    record.resourceTotalTime,
    record.studyTime,
    record.createTime,
  ],
]

const sqlStore: OffcsStore = {
  insertOffcsInfo: (report, userId) => write(insertion(completed(report, userId))),

  addStudyTime(report, userId) {
    const record = completed(report, userId)
    const { id, lessonLocation, resourceTotalTime, studyTime, createTime } = record
    // The insert makes sure that there is a row to update. It carries 0 so that a first report of
    // 30 ends as 30 and not as 60.
    return write(insertion({ ...record, studyTime: 0 }), [
      `UPDATE ${table} SET lessonLocation = ?, resourceTotalTime = ?, studyTime = studyTime + ?,
        createTime = CASE WHEN createTime = 0 THEN ? ELSE createTime END ${OF_MEMBER}`,
      [lessonLocation, resourceTotalTime, studyTime, createTime, id, userId],
    ])
  },

  selectOffcsInfo: ({ id }, userId) => select(OF_MEMBER, [id, userId]),
  // The engine tells 17 from '17', and the back end may write either.
  async selectAllOffcsInfo(userId) {
    const { rows } = await select('', [])
    return { rows: rows.filter((row) => sameId(row.userId, userId)) }
  },
  deleteOffcsInfo: ({ id }, userId) => write([`DELETE FROM ${table} ${OF_MEMBER}`, [id, userId]]),

  // The first statement removes a row that is still as it was sent. Otherwise the second takes off
  // the sent time, so 45 less 30 leaves 15. Both uses of `studyTime` in it see the value before
  // the update, so the start time becomes now only if more was studied than sent.
  settleOffcsInfo: ({ id, userId, studyTime, lessonLocation }) =>
    write(
      [
        `DELETE FROM ${table} ${OF_MEMBER} AND studyTime = ? AND lessonLocation = ?`,
        [id, userId, studyTime, lessonLocation],
      ],
      [
        `UPDATE ${table} SET studyTime = MAX(studyTime - ?, 0),
          createTime = CASE WHEN studyTime > ? THEN ? ELSE 0 END ${OF_MEMBER}`,
        [studyTime, studyTime, Date.now(), id, userId],
      ],
    ),

  deleteOffcsAll: () => write([`DELETE FROM ${table}`]),
}

/** Newer web views have no database of their own, and an engine for it would arrive too late. */
const hasOwnDatabase = !isIOS && 'openDatabase' in window

export const OffCSDao = {
  ...(hasOwnDatabase ? sqlStore : OffCSDaoLS),
  /** The record of a result that holds one at most. */
  dbAccessAdapter: (result: Rows<OffcsRecord> | undefined): OffcsRecord | null =>
    result?.rows[0] ?? null,
}
