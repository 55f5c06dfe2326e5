import {
  type OffcsRecord,
  type OffcsReport,
  type OffcsStore,
  completed,
} from '@/dao/study/course/offcsRecord'
import { DATABASE_PATIENCE, inTime } from '@/commons/keeping/inTime'
import { keep, kept } from '@/platform/storage'
import { mirrorSoon } from '@/commons/storage/mirror'
import { executeSql, hasDatabase, tables } from '@/dao/dbUtils'
import { sameId } from '@/store/records'

const KEY = 'app.common.offcsdao'

const read = () => kept<OffcsRecord[]>(KEY) ?? []

function write(records: OffcsRecord[]): boolean {
  const isKept = keep(KEY, JSON.stringify(records))
  mirrorSoon()
  return isKept
}

const isOf =
  ({ id }: Pick<OffcsRecord, 'id'>, userId: string) =>
  (record: OffcsRecord): boolean =>
    String(record.id) === String(id) && record.userId === userId

const added = (record: OffcsRecord, report: OffcsReport): OffcsRecord => {
  const { lessonLocation, resourceTotalTime, studyTime, createTime } = completed(report, '')
  return {
    ...record,
    lessonLocation,
    resourceTotalTime,
    studyTime: record.studyTime + studyTime,
    createTime: record.createTime || createTime,
  }
}

/** The records with what was studied since then. */
function withStudy(records: OffcsRecord[], report: OffcsReport, userId: string): OffcsRecord[] {
  const isIt = isOf(report, userId)
  if (!records.some(isIt)) return [...records, completed(report, userId)]
  return records.map((record) => (isIt(record) ? added(record, report) : record))
}

/** Stands while the database hasn't handed its rows over. */
const MOVING = `${KEY}.moving`

/**
 * Fetches the rows that an earlier version left in the web view's database. That may answer late, or only after
 * another start: study has been kept here by then.
 */
async function initWebSqlDataTransferToLSOfIOS(): Promise<void> {
  if (localStorage.getItem(KEY) && !localStorage.getItem(MOVING)) return
  keep(MOVING, '1')
  try {
    const rows = (await hasDatabase())
      ? ((await executeSql([`SELECT * FROM ${tables.offcs}`])) as unknown as OffcsRecord[])
      : []
    const all = read().reduce((sum, record) => withStudy(sum, record, record.userId), rows)
    if (!write(all)) return
    localStorage.removeItem(MOVING)
    if (rows.length) await executeSql([`DELETE FROM ${tables.offcs}`])
  } catch (error) {
    console.warn('initWebSql error:', error)
  }
}

let moved: Promise<void> | undefined
const afterMove = () => (moved ??= inTime(initWebSqlDataTransferToLSOfIOS(), DATABASE_PATIENCE))

/** Reads and writes in one go, so that two reports in the same turn both count. */
async function change(act: (records: OffcsRecord[]) => OffcsRecord[]): Promise<void> {
  await afterMove()
  write(act(read()))
}

async function select(isWanted: (record: OffcsRecord) => boolean) {
  await afterMove()
  return { rows: read().filter(isWanted) }
}

/** Offline study in local storage: on iOS it is mirrored to the native side, which no database is. */
export const OffCSDaoLS: OffcsStore = {
  insertOffcsInfo: (report, userId) =>
    change((records) =>
      records.some(isOf(report, userId)) ? records : [...records, completed(report, userId)],
    ),

  addStudyTime: (report, userId) => change((records) => withStudy(records, report, userId)),

  selectOffcsInfo: (section, userId) => select(isOf(section, userId)),
  selectAllOffcsInfo: (userId) => select((record) => sameId(record.userId, userId)),

  deleteOffcsInfo: (section, userId) =>
    change((records) => records.filter((record) => !isOf(section, userId)(record))),

  settleOffcsInfo: (sent) =>
    change((records) =>
      records.flatMap((record) => {
        if (!isOf(sent, sent.userId)(record)) return record
        const studyTime = Math.max(record.studyTime - sent.studyTime, 0)
        return studyTime || record.lessonLocation !== sent.lessonLocation
          ? { ...record, studyTime, createTime: studyTime && Date.now() }
          : []
      }),
    ),

  async deleteOffcsAll() {
    await afterMove()
    localStorage.removeItem(KEY)
  },
}
