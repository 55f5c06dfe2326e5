/** No screen uses it; the platform knows its name. */

import { executeSql, hasDatabase, tables } from '@/dao/dbUtils'
import type { Statement } from '@/platform/database'
import type { Rows } from '../course/offcsRecord'

/** Study of one knowledge item without a network. */
export interface OffksRecord {
  id: string
  resourceId: string
  userId: string
  lessonLocation: string
  /**
   * The columns of this table have no type, so a number or a text comes back as it was written.
   */
  resourceTotalTime: string | number
  studyTime: string | number
}

/**
 * Only the id is required. A position given as a number is written as text.
 */
type OffksReport = Pick<OffksRecord, 'id'> &
  Partial<Omit<OffksRecord, 'lessonLocation'>> & { lessonLocation?: string | number }

const table = tables.offks
/**
 * Compares type as well as value: a member kept as 17 isn't found by '17'.
 */
const OF_MEMBER = 'WHERE id = ? AND userId = ?'

/**
 * A failed write is logged and swallowed, so the promise doesn't tell callers whether the row was
 * saved.
 */
async function write(statement: Statement): Promise<void> {
  try {
    await executeSql(statement)
  } catch (error) {
    console.warn('offks:', error)
  }
}

/**
 * Holds one row per item and member. An update doesn't create a missing row, so `insertOffksInfo`
 * has to come first or the study is not recorded.
 */
export const OffKSDao = {
  /** Adds a record without study time, unless the member has one of that item. */
  insertOffksInfo: (report: OffksReport, userId: string): Promise<void> =>
    write([
      `INSERT OR IGNORE INTO ${table} (id, resourceId, userId, lessonLocation, resourceTotalTime,
        studyTime) VALUES (?, ?, ?, ?, ?, ?)`,
      [
        report.id,
        report.resourceId ?? '',
        userId,
        String(report.lessonLocation || 0),
        report.resourceTotalTime || '0',
        '0',
      ],
    ]),

  /** Replaces position, length and study time; nothing is added up. */
  updateOffksInfo: (report: OffksReport, userId: string): Promise<void> =>
    write([
      `UPDATE ${table} SET lessonLocation = ?, resourceTotalTime = ?, studyTime = ? ${OF_MEMBER}`,
      [
        String(report.lessonLocation || 0),
        report.resourceTotalTime || '0',
        report.studyTime || '0',
        report.id,
        userId,
      ],
    ]),

  async selectOffksInfo(
    { id }: Pick<OffksRecord, 'id'>,
    userId: string,
  ): Promise<Rows<OffksRecord>> {
    // Answers without opening a database where none can hold rows. The writing methods don't ask
    // and open it in any case.
    if (!(await hasDatabase())) return { rows: [] }
    const rows = await executeSql([`SELECT * FROM ${table} ${OF_MEMBER}`, [id, userId]])
    return { rows: rows as unknown as OffksRecord[] }
  },

  // A row that doesn't exist is no error; nothing changes then.
  deleteOffksInfo: ({ id }: Pick<OffksRecord, 'id'>, userId: string): Promise<void> =>
    write([`DELETE FROM ${table} ${OF_MEMBER}`, [id, userId]]),

  // Clears the rows of all members but leaves the table in place.
  deleteOffksAll: (): Promise<void> => write([`DELETE FROM ${table}`]),
}
