/*
 * Adds a further phone number in two steps: the number is checked and a code is sent to it, then
 * the code is saved together with the number. Number, step and end of the wait live in the store's
 * profile, so a screen opened again picks up the countdown where the clock stands. The text being
 * typed and the code belong to the screen alone.
 */
import { onBeforeUnmount, ref } from 'vue'
import { HeldBack, toast } from '@/commons/screen/feedback'
import { withoutCountry } from '@/components/form/phoneNumber'
import { useSending } from '@/components/form/useSending'
import validators from '@/components/form/validators'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { createProfile } from '@/store/profile/state'
import { sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

/**
 * Seconds before a code can be asked for again.
 */
const PAUSE = 60

/** The number and the wait for a code outlast the screen: the member may look elsewhere for the message. */
export function usePhoneInput() {
  const goBack = useGoBack()
  const { profile } = store.state
  const { isSending, send } = useSending()
  // A copy to type in. The number in the profile changes only when a code has gone to it.
  const phone = ref(profile.profilePhone)
  const yangzhengma = ref('')

  function countDown(): void {
    // The profile has room for one timer. Without this, a second countdown would overwrite its id
    // and the first could no longer be stopped.
    window.clearInterval(profile.profilePhoneMessageSetInterval)
    // By the clock: timers rest while the member reads the message.
    const tick = () => {
      // Rounded up, so 0 shows only when the wait is really over: 400 ms left still give 1. A time
      // already past gives 0 and not a negative number.
      const left = Math.max(0, Math.ceil((profile.profilePhoneMessageEnd - Date.now()) / 1000))
      profile.profilePhoneMessageCountNumber = left
      profile.profilePhoneMessageSenedOne = left === 0
      if (!left) window.clearInterval(profile.profilePhoneMessageSetInterval)
    }
    // Stored before the first tick, which can then stop it at once if the wait is already over.
    profile.profilePhoneMessageSetInterval = window.setInterval(tick, 1000)
    tick()
  }
  if (profile.profilePhoneMessageSended) countDown()
  // Only the timer ends with the screen; the end time stays in the profile for the next countdown.
  onBeforeUnmount(() => window.clearInterval(profile.profilePhoneMessageSetInterval))

  async function sendTo(phoneNumber: string): Promise<void> {
    const { tips5 } = texts.profileStrings.phoneInput
    yangzhengma.value = ''
    // A failed sending leaves number, step and wait as they were.
    if (!(await send(() => store.dispatch('sendPhoneMessageFn', { phoneNumber }), tips5))) return
    profile.profilePhone = phoneNumber
    profile.profilePhoneMessageSended = true
    profile.profilePhoneMessageEnd = Date.now() + PAUSE * 1000
    countDown()
  }

  async function isNew(phoneNumber: string): Promise<boolean> {
    const { tips6, tips7 } = texts.profileStrings.phoneInput
    // Finding the number among the member's own throws, so send does not succeed and result stops
    // before a code is sent.
    return send(async () => {
      if (await hasPhone(phoneNumber)) throw new HeldBack(tips6)
    }, tips7)
  }

  async function result(): Promise<void> {
    const typed = withoutCountry(phone.value)
    // Checked without the country prefix, and it is this form that is compared, sent and stored.
    if (!typed || !validators.phone.fn(typed)) return toast(texts.profileStrings.phoneInput.tips4)
    // Whoever looks at the number once more has its code already.
    if (typed === profile.profilePhone && Date.now() < profile.profilePhoneMessageEnd) {
      // Goes on to the code step without sending. Twenty seconds after a code went out, the
      // countdown resumes at 40.
      profile.profilePhoneMessageSended = true
      return countDown()
    }
    if (await isNew(typed)) await sendTo(typed)
    return undefined
  }

  const hasPhone = async (wanted: string) =>
    (await store.dispatch('getUserPhoneList')).some(({ phoneNumber }) =>
      sameId(phoneNumber, wanted),
    )

  /** Back to the first step, with the number still there. */
  function changeNumber(): void {
    // The end of the wait is kept, so entering the same number again within it leads back to the
    // code step without a new message.
    profile.profilePhoneMessageSended = false
    yangzhengma.value = ''
  }

  async function save(): Promise<void> {
    const { inputPlace2, addSuccess } = texts.profileStrings.phoneInput
    const captcha = yangzhengma.value.trim()
    if (!captcha) return toast(inputPlace2)
    // The number that the code went to, and not the input, which may have been edited since.
    const phoneNumber = profile.profilePhone
    const add = () =>
      settled(
        () => store.dispatch('saveUserPhone', { phoneNumber, captcha }),
        () => hasPhone(phoneNumber),
      )
    const { updateError } = texts.profileStrings.setting.toast
    if (!(await send(add, updateError))) return undefined
    window.clearInterval(profile.profilePhoneMessageSetInterval)
    // Puts number and step back to their initial values, so that the next visit starts with the
    // first step.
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
    // Goes to the stored number directly: it passed the checks in result before its first code.
    sendAgain: () => sendTo(profile.profilePhone),
    save,
    changeNumber,
  }
}
