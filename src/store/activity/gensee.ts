import type { Id } from '../records'
import { parsedJson } from '@/platform/json'
import { lazily } from '../lazily'

/** As whom one is in a live session. Only the back end's access reply says so, never an address. */
export interface EnteredLive {
  id: string
  /** The viewer's id in the room. */
  uid: string
  isLecturer: boolean
  /** 2: in-house room; 0: webcast. */
  supplyType: number
  playTerminal: number
  /** Came through an invitation for outsiders: has no session, or doesn't use it here. */
  isSpectator: boolean
}

const GUEST = 'live_guest'

/** As whom a guest was in the session before the page was loaded anew. */
export function guestOf(id: string): string | undefined {
  const kept = parsedJson<EnteredLive>(sessionStorage.getItem(GUEST) ?? 'null')
  return kept?.id === id ? kept.uid : undefined
}

export const forgetGuest = () => sessionStorage.removeItem(GUEST)

const state = {
  needMobilePublish: false,
  /** The session entered last in this run of the client. */
  entered: null as EnteredLive | null,
}
type State = typeof state

export interface LiveJoinLinks {
  insiderUrl: string
  outsideUrl: string
}

/** What a member rates, in tenths of a ten-point score. */
export interface LiveRating {
  businessId: Id
  businessType: Id
  score: number
}

export const gensee = {
  state,
  mutations: {
    SET_NEED_MOBILE_PUBLISH(gensee: State, isNeeded: boolean) {
      gensee.needMobilePublish = isNeeded
    },
    SET_ENTERED_LIVE(gensee: State, entered: EnteredLive) {
      gensee.entered = entered
      if (entered.isSpectator) sessionStorage.setItem(GUEST, JSON.stringify(entered))
      else forgetGuest()
    },
  },
  actions: lazily(() => import('./genseeActions'), {
    getScore: 0,
    submitScore: 0,
    getStudentBusiness: 0,
    relativeGensees: 0,
    genseeReview: 0,
    getSubStatus: 0,
    submitSub: 0,
    submitCancelSub: 0,
    getTags: 0,
    getCollect: 0,
    delCollect: 0,
    saveCollect: 0,
    getGenseeLoadTop: 0,
    establishGensee: 0,
    editGensessById: 0,
    attendeeJoinUrl: 0,
    secretKeyCheck: 0,
    getGenseeJoinUrl: 0,
    getGenseeJoinId: 0,
    liveRtcInfo: 0,
    getExamInfo: 0,
  }),
}
