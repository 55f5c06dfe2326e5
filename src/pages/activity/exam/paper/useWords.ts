import { onBeforeUnmount } from 'vue'
import { pause } from '@/commons/keeping/pauses'
import { toast, toastLeft } from '@/commons/screen/feedback'

/** Short words to the learner of a running paper. Much may happen at the same moment, as they come back to it. */
export function useWords() {
  let isHere = true
  onBeforeUnmount(() => (isHere = false))
  /** With the latest figure in each: an older one isn't true any more. */
  const waiting = new Map<string, number | string>()
  let latest = Promise.resolve()

  async function sayNext(): Promise<void> {
    while (toastLeft() > 0) await pause(toastLeft())
    const [next] = waiting
    if (!next || !isHere) return
    waiting.delete(next[0])
    await toast(next[0].replace('{0}', String(next[1])))
  }

  return {
    /** What they must know stands for its time. `figure` takes the place of "{0}". */
    tell(text: string, figure: number | string = ''): void {
      waiting.set(text, figure)
      latest = latest.then(sayNext).catch(() => {})
    },
    /** What the paper shows as well takes no other word's place. */
    mention: (text: string): void => void (toastLeft() > 0 || toast(text)),
  }
}
