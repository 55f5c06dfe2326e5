/*
 * Loads the member's details and the exam, offers the details to a form that is kept on the
 * device, and sends that form as a sign-up. `submitData` checks the fields, lets `signUp` send
 * them, and then tells the outcome and goes back. Because an answer can get lost on the way,
 * `signUp` notes what it tries before sending and asks the exam afterwards whether the member is
 * signed up. So an earlier form that did arrive isn't mistaken for the present one.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { messageBox, toast } from '@/commons/screen/feedback'
import { openWork } from '@/commons/keeping/work'
import { type Fields, isUnanswered } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import validators from '@/components/form/validators'
import { useKeptForm } from '@/components/form/useKeptForm'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { UserDetail } from '@/store/activity/activityLists'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

const REJECTED = 3
const WITHDRAWN = 4

/** What an exam asks to know of the member before it lets them sign up. */
export function useSigninfo() {
  const route = useOwnRoute()
  const goBack = useGoBack()
  const userData = shallowRef<UserDetail>()
  const statusLoad = ref<LoadStatus>('loadingDetail')
  const empty = {
    phoneNumber: '',
    email: '',
    description: '',
    /** 0: male. 1: female. */
    sex: null as number | null,
  }
  const kept = useKeptForm('signUp', () => [String(route.value.params.examId)], empty)
  const { form: formData, isSending, send } = kept
  // The form holds null for no choice, while `sex_key` and `missing` test for undefined. 0 is a
  // real choice, so it must pass through `??` and not `||`.
  const sex = computed({
    get: () => formData.sex ?? undefined,
    set: (chosen) => (formData.sex = chosen ?? null),
  })

  const words = computed(() => texts.activityStrings.exam)
  const sex_key = computed(() =>
    sex.value === undefined ? '' : (words.value.sigupSexMap[sex.value] ?? ''),
  )

  async function load(): Promise<void> {
    statusLoad.value = 'loadingDetail'
    try {
      // `userData` is set when both have succeeded. If either fails, the page shows an error and
      // nothing is suggested to the form.
      const [user] = await Promise.all([store.dispatch('userDetailAction'), readNeedAudit()])
      userData.value = user
    } catch {
      statusLoad.value = 'loadError'
    }
  }

  // What the member wrote here before counts more than what the organisation knows.
  watch([userData, kept.status], ([user, status]) => {
    if (!user || status) return
    // A sex of 1 or "1" is suggested as 1, any other value as null, so that `missing` asks for it.
    kept.suggest({
      phoneNumber: user.phoneNumber ?? '',
      email: user.email ?? '',
      sex: [0, 1].find((known) => String(known) === String(user.sex)) ?? null,
    })
  })

  /** The store forgets it when the page is loaded anew. */
  async function readNeedAudit(): Promise<void> {
    const exam = await store.dispatch('getExamBasicAction', String(route.value.params.examId))
    store.commit('SET_IS_NEEDAUDIT', exam.applicantNeedAudit)
  }

  // Gives the first problem alone, in the order of the checks, and an empty text when there is
  // none.
  function missing(): string {
    const { sigupPhoneRequi, sigupEmailRequi, sigupSelectSex } = words.value
    if (!formData.phoneNumber.trim()) return sigupPhoneRequi
    // The organisation's own record may hold a number from abroad, or a masked one.
    if (!/\d/.test(formData.phoneNumber)) return validators.phone.message
    if (!formData.email.trim()) return sigupEmailRequi
    if (!validators.email.fn(formData.email)) return validators.email.message
    return sex.value === undefined ? sigupSelectSex : ''
  }

  async function submitData(): Promise<void> {
    const problem = missing()
    if (problem) return toast(problem)
    const form = {
      examId: String(route.value.params.examId),
      organizationId: rootVm.global.currentUser?.organization?.id,
      phoneNumber: formData.phoneNumber.trim(),
      email: formData.email.trim(),
      sex: sex.value,
      description: formData.description.trim(),
    }
    const { sigupSubmitFild, sigupSubmitSuccess, basicSigupSeccessNeedAudit } = words.value
    let isOutdated = false
    // Two results come out of this: `isSent` says whether sending went through, `isOutdated`
    // whether an earlier form is the one that counts.
    const isSent = await send(async () => (isOutdated = !(await signUp(form))), sigupSubmitFild)
    if (!isSent) return
    const needsAudit = store.state.exam.isApplicantNeedAudit
    const { point: title, sigupEarlier: message, yesBtn: confirm } = words.value
    if (!isOutdated) void toast(needsAudit ? basicSigupSeccessNeedAudit : sigupSubmitSuccess)
    // Back closes the box alone.
    else if ((await messageBox({ title, message, confirm })) !== 'confirm') return
    goBack()
  }

  /** Resolves with whether the member is signed up with this form, and not with what they wrote before. */
  async function signUp(form: Fields & { examId: string }): Promise<boolean> {
    // Not the form's `kept` from above: this one holds the last form tried for this exam, as text.
    const kept = await openWork<{ tried: string }>('signUpTry', form.examId)
    const { tried } = kept.parts
    // Compared as text, so the fields must keep their order in `submitData`; another order would
    // look like another form.
    const now = JSON.stringify(form)
    // Its answer got lost, and it may have arrived all the same.
    if (tried && tried !== now && (await isSignedUp())) {
      await kept.forget()
      return false
    }
    // Has to come before sending. If that fails for good, `forget` isn't reached, and the next try
    // finds what may have arrived.
    await kept.put('tried', now)
    let isThis = true
    await settled(
      () => store.dispatch('submitSiginDataAction', form),
      (failure) => {
        // Without an answer, or with the same form as last time, a sign-up found now can be this
        // one. If the server refused a new form, it stems from something else, and `signUp`
        // resolves with false.
        isThis = isUnanswered(failure) || tried === now
        return isSignedUp()
      },
    )
    await kept.forget()
    return isThis
  }

  async function isSignedUp(): Promise<boolean> {
    const exam = await store.dispatch('getExamBasicAction', String(route.value.params.examId))
    const { id, status } = exam.signUp ?? {}
    // A rejected or withdrawn sign-up counts as none, as does an exam without one.
    return Boolean(id) && status !== REJECTED && status !== WITHDRAWN
  }

  void load()
  return { userData, statusLoad, formData, sex, sex_key, isSending, load, submitData }
}
