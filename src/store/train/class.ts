import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

export const class_store = {
  state: {},
  actions: {
    before_goto_class(
      _context: Context,
      _class: { key: { id: string; isTeacher?: boolean; isLecturer?: boolean } },
    ): Promise<void> {
      return notBuilt()
    },
  },
}
