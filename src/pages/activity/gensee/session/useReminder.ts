/*
 * Keeps a yes or no on whether the member is subscribed to one session, and switches it on a tap.
 * The stored answer comes through `useAside`. A tap sends the opposite action, and on success the
 * new state is set here without another read.
 */
import { timeText } from '@/commons/format/timeText'
import { messageBox, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useAside } from '@/components/status/useAside'
import { texts } from '@/i18n'
import type { LiveSession } from '@/store/activity/genseeTypes'
import { latest } from '@/store/latest'
import type { Id } from '@/store/records'
import { settled } from '@/store/settled'
import { staying } from '@/store/staying'
import { store } from '@/store/store'

/** Whether the member will be reminded of a session. */
export function useReminder(id: Id) {
  const isStored = async () => Boolean((await store.dispatch('getSubStatus', id)).subStatus)
  const { answer: isSubscribed, load } = useAside(isStored)
  const { isSending, send } = useSending()

  async function submitBtnClick(session: LiveSession): Promise<void> {
    const { gensee } = texts.activityStrings
    const { commitCommentFailed } = texts.componentsStrings
    const wasSubscribed = Boolean(isSubscribed.value)
    // Taken before the request, so that the message box further down opens only if the member
    // hasn't left meanwhile.
    const isHere = staying()
    // What was asked before says nothing any more.
    latest(isSubscribed)
    const action = wasSubscribed ? 'submitCancelSub' : 'submitSub'
    // The second function reads the stored state and tells whether it now differs from the one
    // before the tap.
    const change = () =>
      settled(
        () => store.dispatch(action, id),
        async () => (await isStored()) !== wasSubscribed,
      )
    // When sending fails, the state is read again instead of being assumed.
    if (!(await send(change, commitCommentFailed))) return load()
    isSubscribed.value = !wasSubscribed
    if (wasSubscribed) return toast(gensee.cancelSigupSucc)
    if (!isHere()) return undefined
    // Functions as replacements insert the text literally: as a plain string, a subject with `$$`
    // would lose one of its dollar signs.
    const message = gensee.sigupSuccMsg
      .replace('{0}', () => session.subject)
      .replace('{1}', () => timeText(session.startTime))
    void messageBox({ title: gensee.mbPoint, message, confirm: gensee.mbConfirmBtn })
  }

  return { isSubscribed, isSending, submitBtnClick }
}
