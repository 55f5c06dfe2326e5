import { type ShallowRef, onBeforeUnmount, watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'
import type { Attempt } from '@/store/activity/answers/attempt'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { answers, connect, disconnect } from '../js/exam-websocket'

interface Listeners {
  submitPaper(): void
  timeExpand(minutes: number): void
  /** The learner goes on on another device. */
  makeWay(): unknown
  /** From now on it tells of another end, but not of what was before. */
  onOpen(): void
}

/**
 * The line on which the server speaks about an exam. Whoever opens it last is the one who goes on: after a
 * pause this device first looks whether another one has answered meanwhile.
 */
export function useExamLine(
  examId: Id,
  attempt: ShallowRef<Attempt | undefined>,
  { submitPaper, timeExpand, makeWay, onOpen }: Listeners,
) {
  let isLost = false
  let openSince = 0
  const lose = () => (isLost = true)
  window.addEventListener('offline', lose)
  watch(
    () => rootVm.isConnectNetwork,
    (isConnected) => isConnected || lose(),
  )
  onBeforeUnmount(() => window.removeEventListener('offline', lose))

  async function mayReturn(): Promise<boolean> {
    lose()
    await attempt.value?.read()
    return attempt.value?.handInState !== 'over'
  }

  return {
    open: () =>
      connect(
        { auth: store.state.login.authorization ?? '', id: String(examId) },
        {
          submitPaper,
          timeExpand(text) {
            const minutes = Number(text.split('timeExpand_')[1])
            if (minutes > 0) timeExpand(minutes)
          },
          mutipleClientLogin: () => void makeWay(),
          onLine() {
            isLost = false
            openSince = performance.now()
            onOpen()
          },
          mayReturn,
        },
      ),
    close: disconnect,
    openSince: async () => ((await answers()) ? openSince : undefined),
    /** Asked when answers came from elsewhere: false once this device has made way for it. */
    isSure(): boolean {
      if (isLost) void makeWay()
      return !isLost
    },
  }
}
