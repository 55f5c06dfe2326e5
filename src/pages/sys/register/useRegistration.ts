import { reactive, ref } from 'vue'
import loginAPI from '@/api/login'
import { appConfig } from '@/commons/appConfig'
import { toast } from '@/commons/feedback'
import validators from '@/commons/utils/validators'
import { useCaptcha } from '@/components/form/useCaptcha'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import { useSite } from '../login/useSite'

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
  const { siteAddress, siteReady } = useSite(() => changeCaptcha())
  const captcha = useCaptcha(loginAPI.captchaUrl, () => (captchaCode.value = ''))

  function changeCaptcha(): void {
    isCaptchaSpent = false
    captcha.changeCaptcha()
  }

  async function getMsgCode(): Promise<boolean> {
    if (isCaptchaSpent) changeCaptcha()
    const { sysStrings } = texts
    const companyName = formData.companyName.trim()
    const phoneNumber = formData.phoneNumber.trim()
    const answer = captchaCode.value.trim()
    const mistake =
      (!companyName && sysStrings.signupCompanyNameFirst) ||
      (!phoneNumber && sysStrings.signupPhoneReui) ||
      (!validators.phone.fn(phoneNumber) && validators.phone.message) ||
      (!answer && sysStrings.signupCcaptchaRequi)
    if (mistake) {
      await toast(mistake)
      return false
    }
    const isSent = await send(async () => {
      await siteReady()
      await store.dispatch('registerCodeAction', {
        companyName,
        phoneNumber,
        captcha: answer,
        rid: captcha.rid.value,
      })
    }, sysStrings.signupGetCodeError)
    if (isSent) phonenumberTips.value = sysStrings.signupRegCode + phoneNumber
    if (isSent) isCaptchaSpent = true
    else changeCaptcha()
    return isSent
  }

  function firstMistake(): string {
    const { sysStrings } = texts
    const { phone, letterOrNum, password } = validators
    const empty: [string, string][] = [
      [formData.companyName, sysStrings.signupCompanyNameRequi],
      [formData.name, sysStrings.signupAccountRequi],
      [formData.fullName, sysStrings.signupFullNameRequi],
      [formData.phoneNumber, sysStrings.signupPhoneReui],
      [captchaCode.value, sysStrings.signupCcaptchaRequi],
      [formData.captcha, sysStrings.signupMSMCdeRequir],
      [formData.pword, sysStrings.signupPWordReui],
      [formData.organizationCode, sysStrings.signupOrgCodeReui],
    ]
    const missing = empty.find(([value]) => !value.trim())
    if (missing) return missing[1]
    if (!letterOrNum.fn(formData.name)) return sysStrings.signupUsername + letterOrNum.message
    if (!phone.fn(formData.phoneNumber.trim())) return phone.message
    return password.fn(formData.pword) ? '' : sysStrings.signupPword + password.message
  }

  async function register(): Promise<void> {
    const mistake = firstMistake()
    if (mistake) return toast(mistake)
    const entries = Object.entries(formData).map(([name, value]) => [
      name,
      name === 'pword' ? value : value.trim(),
    ])
    const application = Object.fromEntries(entries) as typeof formData
    const isAccepted = await send(async () => {
      await siteReady()
      await store.dispatch('registerAction', application)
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
