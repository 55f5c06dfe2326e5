import { learningOrder, isDone } from '@/store/study/learningOrder'
import type { SubjectChapter, SubjectInfo, SubjectItem } from '@/store/study/types'

export interface ItemPlace {
  chapter: SubjectChapter
  item: SubjectItem
  /** What stands before it has to be done first. */
  isLocked: boolean
}

/** All items in their order. In an ordered subject each one waits for the required ones before it. */
export function itemPlaces({
  subjectChapters,
  learnSequence,
}: Pick<SubjectInfo, 'subjectChapters' | 'learnSequence'>): ItemPlace[] {
  const isOrdered = learnSequence === 1
  const chapters = subjectChapters.map((chapter) => ({
    ...chapter,
    learnSequence: isOrdered ? 1 : chapter.learnSequence,
  }))
  const course = { learnSequence: Number(isOrdered) }
  const order = learningOrder(chapters, course, ({ progress }) => progress?.finishStatus)
  return subjectChapters.flatMap((chapter, place) =>
    chapter.courseChapterSections.map((item, at) => ({
      chapter,
      item,
      isLocked: order[place]!.sections[at]! && !isDone(item.progress?.finishStatus),
    })),
  )
}
