import { type Ref, onBeforeUnmount, onDeactivated, onUnmounted, reactive, watch } from 'vue'
import { onNetworkReturn } from '../view/onNetworkReturn'
import { useInFront } from '../view/useInFront'
import { asksFirst } from './mobileData'
import { useOneWindow } from './useOneWindow'
import { FRESH } from './useSource'

interface Options {
  src: () => string
  /** Seconds to start from. */
  location: () => number | string | undefined
  rate?: () => number
  /** It is fed by something else, which begins anew by itself. */
  isFed?: () => boolean | undefined
}

/** Code of an element's error: a part of the file has come, the rest doesn't. */
const BROKE_OFF = 2

/** In seconds, from one `timeupdate` to the next: less is the rounding of a leap, more is another leap. */
const isPlayed = (step: number) => step > 0.1 && step < 3

/** Whoever has seen the end starts over. */
export const isEnd = (seconds: number, duration: number) => seconds >= duration - 2

/** A sound or video element: its state, its handlers, and what can be done with it. */
export function useMedia(element: Ref<HTMLMediaElement | null>, options: Options) {
  const state = reactive({
    playing: false,
    currentTime: 0,
    durationTime: 0,
    muteFlag: false,
    isWaiting: false,
    isBroken: false,
  })
  let wanted = Number(options.location()) || 0
  let goesOn = false
  let brokeOff = false
  let isStopped = false
  let onceGone = () => {}

  function readLength(): void {
    const { duration = 0 } = element.value ?? {}
    state.durationTime = Number.isFinite(duration) ? duration : 0
  }

  function playerLoadeddata(): void {
    const media = element.value
    // The event may come after the screen has gone.
    if (!media) return
    readLength()
    media.playbackRate = options.rate?.() ?? 1
    // It may break off once more before it has told its place.
    if (wanted > 0 && !isEnd(wanted, state.durationTime))
      media.currentTime = state.currentTime = wanted
    wanted = 0
    if (goesOn) play()
    goesOn = false
  }

  /** A browser may refuse until the member taps; the play button is there for that. */
  const play = () => (state.isBroken ? reload() : void element.value?.play().catch(() => {}))
  /** Also one that is just loading: it stands already, and says nothing of it. */
  function pause(): void {
    const media = element.value
    goesOn = false
    if (media?.paused && state.playing) media.dispatchEvent(new Event('pause'))
    media?.pause()
  }
  const playHereOnly = useOneWindow(pause)

  function changeTime(seconds: number): void {
    state.currentTime = seconds
    if (state.durationTime && element.value) element.value.currentTime = seconds
    else wanted = seconds
  }

  /** The same place of another file, or of the same one once more. */
  function reload(): void {
    wanted ||= state.currentTime
    goesOn ||= state.playing || state.isBroken
    state.isBroken = false
    state.durationTime = 0
    element.value?.load()
  }

  /** What broke off plays on at its place, and what stood still stands there. */
  function goOn(): void {
    state.isBroken = false
    goesOn = brokeOff
    reload()
    // Or it would begin by itself, as it does when it first opens.
    if (isStopped) element.value?.pause()
  }
  const isInFront = useInFront()
  const mayFetch = () => isInFront.value && !options.isFed?.() && !asksFirst(options.src())
  function goOnAlone(): void {
    if (state.isBroken && mayFetch()) goOn()
  }

  let waking: ReturnType<typeof setTimeout> | undefined
  const placeNow = () => element.value?.currentTime ?? 0
  /** WebKit may wait for ever for what the lost line has kept back. */
  function wakeFrom(place: number): void {
    const isStill = state.playing && Math.abs(placeNow() - place) < 0.1
    if (isStill && !isEnd(place, state.durationTime) && mayFetch()) reload()
  }
  onNetworkReturn(() => {
    clearTimeout(waking)
    if (state.playing) waking = setTimeout(wakeFrom, 5000, placeNow())
    goOnAlone()
  })
  let triedAt = 0

  watch(options.src, () => (state.isBroken ? goOn() : reload()), { flush: 'post' })
  watch(
    () => options.rate?.(),
    (rate = 1) => {
      if (element.value) element.value.playbackRate = rate
    },
  )
  onDeactivated(pause)
  onBeforeUnmount(() => {
    clearTimeout(waking)
    const media = element.value
    // A removed element would play on, and one with a source keeps its buffers and is never collected.
    media?.pause()
    onceGone = () => {
      media?.removeAttribute('src')
      media?.load()
    }
  })
  onUnmounted(() => onceGone())

  const handlers = {
    loadedmetadata: playerLoadeddata,
    /** Of some files the length is known only at their end. */
    durationchange: readLength,
    play() {
      state.playing = true
      isStopped = false
      playHereOnly()
    },
    playing: () => (state.isWaiting = false),
    pause() {
      state.playing = false
      isStopped = true
    },
    waiting: () => (state.isWaiting = true),
    timeupdate() {
      const media = element.value
      if (!media?.duration || wanted) return
      const step = media.currentTime - state.currentTime
      state.currentTime = media.currentTime
      // After a leap WebKit says that it waits, and never that it plays.
      if (state.isWaiting && !media.paused && !media.seeking && isPlayed(step))
        media.dispatchEvent(new Event('playing'))
    },
    volumechange: () => (state.muteFlag = element.value?.muted ?? false),
    error() {
      brokeOff = state.playing || goesOn
      Object.assign(state, { isBroken: true, isWaiting: false, playing: false })
      // From its end it would start over, again and again, with nobody there.
      if (isEnd(state.currentTime, state.durationTime)) return
      // The address may have led on to another one, which has run out: browsers go on asking that.
      if (element.value?.error?.code !== BROKE_OFF || Date.now() - triedAt < FRESH) return
      triedAt = Date.now()
      goOnAlone()
    },
  }

  return {
    state,
    handlers,
    play,
    pause,
    changeTime,
    reload,
    togglePlay: () => (state.playing ? pause() : play()),
    mute() {
      if (element.value) element.value.muted = !element.value.muted
    },
  }
}
