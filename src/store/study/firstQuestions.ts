import { courseAPI } from '@/api/study'
import { http } from '@/commons/network/http'
import { logged } from '../logged'
import { type Id, listOf, sameId } from '../records'
import { sectionsOf } from './chapters'
import { upToDate } from './ownProgress'
import type { CourseChapter, SectionProgress } from './types'

interface Answer<T> {
  /** When it was asked for, in ms. */
  asked: number
  reply: Promise<T>
}

/** So long may it take to draw a course, in ms. */
const DRAWING = 5000

/** A question about a course that leaves before its screen is drawn, as that would hold it up. */
function question<About extends { courseId: Id }, T>(send: (about: About) => Promise<T>) {
  let ahead: (Answer<T> & { courseId: Id }) | undefined
  const ask = (about: About) => ({ asked: performance.now(), reply: send(about) })
  return {
    askAhead(about: About): void {
      ahead = { courseId: about.courseId, ...ask(about) }
      ahead.reply.catch(() => {})
    },
    ask(about: About): Answer<T> {
      const known = ahead
      ahead = undefined
      const isFresh = known && performance.now() - known.asked < DRAWING
      return isFresh && sameId(known.courseId, about.courseId) ? known : ask(about)
    },
  }
}

/** The answer names the section to go on with. */
export const registration = question(
  (form: { courseId: Id; type?: number | undefined; isRequired?: number | undefined }) =>
    logged(
      'registerStudy',
      http.post<{ currentResourceId?: Id } | null>(courseAPI().registerStudyUrl, form),
    ),
)

export const sectionProgress = question(
  async ({ courseId, chapters }: { courseId: Id; chapters: CourseChapter[] }) => {
    const resourceIds = sectionsOf(chapters).map(({ resourceId }) => resourceId)
    const form = { courseId, resourceIds: resourceIds.join(',') }
    const records = await logged(
      'course-section-progress',
      http.ask<SectionProgress[]>(courseAPI().courseProgressUrl, form),
    )
    return listOf(records).map((one) => upToDate(courseId, one.resourceId, one))
  },
)
