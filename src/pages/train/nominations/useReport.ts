import { computed, shallowRef, watch } from 'vue'
import { messageBox, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useRecord } from '@/components/status/useRecord'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { type Id, listOf, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import type { ReportedPerson } from '@/store/train/signActions'
import { byInitial } from './byInitial'

export type Nominee = ReportedPerson & { job?: string | undefined }

/** Whom a department sends to a class. */
export function useReport(id: Id) {
  const {
    record: report,
    status,
    reason,
    load: loadTop,
  } = useRecord(() => store.dispatch('getReportDetails', id))
  const jobs = shallowRef(new Map<string, string | undefined>())
  const { isSending, send } = useSending()

  const isOpen = computed(() => [0, 1].includes(Number(report.value?.status ?? -1)))
  const groups = computed(() =>
    byInitial<Nominee>(
      listOf(report.value?.students).map((one) => ({
        ...one,
        job: jobs.value.get(String(one.member.id)),
      })),
    ),
  )

  /** They come in the order in which they were asked for, which a removal changes: each goes to its person. */
  async function loadJobs(students: ReportedPerson[]): Promise<void> {
    const ids = students.flatMap(({ member }) => member.id ?? [])
    if (!ids.length) return
    const isLatest = latest(jobs)
    const memberIds = ids.join(',')
    const found = await store.dispatch('getPersonPosition', { memberIds }).catch(() => [])
    if (!isLatest()) return
    jobs.value = new Map(
      ids.map((member, place) => [String(member), found[place]?.majoyPosition?.job?.name]),
    )
  }

  watch(report, (found) => void loadJobs(listOf(found?.students)))

  async function deleteStudent({ id: studentId }: Nominee): Promise<void> {
    const { common, cancelText, more } = texts.trainStrings
    const answer = await messageBox({
      title: common.msgTitle,
      message: common.msg[1]!,
      confirm: common.msgSureText,
      cancel: cancelText,
    })
    if (answer !== 'confirm') return
    const removal = () =>
      settled(
        () => store.dispatch('deletePersonDatas', { id, studentId }),
        async () =>
          listOf((await store.dispatch('getReportDetails', id)).students).every(
            (one) => !sameId(one.id, studentId),
          ),
      )
    const isGone = await send(removal, more.unsent)
    if (isGone) void toast(common.msgs.deleteSuc)
    await loadTop()
  }

  return { report, groups, isOpen, status, reason, isSending, loadTop, deleteStudent }
}
