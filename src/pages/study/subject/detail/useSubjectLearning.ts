/*
 * Feeds a subject's items, in the order itemPlaces gives them, to the shared useLearning. Opening
 * goes through openSubjectItem and refreshing through the store, while places reads subject() anew
 * on each call.
 */
import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { SubjectItem } from '@/store/study/types'
import { type Item, type Place, useLearning } from '../../components/useLearning'
import { openSubjectItem } from '../openSubjectItem'
import { itemPlaces } from './itemOrder'
import type { OpenSubject } from './useSubject'

/**
 * Lifts two progress fields to the top level of the item; without progress both are undefined.
 */
const itemOf = (item: SubjectItem): Item => ({
  ...item,
  finishStatus: item.progress?.finishStatus,
  lessonLocation: item.progress?.lessonLocation,
})

/** The items of a subject, to be studied one by one. */
export function useSubjectLearning(subjectId: Id, subject: () => OpenSubject | undefined) {
  // While there is no subject yet, an empty chapter list stands in, so itemPlaces still gets
  // something to walk.
  const places = (): Place[] =>
    itemPlaces(subject()?.subjectInfo ?? { subjectChapters: [] }).map(
      ({ chapter, item, isLocked }) => ({ chapterId: chapter.id, item: itemOf(item), isLocked }),
    )

  return useLearning({
    places,
    refresh: () =>
      store.dispatch('updateSubjectChapters', {
        subjectInfo: store.state.study.subjectInfo,
        subjectId,
      }),
    refuse: () => void toast(texts.studyStrings.tips.msg6),
    open: (item) => openSubjectItem(item, subjectId),
  })
}
