import { toast, toastFailure } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import type {
  ApprovalToGive,
  PaperToMark,
  ReportToFill,
  SatisfiedResearch,
  WorkToAudit,
} from '@/store/home/messageTypes'
import { latest } from '@/store/latest'

/* Where each kind of to-do is done. */

const CLASS_CLOSED = 7
const MARKED_BY_ANOTHER = 2

export async function satisfiedResearch(row: SatisfiedResearch): Promise<void> {
  const { classActivity } = row
  const finishStatus = row.finishStatus ?? 0
  if (!classActivity || finishStatus > 1) return
  const { businessId: id, activityId, classInfo } = classActivity
  if (finishStatus === 0 && classInfo?.status === CLASS_CLOSED) {
    return toast(texts.homeStrings.homeAgencyClassTips1)
  }
  // What the class sends from its own lists: by another one, its answers would be another sheet's.
  const businessId = activityId || classInfo?.id || classActivity.id
  await rootVm.$store.dispatch('before_research', { id, businessId })
}

/**
 * A paper leaves the list only with its marks, or when another marker was faster: then this resolves
 * with true.
 */
export async function markPaper({ examRecord, submitTime }: PaperToMark): Promise<boolean> {
  if (!examRecord || submitTime) return false
  const { $router, $store } = rootVm
  const isLatest = latest('paper to mark')
  const isWanted = () => isLatest() && $router.currentRoute.value.name === 'agency'
  const { id } = examRecord
  try {
    const { type } = await $store.dispatch('messageMarkPaper', id)
    if (!isWanted()) return false
    if (type !== MARKED_BY_ANOTHER) {
      await $router.push({ name: 'exam-markpaper', params: { id } })
      return false
    }
    void toast(texts.activityStrings.exam.otherMarked)
    await $store.dispatch('messageAgencyMark', id)
    return true
  } catch (failure) {
    if (isWanted()) await toastFailure(failure, texts.messageStrings.failed)
    return false
  }
}

export async function goWorkDetails(row: WorkToAudit): Promise<void> {
  await rootVm.$router.push({
    name: 'workDetails',
    params: { id: row.id, taskId: row.taskId ?? row.studyTask?.id },
    query: {
      memberId: row.memberId ?? undefined,
      review: row.studyTask ? 'study' : 'class',
    },
  })
}

export async function goReportDeatils({ id }: ReportToFill): Promise<void> {
  await rootVm.$router.push(`/class/report/${encodeURIComponent(id)}`)
}

/** The detail offers a decision in the mode that its query names. */
export async function goApprovalDeatils({ id, businessId }: ApprovalToGive): Promise<void> {
  const query = { type: 'unApproved', businessId }
  await rootVm.$router.push({ name: 'profile-myApproval-detail', params: { id }, query })
}
