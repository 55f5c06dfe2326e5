import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

const state = { courseInfo: { id: '' }, subjectInfo: { id: '' } }

export const study = {
  state,
  actions: {
    validateCourseInfo(
      _context: Context<typeof state>,
      _course: { courseId: string; type?: number; isRequired?: number; entrance?: string },
    ): Promise<void> {
      return notBuilt()
    },
  },
  modules: { course: { state: { courseRule: {} } }, subject: { state: {} } },
}
