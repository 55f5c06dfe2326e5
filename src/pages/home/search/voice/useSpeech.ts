import { onBeforeUnmount, ref } from 'vue'
import { hasVoice } from '@/commons/device/abilities'
import { startHearing, stopHearing } from './speech'

/** After so long a silence the member has finished. */
const SILENCE = 1200
/** The last words may arrive after the end of listening. */
const PATIENCE = 3000

type Phase = 'idle' | 'listening' | 'holding'

interface Listener {
  said: (text: string) => unknown
  unheard: () => unknown
  unable: () => unknown
}

/** Turns speech into text. What an ended turn still hears is dropped. */
export function useSpeech({ said, unheard, unable }: Listener) {
  const phase = ref<Phase>('idle')
  const voiceResult = ref('')
  let turn = 0
  let waiting: ReturnType<typeof setTimeout> | undefined

  function end(): void {
    turn += 1
    clearTimeout(waiting)
    if (phase.value !== 'idle') stopHearing()
    phase.value = 'idle'
  }

  function start(how: 'listening' | 'holding'): void {
    end()
    if (!hasVoice()) return void unable()
    voiceResult.value = ''
    phase.value = how
    const own = turn
    startHearing((text) => {
      if (own === turn) heard(text)
    })
  }

  function heard(text: string): void {
    if (!text) return
    voiceResult.value = text
    clearTimeout(waiting)
    if (phase.value === 'idle') pass()
    else if (phase.value === 'listening') waiting = setTimeout(finish, SILENCE)
  }

  function pass(): void {
    end()
    said(voiceResult.value)
  }

  /** Searches for what was said so far. */
  function finish(): void {
    if (phase.value === 'idle') return
    if (voiceResult.value) return pass()
    clearTimeout(waiting)
    stopHearing()
    phase.value = 'idle'
    waiting = setTimeout(() => {
      end()
      unheard()
    }, PATIENCE)
  }

  function cancel(): void {
    end()
    voiceResult.value = ''
  }

  onBeforeUnmount(end)
  return { phase, voiceResult, start, finish, cancel }
}
