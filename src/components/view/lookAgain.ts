import { getCurrentScope, onScopeDispose } from 'vue'
import { BEHIND, mayBeBehind } from '@/commons/network/copies'
import { lastChange } from '@/commons/screen/visits'
import { signedInMember } from '@/commons/session/signedInMember'

/** Others and the clock change these all the time: they don't tell whether an answer knows of the member's change. */
const FIGURES = /"(?:(?:browse|praise)(?:Num|Count)|currentTime)":\d+/g

/**
 * For what is asked anew because the member has changed it. An answer that is still the one from before may come from
 * a copy that is behind: then it is asked for once more, after some seconds.
 */
export function createLookAgain(ask: () => unknown): (answer: unknown) => void {
  let known = { text: '', at: 0 }
  let timer: number | undefined
  let isGone = false
  /** Once is enough, whatever was changed elsewhere meanwhile. */
  let isAgain = false
  const end = () => {
    isGone = true
    clearTimeout(timer)
  }
  if (getCurrentScope()) onScopeDispose(end)
  return (answer) => {
    if (isGone) return
    const text = (JSON.stringify(answer) ?? '').replace(FIGURES, '')
    const changedAt = lastChange()
    const member = signedInMember()?.id
    // Who has signed out meanwhile would be told that the session has expired.
    const again = async () => {
      if (member !== signedInMember()?.id) return
      isAgain = true
      try {
        await ask()
      } finally {
        isAgain = false
      }
    }
    clearTimeout(timer)
    if (text !== known.text || known.at >= changedAt || !mayBeBehind(changedAt))
      known = { text, at: Date.now() }
    else if (!isAgain) timer = window.setTimeout(again, changedAt + BEHIND - Date.now())
  }
}
