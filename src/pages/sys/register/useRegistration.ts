/*
 * Holds the registration form and runs its two requests: `getMsgCode` has an SMS code sent in
 * return for the picture's answer, and `register` hands in the application. Both check the entries
 * first and wait for `siteReady` inside `send`, so the request comes after the site for the
 * company name is settled. The picture's answer is `captchaCode`, while `formData.captcha` is the
 * SMS code.
 */
import { reactive, ref } from 'vue'
import loginAPI from '@/api/login'
import { appConfig } from '@/commons/session/appConfig'
import { toast } from '@/commons/screen/feedback'
import validators from '@/components/form/validators'
import { firstMistake } from '@/components/form/firstMistake'
import { useCaptcha } from '@/components/form/useCaptcha'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import { createUnkeptOnce } from '@/store/unkeptOnce'
import { useSite } from '@/components/form/useSite'

/** An application for an account. `submitted` is told once the organisation has it. */
export function useRegistration(submitted: () => void) {
  const isSaaSCN = appConfig.value.companyName !== ''
  const formData = reactive({
    companyName: appConfig.value.companyName,
    name: '',
    fullName: '',
    phoneNumber: '',
    captcha: '',
    pword: '',
    organizationCode: '',
  })
  const captchaCode = ref('')
  const phonenumberTips = ref('')
  /** The picture's answer went with an SMS code; another code needs another picture. */
  let isCaptchaSpent = false

  const { isSending, send } = useSending()
  const once = createUnkeptOnce()
  // `changeCaptcha` reads `captcha`, which is declared on the next line, so this callback must not
  // run before the setup is past it.
  const { siteAddress, siteReady } = useSite(() => changeCaptcha())
  const captcha = useCaptcha(loginAPI.captchaUrl, () => (captchaCode.value = ''))

  function changeCaptcha(): void {
    isCaptchaSpent = false
    captcha.changeCaptcha()
  }

  async function getMsgCode(): Promise<boolean> {
    const { sysStrings } = texts
    // This tap sends nothing: the picture is renewed, and the next tap can send once its answer is
    // typed.
    if (isCaptchaSpent) {
      changeCaptcha()
      await toast(sysStrings.signupNewPicture)
      return false
    }
    // Read once before sending, so that edits during the wait change neither the request nor the
    // number named in the tip.
    const companyName = formData.companyName.trim()
    const phoneNumber = formData.phoneNumber.trim()
    const answer = captchaCode.value.trim()
    const wrong = firstMistake([
      [!companyName, sysStrings.signupCompanyNameFirst],
      [!phoneNumber, sysStrings.signupPhoneReui],
      [!validators.phone.fn(phoneNumber), validators.phone.message],
      [!answer, sysStrings.signupCcaptchaRequi],
    ])
    if (wrong) {
      await toast(wrong)
      return false
    }
    const isSent = await send(async () => {
      // A code typed earlier is dropped, so `mistake` asks for the new one.
      formData.captcha = ''
      await siteReady()
      await store.dispatch('registerCodeAction', {
        companyName,
        phoneNumber,
        captcha: answer,
        rid: captcha.rid.value,
      })
    }, sysStrings.signupGetCodeError)
    if (isSent) phonenumberTips.value = sysStrings.signupRegCode + phoneNumber
    // After success the picture and its answer stay, because `mistake` still wants `captchaCode`
    // filled when the application is handed in.
    if (isSent) isCaptchaSpent = true
    else changeCaptcha()
    return isSent
  }

  function mistake(): string {
    const { sysStrings } = texts
    const { phone, letterOrNum, password } = validators
    // Missing entries stand before malformed ones: with no full name and a phone number of wrong
    // form, the missing name is reported.
    return firstMistake([
      [!formData.companyName.trim(), sysStrings.signupCompanyNameRequi],
      [!formData.name.trim(), sysStrings.signupAccountRequi],
      [!formData.fullName.trim(), sysStrings.signupFullNameRequi],
      [!formData.phoneNumber.trim(), sysStrings.signupPhoneReui],
      [!captchaCode.value.trim(), sysStrings.signupCcaptchaRequi],
      [!formData.captcha.trim(), sysStrings.signupMSMCdeRequir],
      [!formData.pword, sysStrings.signupPWordReui],
      [!formData.organizationCode.trim(), sysStrings.signupOrgCodeReui],
      [!letterOrNum.fn(formData.name), sysStrings.signupUsername + letterOrNum.message],
      [!phone.fn(formData.phoneNumber.trim()), phone.message],
      [!password.fn(formData.pword), sysStrings.signupPword + password.message],
    ])
  }

  async function register(): Promise<void> {
    const wrong = mistake()
    if (wrong) return toast(wrong)
    // The password goes out exactly as typed, since spaces may belong to it; ` Ann ` in another
    // field is sent as `Ann`.
    const entries = Object.entries(formData).map(([name, value]) => [
      name,
      name === 'pword' ? value : value.trim(),
    ])
    const application = Object.fromEntries(entries) as typeof formData
    const isAccepted = await send(async () => {
      await siteReady()
      await once(application, (numbered) => store.dispatch('registerAction', numbered))
    }, texts.sysStrings.signupFild)
    if (!isAccepted) return undefined
    submitted()
    return toast(texts.sysStrings.signupSucc)
  }

  return {
    isSaaSCN,
    formData,
    captchaCode,
    captchaUrl: captcha.captchaUrl,
    changeCaptcha,
    phonenumberTips,
    isSending,
    siteAddress,
    getMsgCode,
    register,
  }
}
