/*
 * Follows an expert or ends the follow, depending on whether `attention.id` is there. The request
 * goes first and `SET_EXPERT_FOLLOW` after it, so a failed request leaves the stored follow
 * untouched. The committed id decides which way the next toggle goes: null means not followed.
 * Toggles are keyed by expert, so different experts don't share a key.
 */
import { messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { signedInMember } from '@/commons/session/signedInMember'
import { texts } from '@/i18n'
import { type Expert, followed } from '@/store/ask/records'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import { oneAtATime } from '../form/overtaking'

async function change(expert: Expert): Promise<void> {
  const strings = texts.askStrings
  const followId = expert.attention?.id
  try {
    if (!followId) {
      const follow = { id: expert.id, type: followed.expert }
      const { id = null } = await store.dispatch('attentionExpertMessage', follow)
      store.commit('SET_EXPERT_FOLLOW', { expert, id })
      void toast(strings.askFollowSuccess)
      return
    }
    // Ending a follow needs a confirmation; any other answer returns before a request is sent.
    const question = { message: strings.askTipsFollowText, cancel: strings.askCancel }
    if ((await messageBox(question)) !== 'confirm') return
    await store.dispatch('deleteActiveExpertMessage', followId)
    store.commit('SET_EXPERT_FOLLOW', { expert, id: null })
    void toast(strings.askCancelfollowSuccess)
  } catch (failure) {
    // `followId` was read at the start, so the text names the attempt that failed.
    await toastFailure(failure, followId ? strings.askCancelfollowError : strings.askFollowError)
  }
}

/** Nobody follows themselves, or pays for what they write. */
export const isSelf = ({ member }: Expert): boolean => sameId(member?.id, signedInMember()?.id)

/** Follows an expert, or ends that after a question. */
export function useExpertFollow() {
  const toggle = (expert: Expert) => oneAtATime(`expert ${expert.id}`, () => change(expert))
  return { toggle }
}
