/*
 * Loads one report, groups its students by initial and removes a student on request. The students
 * of the record feed both the position lookup and the groups, so loading the report again
 * refreshes everything derived from it. A deletion waits for the member's confirmation, runs
 * through send and settled, and ends with a fresh load.
 */
import { computed } from 'vue'
import { messageBox, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useDetails } from '@/components/list/useDetails'
import { useRecord } from '@/components/status/useRecord'
import { texts } from '@/i18n'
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
  const students = computed(() => listOf(report.value?.students))
  // Students without a member id are left out of this lookup; the others are asked for with their
  // ids joined by commas.
  const positionOf = useDetails(
    () => students.value.filter(({ member }) => member.id),
    ({ member }) => String(member.id),
    (ids) => store.dispatch('getPersonPosition', { memberIds: ids.join() }),
  )
  const { isSending, send } = useSending()

  // Without a report or a status the -1 stands in, so nothing counts as open until a record with 0
  // or 1 is there.
  const isOpen = computed(() => [0, 1].includes(report.value?.status ?? -1))
  const groups = computed(() =>
    byInitial<Nominee>(
      students.value.map((one) => ({ ...one, job: positionOf(one)?.majoyPosition?.job?.name })),
    ),
  )

  async function deleteStudent({ id: studentId }: Nominee): Promise<void> {
    const { common, cancelText, more } = texts.trainStrings
    const answer = await messageBox({
      title: common.msgTitle,
      message: common.msg[1]!,
      confirm: common.msgSureText,
      cancel: cancelText,
    })
    if (answer !== 'confirm') return
    // The second function reads the report anew and is true once no student has this id, which an
    // empty list satisfies too.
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
    // Runs whatever isGone says, so that the list follows the server after an unsent removal as
    // well.
    await loadTop()
  }

  return { report, groups, isOpen, status, reason, isSending, loadTop, deleteStudent }
}
