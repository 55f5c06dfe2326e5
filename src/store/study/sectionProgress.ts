import { courseAPI } from '@/api/study'
import { http } from '@/commons/network/http'
import { logged } from '../logged'
import { type Id, sameId } from '../records'
import { sectionsOf } from './chapters'
import type { CourseChapter, SectionProgress } from './types'

interface Question {
  courseId: Id
  /** When it was asked, in ms. */
  asked: number
  reply: Promise<SectionProgress[]>
}

function ask(courseId: Id, chapters: CourseChapter[]): Question {
  const resourceIds = sectionsOf(chapters).map(({ resourceId }) => resourceId)
  const form = { courseId, resourceIds: resourceIds.join(',') }
  const answer = http.post<SectionProgress[]>(courseAPI().courseProgressUrl, form)
  return { courseId, asked: performance.now(), reply: logged('course-section-progress', answer) }
}

/** So long may drawing a course take, in ms. */
const DRAWING = 5000
let ahead: Question | undefined

/** Asks for the progress of a course that is about to be shown: drawing it would hold the question up. */
export function askProgressAhead(courseId: Id, chapters: CourseChapter[] = []): void {
  if (!sectionsOf(chapters).length) return
  ahead = ask(courseId, chapters)
  ahead.reply.catch(() => {})
}

export function askProgress(courseId: Id, chapters: CourseChapter[]): Question {
  const known = ahead
  ahead = undefined
  const isFresh = known && performance.now() - known.asked < DRAWING
  return isFresh && sameId(known.courseId, courseId) ? known : ask(courseId, chapters)
}
