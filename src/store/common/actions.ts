import { rootVm } from '@/commons/setVm'
import type { ExternalActivity } from '../activity/home'
import type { Context } from '../types'

interface BusinessLink extends Partial<ExternalActivity> {
  type: number
  id: string
}

interface Edit {
  mutation: string
  value: unknown
}

export const common = {
  state: {},
  actions: {
    /** Opens the object that a business type and an id name. */
    async gotoLinkBybusinessType({ commit, dispatch }: Context, link: BusinessLink): Promise<void> {
      const { type, id } = link
      commit('MASK')
      const entries: Partial<Record<number, () => Promise<unknown>>> = {
        1: () => dispatch('validateCourseInfo', { courseId: id }),
        3: () => dispatch('before_exam', { id }),
        4: () => dispatch('research_activity_access', { researchQuestionaryId: id }),
        6: () => dispatch('goGenseeInspect', { id }),
        7: () => dispatch('before_exam', { id }),
      }
      const opened = entries[type]?.()
      commit('UNMASK')
      if (opened) {
        await opened
        return
      }
      if (link.subjectType === 3) {
        await dispatch('gotoEexternalActivity', link)
        return
      }
      const path = { 2: '/study/subject/detail/', 5: '/classdetails/' }[type]
      if (path) await rootVm.$router.push(path + encodeURIComponent(id))
    },

    /** Lets a screen change any module's state through a dispatch. */
    async editMutation({ commit }: Context, { mutation, value }: Edit): Promise<void> {
      ;(commit as (name: string, payload: unknown) => void)(mutation, value)
    },
  },
}
