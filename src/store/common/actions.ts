import { allScreens } from '@/commons/links/allScreens'
import { type ObjectKind, businessKinds, openObject } from '@/commons/links/objectKinds'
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

/** Courses, exams and the like stay what they are, whatever subject they are listed with. */
const CHECKED: (ObjectKind | undefined)[] = ['course', 'exam', 'questionnaire', 'live']

export const common = {
  state: {},
  actions: {
    /** Opens the object that a business type and an id name. */
    async gotoLinkBybusinessType({ commit, dispatch }: Context, link: BusinessLink): Promise<void> {
      const { type, id } = link
      const subjectType = Number(link.subjectType)
      const isGame = type === 2 && subjectType === 2
      const kind = isGame ? 'levelMap' : businessKinds[type]
      const isExternal = subjectType === 3 && !CHECKED.includes(kind)
      commit('MASK')
      const opened = kind && !isExternal && openObject(kind, id)
      commit('UNMASK')
      if (!isExternal) return void (await opened)
      await allScreens()
      await dispatch('gotoEexternalActivity', link)
    },

    /** Lets a screen change any module's state through a dispatch. */
    async editMutation({ commit }: Context, { mutation, value }: Edit): Promise<void> {
      ;(commit as (name: string, payload: unknown) => void)(mutation, value)
    },
  },
}
