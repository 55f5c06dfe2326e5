import { store } from '@/store/store'

/** The voice service's commands for this screen; those for the wake phrase are the lifecycle's. */
const START = 'startAsr'
const STOP = 'stopAsr'

export function startHearing(heard: (text: string) => void): void {
  void store.dispatch('voiceAsBusiness', {
    params: START,
    resolve: ({ data }) => heard(data?.content ?? ''),
  })
}

export function stopHearing(): void {
  void store.dispatch('voiceAsBusiness', { params: STOP, resolve: () => {} })
}
