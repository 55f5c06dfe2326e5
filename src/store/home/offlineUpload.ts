import { courseAPI } from '@/api/study'
import { type HttpFailure, LateAnswer, http } from '@/commons/network/http'
import { type CurrentUser, rootVm } from '@/commons/session/setVm'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import type { OffcsRecord } from '@/dao/study/course/offcsRecord'
import type { Context } from '../types'

let upload: Promise<void> | undefined

/** Sends the study recorded without a network. A second call while one runs joins it. */
export function uploadOfflineInfo({ rootState }: Context): Promise<void> {
  const { currentUser } = rootVm.global
  if (!rootState.login.isLogin || !currentUser?.id) return Promise.resolve()
  upload ??= alone(() => send(currentUser)).finally(() => {
    upload = undefined
  })
  return upload
}

/** Other windows have the same records, and hear of the network at the same moment. */
function alone(act: () => Promise<void>): Promise<void> {
  // Older web views and sites without HTTPS have none.
  const locks = navigator.locks as LockManager | undefined
  return locks ? locks.request('study upload', act) : act()
}

async function send(member: CurrentUser): Promise<void> {
  const { rows } = await OffCSDao.selectAllOffcsInfo(member.id)
  // A download that was never opened has a record too, whose place would replace the real one.
  await deliver(
    rows.filter(({ studyTime }) => studyTime > 0),
    member,
  )
}

async function deliver(rows: OffcsRecord[], member: CurrentUser): Promise<void> {
  // Another member may have signed in meanwhile, and would get the credit.
  if (!rows.length || rootVm.global.currentUser?.id !== member.id) return
  const data = rows.map((row) => ({
    courseId: row.courseId,
    sectionId: row.id,
    studyTime: row.studyTime,
    resourcesTime: row.resourceTotalTime,
    lessonLocation: row.lessonLocation,
    createTime: row.createTime,
  }))
  const form = { data: JSON.stringify(data), organizationId: member.organization?.id }
  try {
    // Nobody waits for it, and what is given up too early counts twice.
    await http.post(courseAPI().offlineStudyTime, form, { timeout: 60_000 })
  } catch (failure) {
    if (!(failure instanceof LateAnswer)) return deliverSingly(rows, member, failure as HttpFailure)
  }
  for (const row of rows) await OffCSDao.settleOffcsInfo(row)
}

/** One record that the back end refuses holds up no other. What doesn't get through waits for the next time. */
async function deliverSingly(
  rows: OffcsRecord[],
  member: CurrentUser,
  { status }: HttpFailure,
): Promise<void> {
  if (rows.length < 2 || status < 400 || status === 401 || status >= 500) return
  for (const row of rows) await deliver([row], member)
}
