/*
 * Runs the change of a main phone number or e-mail address from proof to saving. Whoever has an
 * old address confirms a code sent there, and the server's answer yields a proof that goes along
 * with the change. The new address then needs a code of its own, unless it is a first e-mail
 * address. Only then is the change sent, and the member is loaded again after it.
 */
import { computed, ref } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { type HttpFailure, UnknownOutcome } from '@/commons/network/http'
import { useProof } from '@/components/form/useProof'
import { useSending } from '@/components/form/useSending'
import validators from '@/components/form/validators'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { useMyself } from '@/components/member/useMyself'

const CODE_LENGTH = 4
/**
 * Milliseconds, so a code for the new address counts as good for two minutes.
 */
const CODE_LIFE = 120_000
const EXPIRED = 20133

/** Sets or changes the member's main phone number or e-mail address. Whoever has one proves it first. */
export function useAddressChange(way: 'phone' | 'email') {
  const goBack = useGoBack()
  const { myself, status, load } = useMyself()
  const { isSending, send } = useSending()
  const isPhone = way === 'phone'

  const current = () => (isPhone ? myself.value.phoneNumber : myself.value.email) ?? ''
  const oldAddress = computed(current)
  const newAddress = ref('')
  const typed = () => newAddress.value.trim()
  // An empty field is never valid, whatever the validator says of it.
  const isValid = computed(
    () => typed() !== '' && (isPhone ? validators.phone : validators.email).fn(typed()),
  )
  // Stays '' when there is no old address to prove.
  let proof = ''
  /** Where the last code went. */
  const sentTo = ref('')

  async function sendTo(address: string, to?: string): Promise<void> {
    // Without `to` the request names no address, as for the code to the old one. The new address
    // must be named, since only this form knows it.
    await store.dispatch('sendPhoneCode', { purpose: way, way, ...(to ? { to } : {}) })
    sentTo.value = address
  }

  const oldProof = useProof({
    address: current,
    length: CODE_LENGTH,
    send: () => sendTo(current()),
    async check(captcha) {
      proof = (await store.dispatch('checkOldCaptcha', { purpose: way, captcha })).proof
    },
  })
  // The time until which the last code to the new address counts as good; 0 before one was sent.
  let newCodeEnd = 0
  const newProof = useProof({
    address: typed,
    length: CODE_LENGTH,
    async send() {
      await sendTo(typed(), typed())
      // Set only once the sending has succeeded: a failed attempt leaves the earlier end in place.
      newCodeEnd = Date.now() + CODE_LIFE
    },
  })
  /** The new one can be written: there is nothing to prove, or it is proved. */
  const isOldCaptchaPass = computed(() => !oldAddress.value || oldProof.isProved.value)
  /** A first e-mail address is proved by the link in its mail. */
  const needsCode = computed(() => isPhone || oldAddress.value !== '')

  async function change(address: string): Promise<void> {
    const fields = { captcha: newProof.code.value.trim(), proof }
    try {
      // No code goes to a first e-mail address, so whether it is free is asked here, before
      // anything is changed.
      if (!needsCode.value) await store.dispatch('checkEmailUniqueness', { email: address })
      const changed = isPhone ? { phoneNumber: address } : { email: address }
      await settled(
        () => store.dispatch('pdateMemberInfo', { ...fields, ...changed }),
        async () => {
          const before = myself.value
          await load()
          // The same object after loading is taken to mean that nothing new was read. Comparing
          // the address would then say "not changed" without knowing it.
          if (myself.value === before) throw new UnknownOutcome()
          return current() === address
        },
      )
    } catch (failure) {
      // A failure without a body gives NaN, which equals no code.
      const code = Number((failure as HttpFailure).body?.errorCode)
      // With a code that is still good, it is the proof of the old one that has grown too old.
      if (code === EXPIRED && Date.now() < newCodeEnd) oldProof.restart()
      // Thrown on in each case, so that send can report it.
      throw failure
    }
  }

  async function submitData(): Promise<void> {
    const { setting, changeEmail, phoneInput } = texts.profileStrings
    // The order matters: the old address is confirmed first, then the new one is checked for its
    // form, and only a valid one gets to the confirmation of its code.
    if (!isOldCaptchaPass.value && !(await oldProof.confirm())) return
    if (!isValid.value) return toast(isPhone ? phoneInput.tips4 : changeEmail.tips4)
    if (needsCode.value && !(await newProof.confirm())) return
    // Kept from before the sending: once a first e-mail address is saved and loaded, needsCode
    // turns true and the wrong message would show.
    const isByMail = !needsCode.value
    if (!(await send(() => change(typed()), setting.toast.updateError))) return
    void toast(isByMail ? changeEmail.tips1 : setting.toast.update, isByMail ? 5000 : 2000)
    goBack()
    // Not waited for: the member is led back at once while the new data loads.
    void load()
  }

  return {
    status,
    load,
    oldAddress,
    newAddress,
    isValid,
    isOldCaptchaPass,
    needsCode,
    oldProof,
    newProof,
    sentTo,
    isSending,
    submitData,
  }
}

export type AddressChange = ReturnType<typeof useAddressChange>
