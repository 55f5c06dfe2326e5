import { reactive } from 'vue'
import { signedInMember } from '@/commons/session/signedInMember'

interface ChosenPlay {
  member?: string | undefined
  rate: number
  def?: number | undefined
}
const chosen = reactive<ChosenPlay>({ rate: 1 })

/** The speed and the definition that the member plays videos at, until the client is closed. */
export function chosenPlay(): ChosenPlay {
  const member = signedInMember()?.id
  if (chosen.member !== member) Object.assign(chosen, { member, rate: 1, def: undefined })
  return chosen
}
