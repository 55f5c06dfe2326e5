import activityAPI from '@/api/activity'
import { failureText, messageBox, toastFailure } from '@/commons/screen/feedback'
import { goneText } from '@/commons/screen/sayFailure'
import { type Fields, type HttpFailure, http } from '@/commons/network/http'
import { switchedSite } from '@/commons/addresses/switchedSite'
import { rootVm } from '@/commons/session/setVm'
import { settings } from '@/commons/session/settings'
import { loadTexts, texts } from '@/i18n'
import type { EnteredLive } from '../activity/gensee'
import type { LiveRecord, LiveSessionDetail } from '../activity/genseeTypes'
import { askAmongMany } from '../askAmongMany'
import { existing } from '../existing'
import { latest } from '../latest'
import { masked } from '../masked'
import { CROWDED, patiently } from '../patience'
import type { Id, Page } from '../records'
// A tap on the home page can come before the store module of live sessions has.
import '../screenModules'
import { staying } from '../staying'
import type { HomeContext } from './types'

export interface LiveEntry {
  id: string
  spectatorUId?: string
  isLecturer?: boolean
  shareFrom?: string
  /** The room takes the place of the current screen. */
  isReplace?: boolean
}

/** The back end's leave to enter. `supplyType` 2: in-house room; 1: on a PC only; 0: webcast. */
export interface LiveAccess {
  uid?: string
  isLecturer?: boolean
  supplyType?: number
  playTerminal?: number
}

/** The returned check throws once the member has gone on, to another screen or another session. */
function staysFor(): () => void {
  const isLatest = latest('live entry')
  const isHere = staying()
  return () => {
    if (!isLatest() || !isHere()) throw new Error('the member has gone on')
  }
}

/** A session begins for all at once: a server that refuses some of them is asked again as long as they stay. */
const askInCrowd = <T>(url: string, form?: Fields): Promise<T> =>
  patiently(() => askAmongMany<T>(url, form), staying(), CROWDED)

async function toastEntryFailure(failure: unknown): Promise<void> {
  const { componentsStatusComponentsLoadError } = texts.componentsStrings
  await toastFailure(failure, (await goneText(failure)) || componentsStatusComponentsLoadError)
}

/** The one way into a live session. Rejects, once the member has read why, where no room opens. */
export async function goGenseeInspect(context: HomeContext, entry: LiveEntry): Promise<LiveAccess> {
  const checkStay = staysFor()
  const url = `${activityAPI.genseeCreateDetail}/${entry.id}`
  const asked = masked(context, () => askInCrowd<{ genseeStatus?: number }>(url).then(existing))
  const detail = await asked.catch((failure) => {
    checkStay()
    void toastEntryFailure(failure)
    throw failure
  })
  checkStay()
  // Where it isn't told, the leave to enter decides.
  const genseeStatus = detail.genseeStatus ?? 3
  if (genseeStatus === 3) return enterLive(context, entry, checkStay)
  await loadTexts()
  const { title, creating, failed, confirm } = texts.liveStrings.notReady
  const message = { 0: creating, 1: creating, 4: failed }[genseeStatus]
  if (message) await messageBox({ title, message, confirm })
  throw new Error(`live session not ready: ${genseeStatus}`)
}

/** A member whom the session isn't for comes in by its key, as a guest: their own session would keep them out. */
const asWhom = ({ spectatorUId }: LiveEntry) =>
  spectatorUId && rootVm.$store.state.login.isLogin
    ? { site: switchedSite(settings().global.hostName) }
    : undefined

async function enterLive(
  context: HomeContext,
  entry: LiveEntry,
  checkStay: () => void,
): Promise<LiveAccess> {
  const { commit } = context
  const form = { genseeId: entry.id }
  const guest = asWhom(entry)
  commit('MASK')
  let access: LiveAccess
  try {
    access = await (guest
      ? http.post<LiveAccess>(activityAPI.access, form, guest)
      : askInCrowd<LiveAccess>(activityAPI.access, form))
  } catch (failure) {
    lower()
    checkStay()
    if ((failure as HttpFailure).body.errorCode === undefined) {
      void toastEntryFailure(failure)
      throw failure
    }
    const reason = await failureText(failure)
    await notice(reason || texts.componentsStrings.componentsStatusComponentsLoadError)
    throw Object.assign(failure as HttpFailure, { isTold: true })
  }
  lower()
  checkStay()
  const { spectatorUId } = entry
  const entered = {
    id: String(entry.id),
    uid: spectatorUId || access.uid || '',
    isLecturer: entry.isLecturer !== false && Boolean(access.isLecturer),
    supplyType: access.supplyType ?? 0,
    playTerminal: access.playTerminal || 0,
    isSpectator: Boolean(spectatorUId),
  }
  commit('SET_ENTERED_LIVE', entered)
  await openRoom(entered, entry)
  return access

  function lower() {
    commit('UNMASK')
    rootVm.loaded = false
  }
}

async function openRoom(
  { id, uid, isLecturer, supplyType, playTerminal }: EnteredLive,
  { shareFrom = '', isReplace }: LiveEntry,
): Promise<void> {
  const open = (path: string, query = {}) =>
    rootVm.$router[isReplace ? 'replace' : 'push']({ path, query })
  if (!supplyType) {
    await open(`/activity/gensee/${id}`)
  } else if (supplyType === 2) {
    await open(`/activity/genseeQN/${id}`, {
      uid,
      playTerminal,
      isLecturer: String(isLecturer),
      shareFrom,
    })
  } else if (supplyType === 1) {
    await loadTexts()
    void notice(texts.homeStrings.homeGenseeGoPc)
  }
}

const notice = (message: string) => messageBox({ title: texts.commonsStrings.notice, message })

interface DetailRequest {
  id: Id
  timeout?: number | undefined
  /** Nothing of it is known yet: the answer to an earlier try will do. */
  isFirst?: boolean
}

export function getGenseeDetailDatas(
  _: HomeContext,
  { id, timeout, isFirst }: DetailRequest,
): Promise<LiveSessionDetail> {
  const url = activityAPI.genseeDetail + id
  const detail = isFirst
    ? askInCrowd<LiveSessionDetail>(url)
    : http.get<LiveSessionDetail>(url, undefined, { timeout, once: true })
  return detail.then(existing)
}

/** The recordings of a live session. */
export const getDemandDatas = (
  _: HomeContext,
  asked: { id: Id; page: number; pageSize: number },
): Promise<Page<LiveRecord>> => http.get(activityAPI.getDemandDatas, asked)

/** Counts one look at a recording. */
export const demandCount = (_: HomeContext, form: Fields): Promise<unknown> =>
  http.post(activityAPI.demandCountUrl, form)
