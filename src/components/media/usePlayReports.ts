import { onBeforeUnmount, ref, watch } from 'vue'
import { useAwake } from '../view/useAwake'
import { studyClock } from './studyClock'

/** Most that is lost when the app is killed, in ms. */
export const REPORT_INTERVAL = 5000

export interface PlayPosition {
  /** Seconds. Given back as the options' `location`, playing goes on there. */
  currentTime: number
  duration: number
}

/** What a player hands over to be recorded. */
export interface PlayReport extends PlayPosition {
  /** Address of the file that was played: the screen may have gone on to another one. */
  src: string
  /** Whole seconds of real time that were played since the last report. */
  studyTime: number
  /** False when this report ends the playing; true for one in between. */
  isPlaying: boolean
}

interface Host {
  src: () => string
  commit: (report: PlayReport) => void
  resume: () => void
}

/**
 * Reports at every stop, at intervals, and when the app goes out of sight: it may never come back.
 * Hosts stop their study clocks at a `commit`; a `resume` follows each one that isn't a stop.
 * The phone's screen stays on while it plays.
 */
export function usePlayReports({ src, commit, resume }: Host) {
  const played = studyClock()
  let position = { src: src(), currentTime: 0, duration: 0 }
  let timer: ReturnType<typeof setInterval> | undefined
  let reported = 0
  const isPlaying = ref(false)
  useAwake(() => isPlaying.value)

  function report(isPlaying: boolean): void {
    reported = position.currentTime
    commit({ ...position, studyTime: played.take(), isPlaying })
    if (isPlaying) resume()
  }

  function reportBetween(): void {
    // Several events tell of one departure.
    const hasNews = played.hasSeconds() || position.currentTime !== reported
    if (timer && hasNews) report(true)
  }

  function started(): void {
    isPlaying.value = true
    played.start()
    if (timer) return
    timer = setInterval(reportBetween, REPORT_INTERVAL)
    resume()
  }

  function stopped(): void {
    isPlaying.value = false
    if (!timer) return
    clearInterval(timer)
    timer = undefined
    played.pause()
    report(false)
  }

  watch(src, (next) => {
    stopped()
    position = { src: next, currentTime: 0, duration: 0 }
  })

  const onVisibility = () => {
    if (document.visibilityState === 'hidden') reportBetween()
  }
  document.addEventListener('visibilitychange', onVisibility)
  document.addEventListener('pause', reportBetween)
  window.addEventListener('pagehide', reportBetween)
  onBeforeUnmount(() => {
    stopped()
    document.removeEventListener('visibilitychange', onVisibility)
    document.removeEventListener('pause', reportBetween)
    window.removeEventListener('pagehide', reportBetween)
  })

  return {
    started,
    stopped,
    /** The medium has run dry and plays on by itself later. */
    waiting: () => played.pause(),
    moved(to: PlayPosition): void {
      played.moved(to.currentTime)
      Object.assign(position, to)
    },
  }
}
