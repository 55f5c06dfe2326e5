/*
 * Leads a member through three steps: finding the account with a captcha, proving it by phone or
 * email, and setting a new password. confirmMember fills userData and sets isFound, nextValidCode
 * sets isFinsh.reset, and resetPassword sets isFinsh.resetSuccess. The phone check leaves a proof
 * in a variable of this closure, which goes out with the new password. Requests run through send,
 * which also gets the text for a failure.
 */
import { reactive, ref } from 'vue'
import { useRoute } from 'vue-router'
import loginAPI from '@/api/login'
import { appConfig } from '@/commons/session/appConfig'
import type { HttpFailure } from '@/commons/network/http'
import { toast } from '@/commons/screen/feedback'
import { firstMistake } from '@/components/form/firstMistake'
import { passwordMistakes } from '@/components/form/passwordMistakes'
import { useCaptcha } from '@/components/form/useCaptcha'
import { useProof } from '@/components/form/useProof'
import { useSending } from '@/components/form/useSending'
import { useBackCloses } from '@/components/view/useBackCloses'
import { texts } from '@/i18n'
import type { RecoverableMember } from '@/store/sys/accountActions'
import { store } from '@/store/store'
import { createUnkeptOnce } from '@/store/unkeptOnce'
import { namedCompany, useSite } from '@/components/form/useSite'

export const VALID_TYPE = { phone: 'phone', email: 'email' } as const
type ValidType = keyof typeof VALID_TYPE

const EXPIRED = 20133

/** What the sign-in screen hands over where it knows no company. */
const NO_COMPANY = 'GETPASS_NOC'

/** Finds an account, proves that it is the member's, and sets its new password. */
export function useRecovery() {
  // A company in the address goes before the configured one. The marker NO_COMPANY becomes an
  // empty name, and only then does namedCompany() fill the form.
  const cname = String(useRoute().query.cname ?? appConfig.value.companyName)
  const company = cname === NO_COMPANY ? '' : cname
  const typed = company ? '' : namedCompany()

  const formData = reactive({
    confirm: { companyName: company || typed, name: '', captcha: '' },
    valid: { type: VALID_TYPE.phone as ValidType, email: '' },
    reset: { newPword: '', confirmPwd: '' },
  })
  const userData = reactive<RecoverableMember>({ id: '', name: '' })
  /** The account's only way; empty while there is a choice. */
  const subjectiveType = ref<ValidType | ''>('')
  const isFinsh = reactive({ reset: false, resetSuccess: false })
  const isFound = ref(false)
  const phonenumberTips = ref('')
  // Written by the phone check and read by resetPassword; the screen never gets it.
  let proof = ''

  const { isSending, send } = useSending()
  const once = createUnkeptOnce()
  // Wrapped in a function because changeCaptcha is declared below: naming it directly here would
  // throw.
  const { siteAddress, siteReady } = useSite(() => changeCaptcha())
  siteAddress(typed)
  const { rid, captchaUrl, changeCaptcha } = useCaptcha(
    loginAPI.captchaUrl,
    () => (formData.confirm.captcha = ''),
  )

  async function confirmMember(): Promise<void> {
    const { companyName, name, captcha } = formData.confirm
    const { sysStrings } = texts
    const mistake = firstMistake([
      [!companyName.trim(), sysStrings.signupCompanyNameRequi],
      [!name.trim(), sysStrings.getpassUserP],
      [!captcha.trim(), sysStrings.signupCcaptchaRequi],
    ])
    if (mistake) return toast(mistake)
    await send(async () => {
      await siteReady()
      const account = {
        companyName: companyName.trim(),
        name: name.trim(),
        captcha: captcha.trim(),
        rid: rid.value,
      }
      await chooseWay(await store.dispatch('confirmMemberAction', account))
    }, sysStrings.getpassNoAccount)
    // isFound is still false after a failure or a refusal in chooseWay, so the next attempt starts
    // with a new captcha.
    if (!isFound.value) changeCaptcha()
  }

  async function chooseWay({ id, name = '', phoneNumber, email }: Partial<RecoverableMember>) {
    if (!id) return toast(texts.sysStrings.getpassNoAccount)
    if (!phoneNumber && !email) return toast(texts.sysStrings.signupNoEmailAndPhone)
    // Missing contacts are written as undefined, so none stay behind from an account found
    // earlier.
    Object.assign(userData, { id, name, phoneNumber, email })
    phonenumberTips.value = ''
    phone.restart()
    // Phone goes first. With both contacts the type is "phone" and subjectiveType is empty; with
    // an email alone both are "email".
    formData.valid.type = phoneNumber ? VALID_TYPE.phone : VALID_TYPE.email
    subjectiveType.value = phoneNumber && email ? '' : formData.valid.type
    isFound.value = true
    return undefined
  }

  /** A captcha serves once: whoever goes back to the account needs another one. */
  function toAccount(): void {
    isFound.value = false
    changeCaptcha()
  }
  // Back leads to the account step only between finding the account and proving it.
  useBackCloses(() => isFound.value && !isFinsh.reset, toAccount)

  /** Tells the back end the way before it sends anything by it. */
  async function byWay(type: ValidType, action: 'getMsgCodeAction' | 'validEmailLinkAction') {
    const way = { id: userData.id, type }
    await store.dispatch('validCodeAction', way)
    await store.dispatch(action, way)
  }

  const phone = useProof({
    address: () => userData.phoneNumber ?? '',
    async send() {
      await byWay(VALID_TYPE.phone, 'getMsgCodeAction')
      // Reached only when both requests of byWay have succeeded, so the tip never names a number
      // after a failed sending.
      phonenumberTips.value = texts.sysStrings.signupSended + userData.phoneNumber
    },
    async check(code) {
      const answer = await once({ id: userData.id, code }, (numbered) =>
        store.dispatch('validPhoneCodeAction', numbered),
      )
      proof = answer.proof
    },
  })

  async function nextValidCode(): Promise<void> {
    const isPhone = formData.valid.type === VALID_TYPE.phone
    const isProved = await (isPhone ? phone.confirm() : sendLink())
    // isFound is read after the wait: whoever has gone back to the account meanwhile isn't moved
    // on to the password.
    isFinsh.reset = isProved && isFound.value
  }

  function sendLink(): Promise<boolean> {
    formData.valid.email = userData.email ?? ''
    return send(
      () => byWay(VALID_TYPE.email, 'validEmailLinkAction'),
      texts.sysStrings.signupEmailSendFail,
    )
  }

  async function resetPassword(): Promise<void> {
    const { newPword, confirmPwd } = formData.reset
    const { sysStrings } = texts
    const mistake = firstMistake(passwordMistakes(newPword, confirmPwd))
    if (mistake) return toast(mistake)
    // The typed passwords are checked first, without a request. The proof is read after this
    // confirmation, so that one renewed by the phone check is the one sent.
    if (!(await phone.confirm())) return undefined
    const change = { id: userData.id, proof, pword: newPword }
    const isSet = await send(async () => {
      try {
        await once(change, (numbered) => store.dispatch('resetPasswordAction', numbered))
      } catch (failure) {
        // This code makes the member prove the phone again. The failure is thrown on, since
        // swallowing it would let send take the change for done.
        if (Number((failure as HttpFailure).body?.errorCode) === EXPIRED) phone.restart()
        throw failure
      }
    }, sysStrings.signupResetPwdFail)
    if (!isSet) return undefined
    isFinsh.resetSuccess = true
    return toast(sysStrings.signupResetPwdSucc)
  }

  return {
    isSaaSCN: company !== '',
    formData,
    userData,
    subjectiveType,
    isFound,
    isFinsh,
    isSending,
    phonenumberTips,
    captchaUrl,
    changeCaptcha,
    siteAddress,
    confirmMember,
    phone,
    nextValidCode,
    resetPassword,
  }
}

/**
 * Derived from the returned object, so it follows when a member is added there.
 */
export type Recovery = ReturnType<typeof useRecovery>
