import { subjectAPI } from '@/api/subject'
import type { Fields } from '@/commons/network/http'
import { askList } from '../askList'
import { type Id, listOf } from '../records'
import { figuresOf } from './chapters'
import { upToDate } from './ownProgress'
import { type ExamBrief, SectionType, type SubjectChapter, type SubjectItem } from './types'

/** The chapters of a subject with the member's progress. */
export async function askChapters(query: Fields & { courseId: Id }): Promise<SubjectChapter[]> {
  const chapters = await askList<SubjectChapter>(subjectAPI().subjectDetailUrl, query)
  return chapters.map((chapter) => ({
    ...chapter,
    courseChapterSections: listOf(chapter.courseChapterSections).map((item) => ({
      ...item,
      progress: upToDate(query.courseId, item.resourceId, item.progress),
    })),
  }))
}

/** How far the member has come with what stands in them. */
export const standingsOf = (chapters: SubjectChapter[]) =>
  chapters
    .flatMap((chapter) => chapter.courseChapterSections)
    .map(({ resourceId: id, progress }) => ({ id, finishStatus: progress?.finishStatus }))

/** A record behind an item: of an exam, a course, a questionnaire, a live session or homework. */
export interface Lookup extends ExamBrief {
  coverPath?: string
  description?: string
  avgScore?: number
  questionaryDetail?: string
  genseeDesc?: string
  genseeStatus?: number
}

const fields: Partial<Record<number, (record: Lookup) => Partial<SubjectItem>>> = {
  [SectionType.homework]: ({ coverPath, description = '' }) => ({
    coverId: coverPath,
    des: description,
  }),
  [SectionType.exam]: (record) => ({
    coverId: record.coverIdPath,
    ...figuresOf(record),
    des: record.examNotes ?? '',
  }),
  [SectionType.course]: ({ coverPath, avgScore = 0, description = '' }) => ({
    coverId: coverPath,
    avgScore,
    des: description,
  }),
  [SectionType.survey]: ({ coverPath, questionaryDetail = '' }) => ({
    coverId: coverPath,
    des: questionaryDetail,
  }),
  [SectionType.live]: ({ coverPath, avgScore = 0, genseeDesc = '', genseeStatus }) => ({
    coverId: coverPath,
    avgScore,
    des: genseeDesc,
    genseeStatus,
  }),
}

/** The item with what its record adds to it. */
export const merged = (item: SubjectItem, record: Lookup | undefined): SubjectItem => ({
  ...item,
  ...(record && fields[item.sectionType]?.(record)),
})
