import { type Id, sameId } from '@/store/records'
import { isDone } from '@/store/study/learningOrder'
import type { SubjectChapter, SubjectItem } from '@/store/study/types'

export interface Level extends SubjectItem {
  pass: boolean
  /** From the bottom of the map, across all chapters. */
  place: number
}

export interface Stage {
  id: Id
  name: string
  place: number
  /** The member has come this far. */
  isActive: boolean
  /** Top of the map first. */
  courseChapterSections: Level[]
  /** What is offered beside the way. */
  popupList: SubjectItem[]
  /** Its levels are passed in their order, whatever holds for the others. */
  isOrdered: boolean
}

export interface LevelMap {
  /** Top of the map first. */
  list: Stage[]
  total: Level[]
  passNumber: number
  /** The level that the member stands before; none when all are passed. */
  curSection?: Level | undefined
}

const isRequired = ({ required }: SubjectItem) => required === 1
export const isPassed = ({ progress }: SubjectItem): boolean => isDone(progress?.finishStatus)

const fromTop = <T>(list: T[]): T[] => list.map((_, index) => list.at(-1 - index)!)

/** Required items are levels, electives are extras. Where nothing is required, all are levels. */
export function levelMap(chapters: SubjectChapter[]): LevelMap {
  const hasRequired = chapters.some((chapter) => chapter.courseChapterSections.some(isRequired))
  const isLevel = (item: SubjectItem) => !hasRequired || isRequired(item)

  let place = 0
  const stages = chapters.map((chapter, at) => ({
    id: chapter.id,
    name: chapter.name,
    place: at + 1,
    courseChapterSections: chapter.courseChapterSections
      .filter(isLevel)
      .map((item): Level => ({ ...item, pass: isPassed(item), place: ++place })),
    popupList: chapter.courseChapterSections.filter((item) => !isLevel(item)),
    isOrdered: chapter.learnSequence === 1,
  }))
  const total = stages.flatMap((stage) => stage.courseChapterSections)
  const curSection = total.find(({ pass }) => !pass)
  const reached = curSection
    ? stages.findIndex((stage) => stage.courseChapterSections.includes(curSection))
    : stages.length
  return {
    list: fromTop(
      stages.map((stage, at) => ({
        ...stage,
        isActive: at <= reached,
        courseChapterSections: fromTop(stage.courseChapterSections),
      })),
    ),
    total,
    passNumber: total.filter(({ pass }) => pass).length,
    curSection,
  }
}

/**
 * The level that has to be passed before this item opens, by no address sooner: nothing for extras. Where the
 * subject isn't learnt in order, a chapter may be.
 */
export function barrierOf(
  { list, total, curSection }: LevelMap,
  { id }: SubjectItem,
  isOrdered: boolean,
): Level | undefined {
  const level = total.find((one) => sameId(one.id, id))
  if (!level || level.pass) return undefined
  const stage = list.find((one) => one.isOrdered && one.courseChapterSections.includes(level))
  const next = isOrdered ? curSection : stage?.courseChapterSections.findLast(({ pass }) => !pass)
  return next === level ? undefined : next
}

/** The digits of a number on the map, at least two. */
export const getNumber = (place: number): string[] => [...String(place).padStart(2, '0')]

/** Chapters whose last open level has been passed since. */
export function finishedSince(before: LevelMap, now: LevelMap): Stage[] {
  const isFinished = (stage?: Stage) =>
    Boolean(stage?.courseChapterSections.length) &&
    stage!.courseChapterSections.every(({ pass }) => pass)
  return now.list.filter(
    (stage) => isFinished(stage) && !isFinished(before.list.find(({ id }) => id === stage.id)),
  )
}
