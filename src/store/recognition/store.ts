/*
 * Sends the requests of face sign-in and face ID and keeps no state: each action hands its fields
 * on unchanged and returns the promise of the helper it calls, so the caller sees both the answer
 * and the failure.
 */
import recognitionAPI from '@/api/recognition'
import { atFormSite } from '@/commons/addresses/formSite'
import { http } from '@/commons/network/http'
import type { Context } from '../types'
import type { Session } from '../sys/login'
import { askSession } from '../sys/startSession'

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
    getFace(_: Context): Promise<{ exists?: boolean }> {
      return http.get(recognitionAPI.getFace)
    },
    // That the promise resolves doesn't say the password matched: the verdict is in `result`,
    // which may also be missing, so callers have to read it.
    validatePassword(_: Context, fields: { password: string }): Promise<{ result?: boolean }> {
      return http.put(recognitionAPI.validatePassword, fields)
    },
    addUpdateFace(_: Context, fields: { face: string }): Promise<unknown> {
      return http.put(recognitionAPI.addUpdateFace, fields)
    },
    deleteFaceid(_: Context): Promise<unknown> {
      return http.tell(recognitionAPI.deleteFaceid)
    },
  },
}
