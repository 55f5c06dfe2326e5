import { courseAPI } from '@/api/study'
import { type Fields, http } from '@/commons/network/http'
import { fromPlatform } from '../existing'
import { sameId, type Id } from '../records'
import type { Context } from '../types'
import type { CourseState } from './course'
import { sameCourse } from './opening'
import { mergeCounted } from './chapters'
import type { SectionProgress } from './types'

type CourseContext = Context<CourseState>

/** What a player tells of the study of one section. */
export interface StudyForm {
  courseId: Id
  sectionId: Id
  logId?: Id | undefined
  /** Seconds since the last post. */
  studyTime: number
  /** Seconds of a recording, pages of a document. */
  lessonLocation: number | string
  resourceTotalTime?: number | undefined
  /** The same study once more has the same one. */
  requestId?: string | undefined
}
type Counted = Partial<SectionProgress>

const isProgress = (answer: object): boolean =>
  ['resourceId', 'finishStatus', 'lessonLocation'].some((name) => name in answer)

async function post(context: CourseContext, url: string, form: StudyForm): Promise<Counted> {
  const { state, rootState } = context
  const isOpen = sameCourse(form.courseId)
  // The marks belong to the open course: study of an earlier one travels without them.
  const from = sameId(rootState.study.courseInfo.id, form.courseId) && Number(state.entrance)
  const marks = from ? { entrance: from, singleMark: state.uuid } : {}
  // The page may be closing. Nobody waits, and what is given up too early has to go again.
  const options = { keepalive: true, timeout: 60_000 }
  const answer = await http.post<Counted | null>(url, { ...form, ...marks }, options)
  const counted = fromPlatform(answer ?? {}, isProgress)
  try {
    context.commit('SET_LAST_COUNTED', { courseId: form.courseId })
    if (isOpen()) await mergeCounted(context, form.courseId, counted)
    else await context.dispatch('countSubjectItem', { ...form, counted })
  } catch (error) {
    // It has been counted all the same, and must not be sent again.
    console.warn('progress:', error)
  }
  return counted
}

export const commitVideoProgress = (context: CourseContext, form: StudyForm): Promise<Counted> =>
  post(context, courseAPI().videoProgressUrl, form)

export const commitDocProgress = (context: CourseContext, form: StudyForm): Promise<Counted> =>
  post(context, courseAPI().docProgressUrl, form)

export async function commitProgressUpdate(_: CourseContext, form: Fields): Promise<void> {
  await http.post(courseAPI().progressUpdate, form)
}

export async function workStartStudy(_: CourseContext, form: Fields): Promise<void> {
  await http.post(courseAPI().startStudyUrl, form)
}

/** Comes with the code of the posts: from then on they leave at once. */
export const readyToPost = (): Promise<void> => Promise.resolve()
