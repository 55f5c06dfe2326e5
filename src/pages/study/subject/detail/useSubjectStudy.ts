import { computed, ref, shallowRef } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { type Id, sameId } from '@/store/records'
import { isDone } from '@/store/study/learningOrder'
import type { SubjectItem } from '@/store/study/types'
import { openSubjectItem } from '../openSubjectItem'
import { type ItemPlace, itemPlaces } from './itemOrder'
import type { OpenSubject } from './useSubject'

interface Playing {
  /** Each start has a player of its own. */
  key: number
  /** As it was when it began: later progress doesn't move the member. */
  item: SubjectItem
}

export type SubjectStudy = ReturnType<typeof useSubjectStudy>

/** What the member studies of a subject, and what comes next. */
export function useSubjectStudy(subjectId: Id, subject: () => OpenSubject | undefined) {
  const playing = shallowRef<Playing>()
  const hasEnded = ref(false)
  const videoSwitchFlag = ref<'video' | 'audio'>('video')
  let starts = 0

  const places = computed(() => (subject() ? itemPlaces(subject()!.subjectInfo) : []))
  const undone = ({ item, isLocked }: ItemPlace) =>
    !isLocked && !isDone(item.progress?.finishStatus)
  /** What to go on with: behind the latest item first, then whatever is left. */
  const offered = computed(() => {
    const latest = playing.value?.item.id
    const at = places.value.findIndex(({ item }) => sameId(item.id, latest))
    return places.value.slice(at + 1).find(undone) ?? places.value.find(undone)
  })

  function play(item: SubjectItem): void {
    hasEnded.value = false
    videoSwitchFlag.value = 'video'
    playing.value = { key: ++starts, item }
  }

  async function toItem(item: SubjectItem): Promise<void> {
    const place = places.value.find((one) => sameId(one.item.id, item.id))
    if (place?.isLocked) await toast(texts.studyStrings.tips.msg6)
    else if (await openSubjectItem(item, subjectId)) play(item)
  }

  return {
    playing,
    hasEnded,
    videoSwitchFlag,
    places,
    offered,
    toItem,
    /** Plays what has just ended once more. */
    replay: () => playing.value && play(playing.value.item),
    playerEnded: () => void (hasEnded.value = true),
  }
}
