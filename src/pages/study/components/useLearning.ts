import { computed, onBeforeUnmount, onDeactivated, ref, shallowRef, watch } from 'vue'
import { inTime } from '@/commons/keeping/inTime'
import { playerOf } from '@/components/study/openItem'
import type { StudyItem } from '@/components/study/sectionMaterial'
import { onReturn } from '@/components/view/onReturn'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import { isDone } from '@/store/study/learningOrder'
import { nextPlace } from './nextPlace'

export interface Item extends StudyItem {
  name: string
  sectionType: number
  required?: number | undefined
  finishStatus?: number | undefined
  /** Where the member was when it was last studied. */
  lessonLocation?: string | number | undefined
}

/** Something to study at its place in the order. */
export interface Place {
  chapterId: Id
  item: Item
  isLocked: boolean
}

/** A course or a subject. */
export interface Source {
  places: () => Place[]
  /** Whether the member's progress stands in the places. */
  progress?: () => 'loading' | 'ready' | 'failed'
  /** The resource at which the back end says that the member left off. */
  latest?: () => Id | undefined
  /** Reads the progress once more, with what has been counted meanwhile. */
  refresh: () => Promise<unknown>
  /** Tells the member why an item is closed. */
  refuse: (place: Place) => void
  /** Opens what has a screen of its own. True: it is to be played on the stage. */
  open: (item: Item) => Promise<boolean>
  begun?: () => void
  /** Whoever listens to a video can come back to its picture. */
  hasSoundSwitch?: boolean
  isPreview?: boolean
}

export interface Playing {
  /** Each start has a player of its own. */
  key: number
  chapterId: Id
  /** As it was when it began: later progress doesn't move the member. */
  item: Item
  /** False: nobody could tell where the member had been in it. */
  isPlaced: boolean
  /** When it began. */
  since: number
}

export type Learning = ReturnType<typeof useLearning>

const isRecording = ({ sectionType }: Item) =>
  ['video', 'audio'].includes(playerOf(sectionType) ?? '')

/** So long after the start, in ms, a member is glad to be taken to where they had been. */
const EARLY = 15_000

/** Sending what waits may take long without a good line, and the member has asked something. */
const PATIENCE = 3000

/** What the member studies of a course or subject, and what comes next. */
export function useLearning(source: Source) {
  const { isPreview = false, progress = () => 'ready' } = source
  const playing = shallowRef<Playing>()
  const hasEnded = ref(false)
  const multipleClient = ref(false)
  const audioItem = ref(false)
  const videoSwitchFlag = ref<'video' | 'audio'>('video')
  /** How often the member has chosen what is on the stage already: it may stand still there. */
  const calls = ref(0)
  /** Something was chosen before it was clear where the member had been. */
  const isAwaited = ref(false)
  let starts = 0

  const places = computed(source.places)
  const isKnown = computed(() => isPreview || progress() !== 'loading')
  /** What is done and what isn't can be told. */
  const isRead = computed(() => isPreview || progress() === 'ready')
  const find = (id: Id | undefined) => places.value.find(({ item }) => sameId(item.id, id))
  const isOpen = (place: Place) =>
    isPreview ? Boolean(playerOf(place.item.sectionType)) : !place.isLocked

  const current = computed(() => find(playing.value?.item.id))
  const offered = computed(() => {
    const latest = places.value.find(({ item }) => sameId(item.resourceId, source.latest?.()))
    return nextPlace(places.value, isOpen, { own: current.value, latest })
  })
  const way = computed(() => {
    if (hasEnded.value) return 'next'
    if (isPreview || !places.value.some(({ item }) => item.finishStatus)) return 'start'
    return offered.value && isDone(offered.value.item.finishStatus) ? 'again' : 'goOn'
  })
  /** What is studied or comes next. Before the progress is there, it would be a wrong one. */
  const due = computed(() => playing.value ?? (isKnown.value ? offered.value : undefined))

  const known = () =>
    new Promise<void>((resolve) => {
      watch(isKnown, (isThere) => isThere && resolve(), { immediate: true })
    })

  /** What opens it may have been studied already, and wait on the device. */
  async function unlocked(id: Id): Promise<boolean> {
    await inTime(store.dispatch('uploadOfflineInfo').then(source.refresh), PATIENCE)
    return !find(id)?.isLocked
  }

  /** Begins the item, or what is due once that is known. */
  async function begin(id?: Id): Promise<void> {
    const own = ++starts
    isAwaited.value = !isPreview && (multipleClient.value || progress() !== 'ready')
    // What was studied elsewhere has moved the member on.
    const isOutdated = multipleClient.value || progress() === 'failed'
    if (isAwaited.value && isOutdated) await inTime(source.refresh(), PATIENCE)
    await known()
    if (own !== starts) return
    isAwaited.value = false
    const place = id === undefined ? offered.value : find(id)
    if (!place) return
    if (!isPreview && place.isLocked && !(await unlocked(place.item.id))) {
      if (own === starts) source.refuse(find(place.item.id) ?? place)
      return
    }
    const { item, chapterId } = find(place.item.id) ?? place
    if (own !== starts || !(await source.open(item)) || own !== starts) return
    // A recording plays on, unless its place has become known since; a document opens anew.
    const isHere = !hasEnded.value && sameId(playing.value?.item.id, item.id)
    const isPlaced = progress() === 'ready'
    if (isHere && isRecording(item) && (playing.value?.isPlaced || !isPlaced)) {
      calls.value++
      return
    }
    multipleClient.value = false
    hasEnded.value = false
    audioItem.value = false
    // As it was chosen last, in whichever course.
    videoSwitchFlag.value = source.hasSoundSwitch ? store.state.study.videoSwitchFlag : 'video'
    playing.value = { key: own, chapterId, item, isPlaced, since: performance.now() }
    share()
    source.begun?.()
  }

  watch(isRead, () => {
    const now = playing.value
    // Something else has been chosen since, or the screen was left.
    if (!isRead.value || now?.key !== starts) return
    if (now.isPlaced || hasEnded.value || !isRecording(now.item)) return
    const played = performance.now() - now.since
    const place = Number(current.value?.item.lessonLocation ?? 0) * 1000
    if (played < EARLY && place > played) void begin(now.item.id)
  })

  /** What was still being looked up doesn't follow the member to the next screen. */
  function leave(): void {
    starts++
    isAwaited.value = false
  }
  onDeactivated(leave)
  onBeforeUnmount(leave)

  function onSwitchVideoAndAudio(flag: 'video' | 'audio'): void {
    videoSwitchFlag.value = flag
    if (source.hasSoundSwitch) store.commit('SET_VIDEO_SWITCH_FLAG', flag)
  }

  /** The store follows the screen that is in front. */
  function share(): void {
    if (!playing.value) return
    const { chapterId, item } = playing.value
    store.commit('SET_ACTIVE_CHAPTER', chapterId)
    store.commit('SET_ACTIVE_SECTION', item.resourceId)
    store.commit('SET_CUREENT_SECTION', item)
  }
  onReturn(share)

  return {
    isPreview,
    places,
    playing,
    current,
    hasEnded,
    multipleClient,
    calls,
    audioItem,
    videoSwitchFlag,
    isAwaited,
    isKnown,
    isRead,
    offered,
    way,
    due,
    begin,
    onSwitchVideoAndAudio,
    /** Plays what has just ended once more. */
    replay: () => begin(playing.value?.item.id),
    playerEnded(): void {
      hasEnded.value = true
      audioItem.value = false
    },
    /** The member goes on elsewhere: what was studied here is reported as the player goes. */
    stop(): void {
      leave()
      playing.value = undefined
      audioItem.value = false
      multipleClient.value = true
    },
  }
}
