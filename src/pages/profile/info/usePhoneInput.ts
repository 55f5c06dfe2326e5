import { onBeforeUnmount, ref } from 'vue'
import { HeldBack, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import type { HttpFailure } from '@/commons/network/http'
import validators from '@/components/form/validators'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { isUnanswered } from '@/store/answered'
import { createProfile } from '@/store/profile/state'
import { store } from '@/store/store'

const PAUSE = 60

/** The number and the wait for a code outlast the screen: the member may look elsewhere for the message. */
export function usePhoneInput() {
  const goBack = useGoBack()
  const { profile } = store.state
  const { isSending, send } = useSending()
  const phone = ref(profile.profilePhone)
  const yangzhengma = ref('')

  function countDown(): void {
    window.clearInterval(profile.profilePhoneMessageSetInterval)
    // By the clock: timers rest while the member reads the message.
    const tick = () => {
      const left = Math.max(0, Math.ceil((profile.profilePhoneMessageEnd - Date.now()) / 1000))
      profile.profilePhoneMessageCountNumber = left
      profile.profilePhoneMessageSenedOne = left === 0
      if (!left) window.clearInterval(profile.profilePhoneMessageSetInterval)
    }
    profile.profilePhoneMessageSetInterval = window.setInterval(tick, 1000)
    tick()
  }
  if (profile.profilePhoneMessageSended) countDown()
  onBeforeUnmount(() => window.clearInterval(profile.profilePhoneMessageSetInterval))

  async function sendTo(phoneNumber: string): Promise<void> {
    const { tips5 } = texts.profileStrings.phoneInput
    if (!(await send(() => store.dispatch('sendPhoneMessageFn', { phoneNumber }), tips5))) return
    profile.profilePhone = phoneNumber
    profile.profilePhoneMessageSended = true
    profile.profilePhoneMessageEnd = Date.now() + PAUSE * 1000
    countDown()
  }

  async function isNew(phoneNumber: string): Promise<boolean> {
    const { tips6, tips7 } = texts.profileStrings.phoneInput
    return send(async () => {
      const own = await store.dispatch('getUserPhoneList')
      if (own.some((one) => one.phoneNumber === phoneNumber)) throw new HeldBack(tips6)
    }, tips7)
  }

  async function result(): Promise<void> {
    const typed = phone.value.trim()
    if (!typed || !validators.phone.fn(typed)) return toast(texts.profileStrings.phoneInput.tips4)
    if (await isNew(typed)) await sendTo(typed)
    return undefined
  }

  /** The answer may have got lost on its way back, after the number was added. */
  async function addPhone(added: { phoneNumber: string; captcha: string }): Promise<void> {
    try {
      await store.dispatch('saveUserPhone', added)
    } catch (failure) {
      if (!isUnanswered(failure as HttpFailure)) throw failure
      const own = await store.dispatch('getUserPhoneList')
      if (!own.some(({ phoneNumber }) => phoneNumber === added.phoneNumber)) throw failure
    }
  }

  /** Back to the first step, with the number still there. */
  function changeNumber(): void {
    profile.profilePhoneMessageSended = false
    yangzhengma.value = ''
  }

  async function save(): Promise<void> {
    const { inputPlace2, addSuccess } = texts.profileStrings.phoneInput
    const captcha = yangzhengma.value.trim()
    if (!captcha) return toast(inputPlace2)
    const add = () => addPhone({ phoneNumber: profile.profilePhone, captcha })
    const { updateError } = texts.profileStrings.setting.toast
    if (!(await send(add, updateError))) return undefined
    window.clearInterval(profile.profilePhoneMessageSetInterval)
    const { profilePhone, profilePhoneMessageSended } = createProfile()
    Object.assign(profile, { profilePhone, profilePhoneMessageSended })
    void toast(addSuccess)
    return goBack()
  }

  return {
    profile,
    phone,
    yangzhengma,
    isSending,
    result,
    sendAgain: () => sendTo(profile.profilePhone),
    save,
    changeNumber,
  }
}
