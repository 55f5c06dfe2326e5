import type { RouteRecordRaw } from 'vue-router'
import { approvalRouter } from './approval/router'
import { ownAskRouter } from './ask/router'
import { downloadRouter } from './download/router'
import { infoRouter } from './info/router'
import { ownMallRouter } from './integral-mall/router'
import { jobsRouter } from './jobs/router'
import { lecturerRouter } from './lecturer/router'
import { noticeRouter } from './main/router'
import { ownMatchRouter } from './match/router'
import { offlineRouter } from './offline/router'
import { recordsRouter } from './records/router'
import { settingRouter } from './setting/router'
import { studyBillRouter } from './studyBill/router'
import { subordinateRouter } from './subordinate/router'
import { tasksRouter } from './tasks/router'
import { classAdminRouter } from './train/router'
import { voteRouter } from './vote/router'

/** The screens that open from the personal centre; each feature's folder has its own. */
export const profileRouter = (): RouteRecordRaw[] => [
  ...approvalRouter(),
  ...ownAskRouter(),
  ...downloadRouter(),
  ...infoRouter(),
  ...ownMallRouter(),
  ...jobsRouter(),
  ...lecturerRouter(),
  ...noticeRouter(),
  ...ownMatchRouter(),
  ...offlineRouter(),
  ...recordsRouter(),
  ...settingRouter(),
  ...studyBillRouter(),
  ...subordinateRouter(),
  ...tasksRouter(),
  ...classAdminRouter(),
  ...voteRouter(),
]
