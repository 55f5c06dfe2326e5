import { computed, reactive, ref } from 'vue'
import { HeldBack, toast, toastFailure } from '@/commons/screen/feedback'
import { HttpFailure, isUnanswered } from '@/commons/network/http'
import { firstMistake } from '@/components/form/firstMistake'
import { passwordMistakes } from '@/components/form/passwordMistakes'
import { useProof } from '@/components/form/useProof'
import { useSending } from '@/components/form/useSending'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { CodeWay } from '@/store/profile/infoActions'
import { store } from '@/store/store'

const CODE_LENGTH = 4

/** This screen's own words for what is wrong with a code. */
function ownText(failure: unknown): string | undefined {
  const { code20133, code20134, code20135 } = texts.profileStrings.setting.toast
  const code = String((failure as Partial<HttpFailure>).body?.errorCode)
  return { 20133: code20133, 20134: code20134, 20135: code20135 }[code]
}

function say(failure: unknown): Promise<void> {
  const own = ownText(failure)
  return own ? toast(own) : toastFailure(failure, texts.profileStrings.setting.toast.noErrorCode)
}

/** Changes the password of a member who proves their number or address by a code. */
export function usePasswordChange() {
  const goBack = useGoBack()
  const { isSending, send } = useSending()
  const password = ref('')
  /** Where a code went, by the way that it took. */
  const sentTo = reactive<Partial<Record<CodeWay, string>>>({})

  const myself = () => store.state.profile.profileMySelfMessage
  const addressOf = (way: CodeWay) => () =>
    (way === 'phone' ? myself().phoneNumber : myself().email) ?? ''

  /** A code belongs to the way by which it came, so each way has one of its own. */
  const proofBy = (way: CodeWay) =>
    useProof({
      address: addressOf(way),
      length: CODE_LENGTH,
      say,
      async send() {
        await store.dispatch('sendPhoneCode', { purpose: 'password', way })
        sentTo[way] = addressOf(way)()
      },
    })
  const ways = {
    phoneNumber: { way: 'phone', proof: proofBy('phone'), address: computed(addressOf('phone')) },
    email: { way: 'email', proof: proofBy('email'), address: computed(addressOf('email')) },
  } as const
  const chosen = ref<keyof typeof ways>()
  /** Until the member chooses, the way that they have. */
  const checkType = computed({
    get() {
      const hasEmailAlone = !ways.phoneNumber.address.value && ways.email.address.value
      return chosen.value ?? (hasEmailAlone ? 'email' : 'phoneNumber')
    },
    set: (way) => (chosen.value = way),
  })

  const phonenumberTips = computed(() => {
    const address = sentTo[ways[checkType.value].way]
    return address ? texts.profileStrings.codeSent + address : ''
  })

  async function modifyPwd(): Promise<void> {
    const { way, proof } = ways[checkType.value]
    const { setting } = texts.profileStrings
    if (!(await proof.confirm())) return undefined
    const mistake = firstMistake(passwordMistakes(password.value))
    if (mistake) return toast(mistake)
    const change = { pword: password.value, way, captcha: proof.code.value.trim() }
    // Without a network nothing leaves the phone.
    const isOnline = navigator.onLine
    const isChanged = await send(
      () =>
        store.dispatch('pdateMemberInfo', change).catch((failure) => {
          // The new password can't be looked up, and the code may be used up.
          const isUnheard = isOnline && failure instanceof HttpFailure && isUnanswered(failure)
          if (isUnheard) proof.restart()
          const own = isUnheard ? texts.profileStrings.passwordUnsure : ownText(failure)
          throw own ? new HeldBack(own) : failure
        }),
      setting.toast.updateError,
    )
    if (!isChanged) return undefined
    void toast(setting.toast.update)
    return goBack()
  }

  return { checkType, ways, password, phonenumberTips, isSending, modifyPwd }
}
