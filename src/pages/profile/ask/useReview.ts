/*
 * Holds the state of one review and leads it from reading the item to a decision. The kind of item
 * picks which request loads it. A pass goes straight to the wording of the notice, while a refusal
 * of anything but a report asks for a reason first. The last step sends decision, reason and
 * notice together, and then takes the decision over into the local state.
 */
import { computed, ref, shallowRef } from 'vue'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { toast } from '@/commons/screen/feedback'
import { useKeptForm } from '@/components/form/useKeptForm'
import { texts } from '@/i18n'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { type Detail, isRemark, isReport, noticeOf } from './notices'

export const PASS = 1
export const REFUSE = 2
type Decision = typeof PASS | typeof REFUSE

/** One review: what it is about, and the steps to its decision. Nothing is sent before the last one. */
export function useReview(id: string, type: number, statusBefore: number) {
  // Shallow, so only a new object is noticed: a change must replace the whole detail, as read and
  // decide do.
  const detail = shallowRef<Detail>()
  const status = ref<LoadStatus>('loadingDetail')
  const auditStatus = ref(statusBefore)

  async function read(): Promise<void> {
    const found: Detail = isReport(type)
      ? await store.dispatch('getReport', { id })
      : isRemark(type)
        ? await store.dispatch('getDiscussDetail', { id })
        : await store.dispatch('getQuestionDetail', { id })
    detail.value = found
    // The address keeps the state that the list had.
    auditStatus.value = found.auditStatus ?? auditStatus.value
    // Compared with the status that the address gave: if the server has another one by now, the
    // commit counts an update to the member's lists.
    if (auditStatus.value !== statusBefore) store.commit('ADD_MY_ASK_UPDATE')
  }
  async function load(): Promise<void> {
    status.value = 'loadingDetail'
    // A failure is turned into a status here, so load never rejects. When decide calls read
    // itself, the failure goes on to its caller.
    await read().catch((failure) => (status.value = statusAfter(failure)))
  }
  void load()

  /** The remark on a report, the reason of a refusal, and what the author is told. */
  const { form, isSending, send } = useKeptForm('review', () => [id], {
    auditMsg: '',
    rejectMsg: '',
    pass: '',
    refuse: '',
  })
  // Which step stands open: none, the reason of a refusal, or the notice to the author.
  const pane = ref<'' | 'reason' | 'notice'>('')
  const isPass = ref(true)
  // Pass and refusal keep separate texts in the form, so switching between them loses neither.
  const field = computed(() => (isPass.value ? 'pass' : 'refuse'))
  const notice = computed({
    get: () => form[field.value],
    set: (text) => (form[field.value] = text),
  })

  /** What was worded before stays. */
  function verifyPass(decision: Decision): void {
    // The decision must be set first, because notice reads and writes the field that it picks. The
    // other way round, the wording of a pass could land in the text of a refusal.
    isPass.value = decision === PASS
    notice.value ||= noticeOf(type, isPass.value, detail.value!)
    pane.value = 'notice'
  }
  const verifyReject = () => {
    // A report needs no reason for its refusal and goes on to the notice at once.
    if (isReport(type)) verifyPass(REFUSE)
    else pane.value = 'reason'
  }

  function refuse(): void {
    if (form.rejectMsg.trim()) verifyPass(REFUSE)
    // Without one the author can't tell what to mend.
    else void toast(texts.profileStrings.repAuditrejectMsgPH)
  }

  async function decide(): Promise<void> {
    const decision: Decision = isPass.value ? PASS : REFUSE
    // A pass sends the note that the item already has, or '' without one. For a report neither
    // counts, as its own remark is sent instead.
    const refusal = isPass.value ? (detail.value?.auditNote ?? '') : form.rejectMsg
    const auditNote = isReport(type) ? form.auditMsg : refusal
    const verdict = { id, auditStatus: decision, auditNote, message: notice.value }
    try {
      await settled(
        () => store.dispatch('putVerifyBtn', verdict),
        async () => {
          // Reads the item afresh, so that the comparison below is with the server's state and not
          // with what was on the screen.
          await read()
          // Another manager may have given other reasons.
          return auditStatus.value === decision && (detail.value?.auditNote ?? '') === auditNote
        },
      )
    } finally {
      // Runs after a failure too, since the decision may have reached the server all the same.
      store.commit('ADD_MY_ASK_UPDATE')
    }
    auditStatus.value = decision
    detail.value = { ...detail.value, auditStatus: decision, auditNote }
  }
  async function verifySend(): Promise<void> {
    // After a failure the pane stays open with its text, so the member can send again.
    if (!(await send(decide, texts.profileStrings.repAuditsendFailed))) return
    pane.value = ''
    void toast(texts.profileStrings.repAuditsendsucc)
  }

  return {
    detail,
    status,
    auditStatus,
    load,
    form,
    pane,
    notice,
    isSending,
    verifyPass,
    verifyReject,
    refuse,
    verifySend,
  }
}
