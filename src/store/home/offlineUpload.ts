import { courseAPI } from '@/api/study'
import { http } from '@/commons/http'
import { type CurrentUser, rootVm } from '@/commons/setVm'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import type { Context } from '../types'

let upload: Promise<void> | undefined

/** Sends the study recorded without a network. A second call while one runs joins it. */
export function uploadOfflineInfo({ rootState }: Context): Promise<void> {
  const { currentUser } = rootVm.global
  if (!rootState.login.isLogin || !currentUser?.id) return Promise.resolve()
  upload ??= send(currentUser).finally(() => {
    upload = undefined
  })
  return upload
}

async function send({ id: userId, organization }: CurrentUser): Promise<void> {
  const { rows: all } = await OffCSDao.selectAllOffcsInfo(userId)
  // A download that was never opened has a record too, whose place would replace the real one.
  const rows = all.filter(({ studyTime }) => studyTime > 0)
  // Another member may have signed in meanwhile, and would get the credit.
  if (!rows.length || rootVm.global.currentUser?.id !== userId) return
  const data = rows.map((row) => ({
    courseId: row.courseId,
    sectionId: row.id,
    studyTime: row.studyTime,
    resourcesTime: row.resourceTotalTime,
    lessonLocation: row.lessonLocation,
    createTime: row.createTime,
  }))
  try {
    await http.post(courseAPI().offlineStudyTime, {
      data: JSON.stringify(data),
      organizationId: organization?.id,
    })
  } catch {
    // The rows wait for the next time.
    return
  }
  for (const row of rows) await OffCSDao.settleOffcsInfo(row)
}
