import recognitionAPI from '@/api/recognition'
import { atFormSite } from '@/commons/addresses/formSite'
import { http } from '@/commons/network/http'
import { createOwnChange } from '../ownChange'
import type { Context } from '../types'
import type { Session } from '../sys/login'
import { askSession } from '../sys/startSession'

/** Whether the member has one, after a change. */
const faces = createOwnChange<boolean>('face')

/** Requests of face sign-in and of the member's face ID. `face` is what the native capture answers. */
export const recognition = {
  state: {},
  actions: {
    validateCompany(_: Context, query: { companyName: string }): Promise<{ found?: boolean }> {
      return atFormSite.get(recognitionAPI.validateCompany, query)
    },
    faceLogin(_: Context, fields: { companyName: string; face: string }): Promise<Session> {
      return askSession(recognitionAPI.faceLogin, fields)
    },
    async getFace(_: Context): Promise<{ exists?: boolean }> {
      const exists = faces.of('own')
      return exists === undefined ? http.get(recognitionAPI.getFace) : { exists }
    },
    validatePassword(_: Context, fields: { password: string }): Promise<{ result?: boolean }> {
      return http.put(recognitionAPI.validatePassword, fields)
    },
    async addUpdateFace(_: Context, fields: { face: string }): Promise<void> {
      await http.put(recognitionAPI.addUpdateFace, fields)
      faces.note('own', true)
    },
    async deleteFaceid(_: Context): Promise<void> {
      await http.tell(recognitionAPI.deleteFaceid)
      faces.note('own', false)
    },
  },
}
