/** Completed, by the member or marked so by somebody. */
export const isDone = (finishStatus?: number | null): boolean =>
  finishStatus === 2 || finishStatus === 4

interface Chapter<Section> {
  /** 1: its sections are learnt in order. */
  learnSequence?: number | undefined
  courseChapterSections: Section[]
}

interface Course {
  /** 1: everything is learnt in order. */
  learnSequence?: number | undefined
}

export interface ChapterOrder {
  isLocked: boolean
  /** Whether each of its sections is closed. */
  sections: boolean[]
  /** In a free course, the place of the first required section that isn't done; else -1. */
  current: number
}

/**
 * What the learning order keeps closed: whatever stands behind the first required section that isn't
 * done, counted over an ordered course or within each chapter of a free one. Electives never block.
 */
export function learningOrder<Section extends { required?: number }>(
  chapters: Chapter<Section>[],
  course: Course,
  statusOf: (section: Section) => number | undefined,
): ChapterOrder[] {
  const isOrdered = course.learnSequence === 1
  let isReached = false
  return chapters.map(({ learnSequence, courseChapterSections }) => {
    if (!isOrdered) isReached = false
    const order: ChapterOrder = { isLocked: isOrdered, sections: [], current: -1 }
    for (const [place, section] of courseChapterSections.entries()) {
      order.sections.push(isReached && learnSequence === 1)
      if (isReached) continue
      order.isLocked = false
      isReached = section.required === 1 && !isDone(statusOf(section))
      if (isReached && !isOrdered) order.current = place
    }
    return order
  })
}

/** What keeps the member from opening a section; nothing for one that is open. */
export function closedBy(
  course: { learnSequence?: number | undefined },
  chapter: { learnSequence?: number | undefined; lockIcon?: boolean },
  section: { lockIcon?: boolean; finishStatus?: number },
  /** False until the member's progress has arrived. */
  isOrderKnown: boolean,
): 'chapter' | 'section' | 'progress' | undefined {
  if (isDone(section.finishStatus)) return undefined
  const isOrdered = course.learnSequence === 1 || chapter.learnSequence === 1
  if (isOrdered && !isOrderKnown) return 'progress'
  if (chapter.lockIcon) return 'chapter'
  return section.lockIcon ? 'section' : undefined
}
