import { signedInMember } from '@/commons/session/signedInMember'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import { sameId } from '../records'
import { openStudy } from './keptStudy'

let adoption: Promise<void> | undefined

/** Downloads and earlier versions keep study in records of their own: their time becomes a stretch. */
export function adoptRecords(): Promise<void> {
  adoption ??= adopt()
    .catch((error) => console.warn('study records:', error))
    .finally(() => (adoption = undefined))
  return adoption
}

async function adopt(): Promise<void> {
  const member = signedInMember()!.id
  const { rows } = await OffCSDao.selectAllOffcsInfo(member)
  for (const row of rows) {
    // A download that was never opened has a record too.
    if (!(row.studyTime > 0)) continue
    const work = await openStudy(row.id)
    if (!sameId(signedInMember()?.id, member)) return
    // The same key after a crash in between: then it is the same stretch.
    const isKept = await work.put(String(row.createTime || 0), {
      courseId: row.courseId,
      resourceId: row.resourceId,
      isRecording: false,
      studyTime: row.studyTime,
      lessonLocation: row.lessonLocation,
      resourceTotalTime: row.resourceTotalTime,
      from: 0,
      isUnplaced: true,
      isClosed: true,
      at: 0,
    })
    if (isKept) await OffCSDao.settleOffcsInfo(row)
  }
}
