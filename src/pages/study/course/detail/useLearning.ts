import { computed, ref, shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { openItem, playerOf } from '@/components/study/openItem'
import { onReturn } from '@/components/view/onReturn'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import { isDone } from '@/store/study/learningOrder'
import { type CourseChapter, type CourseSection, SectionType } from '@/store/study/types'
import { type OrderedCourse, mayBegin, obstacle } from './sectionOrder'

interface Place {
  chapter: CourseChapter
  section: CourseSection
}
interface Playing {
  /** Each start has a player of its own. */
  key: number
  chapterId: Id
  /** As it was when it began: later progress doesn't move the member. */
  section: CourseSection
}

/** A package of pages, which brings a catalogue of its own. */
const isPackage = ({ sectionType, url }: CourseSection) =>
  Number(sectionType) === SectionType.h5 && !url

export type Learning = ReturnType<typeof useLearning>

/** What the member studies of a course, and what comes next. */
export function useLearning(
  courseId: Id,
  course: () => OrderedCourse | undefined,
  { isPerview = false, begun = () => {} } = {},
) {
  const router = useRouter()
  const playing = shallowRef<Playing>()
  const hasEnded = ref(false)
  const multipleClient = ref(false)
  const audioItem = ref(false)
  const videoSwitchFlag = ref<'video' | 'audio'>('video')
  let starts = 0

  const places = computed<Place[]>(() =>
    (course()?.courseChapters ?? []).flatMap((chapter) =>
      chapter.courseChapterSections.map((section) => ({ chapter, section })),
    ),
  )
  const isOpen = ({ chapter, section }: Place) =>
    isPerview ? playerOf(section.sectionType) : !obstacle(course()!, chapter, section)

  /** Where the member left off, as the back end tells it; else the first thing that isn't done. */
  const resumed = computed(() => {
    if (isPerview) return places.value.find(isOpen)
    const { currentResourceId } = store.state.study.course
    const own = places.value.find(({ section }) => sameId(section.resourceId, currentResourceId))
    const undone = places.value.find(({ section }) => !isDone(section.finishStatus))
    return own && !isDone(own.section.finishStatus) ? own : (undone ?? own ?? places.value[0])
  })
  const hasBegun = computed(
    () => !isPerview && places.value.some(({ section }) => section.finishStatus),
  )
  /** Its chapter opens. Before the progress is there, it would be a wrong one. */
  const due = computed(() => {
    if (playing.value) return playing.value
    if (!resumed.value || course()!.courseProgressLoad === 'loading') return undefined
    return { chapterId: resumed.value.chapter.id, section: resumed.value.section }
  })
  const following = computed(() => {
    const at = places.value.findIndex(({ section }) =>
      sameId(section.id, playing.value?.section.id),
    )
    return places.value.slice(at + 1).find(isOpen)
  })

  function onSwitchVideoAndAudio(flag: 'video' | 'audio'): void {
    videoSwitchFlag.value = flag
    store.commit('SET_VIDEO_SWITCH_FLAG', flag)
  }

  /** The store follows the course that is in front. */
  function share(): void {
    if (!playing.value) return
    const { chapterId, section } = playing.value
    store.commit('SET_ACTIVE_CHAPTER', chapterId)
    store.commit('SET_ACTIVE_SECTION', section.resourceId)
    store.commit('SET_CUREENT_SECTION', section)
    store.commit('SET_VIDEO_SWITCH_FLAG', videoSwitchFlag.value)
  }
  onReturn(share)

  async function beginLearning(chapter: CourseChapter, section: CourseSection): Promise<void> {
    if (!playerOf(section.sectionType)) {
      if (!isPerview) await openItem(section, courseId)
      return
    }
    if (isPackage(section)) {
      const { id, resourceId, name } = section
      const query = { id, resourceId, name, courseId, sectionType: 'scorm' }
      await router.push({ name: 'CourseUrl', query: isPerview ? { ...query, preview: 1 } : query })
      return
    }
    const isHere = !hasEnded.value && sameId(playing.value?.section.id, section.id)
    if (isHere) return
    multipleClient.value = false
    hasEnded.value = false
    audioItem.value = false
    videoSwitchFlag.value = 'video'
    playing.value = { key: ++starts, chapterId: chapter.id, section }
    share()
    begun()
  }

  function begin({ chapter, section }: Place): void {
    if (isPerview || mayBegin(course()!, chapter, section)) void beginLearning(chapter, section)
  }

  return {
    playing,
    hasEnded,
    multipleClient,
    audioItem,
    videoSwitchFlag,
    resumed,
    hasBegun,
    due,
    following,
    begin,
    beginLearning,
    onSwitchVideoAndAudio,
    /** Plays what has just ended once more. */
    replay(): void {
      const ended = places.value.find(({ section }) =>
        sameId(section.id, playing.value?.section.id),
      )
      if (ended) begin(ended)
    },
    playerEnded(): void {
      hasEnded.value = true
      audioItem.value = false
    },
    /** The member goes on elsewhere: what was studied here is reported as the player goes. */
    stop(): void {
      playing.value = undefined
      audioItem.value = false
      multipleClient.value = true
    },
  }
}
