/*
 * Store actions that read and write subjects on the back end, each taking the context and at most
 * one payload. Plain lists go through askList, chapters with progress through askChapters, and the
 * rest straight through http. getFaceProgress works on chapters that have been read before, and
 * gameRegister alone uses its context, to run its request under masked.
 */
import { courseAPI } from '@/api/study'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { subjectAPI } from '@/api/subject'
import { failureText, messageBox } from '@/commons/screen/feedback'
import { type Fields, http } from '@/commons/network/http'
import { logged } from '../logged'
import { masked } from '../masked'
import type { Id, Page } from '../records'
import type { Context } from '../types'
import type { SubjectState } from './subject'
import { askChapters } from './subjectItems'
import {
  type CourseDetail,
  type RankedLearner,
  SectionType,
  type SubjectCard,
  type SubjectChapter,
  type Topic,
} from './types'

type SubjectContext = Context<SubjectState>

export const getSubjectList = (
  _: SubjectContext,
  { params }: { params: Fields },
): Promise<Page<SubjectCard>> => http.get(subjectAPI().subjectListUrl, params)

/** The progress of a web page among the items. */
export const commitSubjectUrl = (_: SubjectContext, form: Fields): Promise<Fields> =>
  http.post(subjectAPI().urlstatus, form)

export const getSubjectHotList = (_: SubjectContext): Promise<SubjectCard[]> =>
  askList(subjectAPI().subjectHotList, { limit: 5, publishClient: 2 })

export const getSubjectRankMore = (
  _: SubjectContext,
  query: Fields,
): Promise<Page<RankedLearner>> => http.get(subjectAPI().subjectRankMore, query)

export const getSubjectTopic = (_: SubjectContext, ids: string): Promise<Topic[]> =>
  askList(`${subjectAPI().topic}/ids`, { ids })

/** Has the back end bring its records of face-to-face classes up to date. */
export async function getFaceProgress(
  _: SubjectContext,
  chapters: SubjectChapter[],
): Promise<void> {
  const isFace = ({ sectionType }: { sectionType: number }) => sectionType === SectionType.face
  const [first] = chapters
  // An empty list, or chapters without a face-to-face item, ends here without a request. The ids
  // below come from the first chapter alone, so the list is expected to hold one subject.
  if (!first || !chapters.some((chapter) => chapter.courseChapterSections.some(isFace))) return
  const { courseId, versionId } = first
  const { faceProgress } = subjectAPI()
  // A failure is swallowed: the promise resolves all the same, and the caller can't tell whether
  // the update worked.
  await logged('face progress', http.get(faceProgress, { courseId, versionId })).catch(() => {})
}

export const getSubjectInfo = (_: SubjectContext, id: Id): Promise<CourseDetail> =>
  http.get(`${addressOf(courseAPI().courseDetailUrl, id)}?type=6`)

/**
 * One id serves as both course and version. The current time changes the query, so an answer
 * cached under an earlier one isn't matched.
 */
export const getSubjectProgress = (_: SubjectContext, id: Id): Promise<SubjectChapter[]> =>
  askChapters({ courseId: id, versionId: id, cache: Date.now() })

export const hasRegister = (_: SubjectContext, id: Id): Promise<Fields> =>
  http.get(addressOf(subjectAPI().hasRegister, id))

/** Registers the member for a level map. */
export async function gameRegister(context: SubjectContext, id: Id): Promise<Fields> {
  const form = { courseId: id, ifCountVisit: 0 }
  try {
    return await masked(context, () => http.post<Fields>(subjectAPI().registerSubjectUrl, form))
  } catch (failure) {
    // An empty text opens no box, but the failure is thrown again either way, so the caller still
    // sees the rejection.
    const message = await failureText(failure)
    if (message) await messageBox({ message })
    throw failure
  }
}

export const getSubjectType = (
  _: SubjectContext,
  id: Id,
): Promise<{ subjectType?: number; url?: string }> =>
  http.get(addressOf(subjectAPI().getSubjectType, id))
