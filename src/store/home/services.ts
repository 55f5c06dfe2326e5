/*
 * Gathers actions of the home store that deal with the back end and the native side.
 * `getSettingConfig` fetches the organisation's rules and hands each to its own function, which
 * commits it or passes it to a plugin. A live session is entered in steps: `goGenseeInspect`
 * checks that it is ready, `enterLive` asks for access and notes the member's part in the state,
 * and `openRoom` picks the screen from the answer. The rest reads recordings, share texts and
 * files, and sends feedback and lottery codes.
 */
import activityAPI from '@/api/activity'
import { indexApi } from '@/api/home'
import loginAPI from '@/api/login'
import { failureText, messageBox, toast, toastFailure } from '@/commons/feedback'
import { getLocalBackendUrl } from '@/commons/globalMethods'
import { type ErrorBody, type Fields, type HttpFailure, http } from '@/commons/http'
import { startPlugin } from '@/commons/plugin/plugins'
import { type SessionRecord, rootVm } from '@/commons/setVm'
import { loadTexts, texts } from '@/i18n'
import { keep, kept } from '@/platform/storage'
import { logged } from '../logged'
import { masked } from '../masked'
import type { ShareTemplate } from '../comment/store'
import type { HomeContext } from './types'
import type { Page } from '../records'

/** Applies the organisation's rules, each as it comes. One that doesn't come changes nothing. */
export async function getSettingConfig(
  { commit, dispatch }: HomeContext,
  { id: organizationId }: { id: string },
): Promise<void> {
  const rules: [key: string, apply: (value: string) => void][] = [
    ['PREVENT_SCREENSHOT_CONFIG', guardScreen],
    ['REWARD_RULE_CONFIG', (value) => commit('SET_REWARD', value ? JSON.parse(value) : {})],
    ['SHARE_CONFIG', (value) => commit('SHARE_CONFIG', value && JSON.parse(value))],
    ['APP_HEADER_CONFIG', colourStatusBar],
  ]
  // The requests start together and none is awaited, so the action resolves before the rules are
  // in, and they apply in the order their answers arrive.
  for (const [key, apply] of rules) {
    // Applying happens inside the chain, so an error thrown by `apply`, as from text that isn't
    // JSON, ends in the same catch and leaves the other rules alone.
    const applied = dispatch('getRuleConfig', { key, organizationId }).then(({ value }) =>
      apply(value),
    )
    logged(key, applied).catch(() => {})
  }
}

interface ScreenRule {
  enablePrevent?: string | number
  appscreen?: string | number
  watermarkText?: string
  vedioMethod?: string
}

/** The native side keeps screenshots off and draws the watermark. */
function guardScreen(value: string): void {
  // Kept before the member is looked up, so the rule is stored even when nobody is signed in.
  keep('COURSE_WATERMAKING', value)
  const rule = JSON.parse(value) as ScreenRule
  const member = kept<SessionRecord>('localStorage_cache_user_data')?.currentUser
  if (!member) return
  const mark = {
    ...rule,
    text: rule.watermarkText,
    vedioMethod: rule.vedioMethod || undefined,
    defaultText: `${member.fullName}-${member.organization?.name ?? ''}`,
  }
  // `Number` takes both 1 and '1'. Both settings must be 1; one that is missing becomes NaN and
  // leaves the guard off.
  const isGuarded = Number(rule.enablePrevent) === 1 && Number(rule.appscreen) === 1
  keep('enablePrevent', String(isGuarded))
  startPlugin('enablePrevent', { androidParams: [isGuarded] })
  const params: [string, string] = [JSON.stringify(mark), getLocalBackendUrl()]
  startPlugin('setWaterMask', { androidParams: params, iosParams: params })
}

function colourStatusBar(value: string): void {
  // Only the exact text '0' gives true; an empty value gives false.
  const params: [darkText: boolean] = [value === '0']
  startPlugin('statusbarColor', { androidParams: params, iosParams: params })
}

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

/** The one way into a live session. Rejects, once the member has read why, where no room opens. */
export async function goGenseeInspect(context: HomeContext, entry: LiveEntry): Promise<LiveAccess> {
  const url = `${activityAPI.genseeCreateDetail}/${entry.id}`
  // The toast tells the member, and throwing again keeps the caller from going on without a
  // status.
  const { genseeStatus } = await http.get<{ genseeStatus: number }>(url).catch((failure) => {
    void toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError)
    throw failure
  })
  // 3 is the one status that leads into the room; after any other the function throws.
  if (genseeStatus === 3) return enterLive(context, entry)
  const message = { 0: '直播创建中', 1: '直播创建中', 4: '直播创建失败' }[genseeStatus]
  if (message) await messageBox({ title: '温馨提示', message, confirm: '确定' })
  throw new Error(`live session not ready: ${genseeStatus}`)
}

async function enterLive(context: HomeContext, entry: LiveEntry): Promise<LiveAccess> {
  const { state, commit } = context
  commit('MASK')
  let access: LiveAccess
  try {
    access = await http.post<LiveAccess>(activityAPI.access, { genseeId: entry.id })
  } catch (failure) {
    // The mask comes down before the message box, which would otherwise open while it is up.
    lower()
    const { errorCode } = (failure as HttpFailure).body
    if (errorCode !== undefined) {
      const reason = await failureText(failure)
      await notice(reason || texts.componentsStrings.componentsStatusComponentsLoadError)
    }
    throw failure
  }
  lower()
  // Set before `openRoom`, which reads both values from the state for the room's query. An id
  // given by the entry wins over the one from the back end.
  state.genseeUid = entry.spectatorUId || access.uid || ''
  // The entry can only take the role away: left out, the back end's answer counts; false makes a
  // spectator of a lecturer; true doesn't make a lecturer of a spectator.
  state.isLecturer = entry.isLecturer !== false && Boolean(access.isLecturer)
  await openRoom(context, entry, access)
  return access

  function lower() {
    commit('UNMASK')
    rootVm.loaded = false
  }
}

async function openRoom(
  { state }: HomeContext,
  { id, shareFrom = '', isReplace }: LiveEntry,
  { supplyType, playTerminal }: LiveAccess,
): Promise<void> {
  // `replace` puts the room in the current screen's place in the history, so going back skips that
  // screen; `push` returns to it.
  const open = (path: string, query = {}) =>
    rootVm.$router[isReplace ? 'replace' : 'push']({ path, query })
  // A missing `supplyType` is treated like 0 and opens the webcast.
  if (!supplyType) {
    await open(`/activity/gensee/${id}`)
  } else if (supplyType === 2) {
    await open(`/activity/genseeQN/${id}`, {
      uid: state.genseeUid,
      playTerminal: playTerminal || 0,
      isLecturer: String(state.isLecturer),
      shareFrom,
    })
  } else if (supplyType === 1) {
    // The texts have to be loaded before `homeGenseeGoPc` is read from them.
    await loadTexts()
    void notice(texts.homeStrings.homeGenseeGoPc)
  }
}

const notice = (message: string) => messageBox({ title: texts.commonsStrings.notice, message })

/**
 * The id is appended directly, so the address must already end with whatever separates the two.
 */
export const getGenseeDetailDatas = (_: HomeContext, id: string): Promise<Fields> =>
  http.get(activityAPI.genseeDetail + id)

/** The recordings of a live session. */
export const getDemandDatas = (
  _: HomeContext,
  asked: { id: string; page: number; pageSize: number },
): Promise<Page<Fields>> => http.get(activityAPI.getDemandDatas, asked)

/** Counts one look at a recording. */
export const demandCount = (_: HomeContext, form: Fields): Promise<unknown> =>
  http.post(activityAPI.demandCountUrl, form)

/** The organisation's share texts by their code. */
export async function getShareTemplate({
  dispatch,
}: HomeContext): Promise<Record<string, ShareTemplate>> {
  const id = rootVm.global.currentUser?.rootOrganization?.id
  try {
    const templates = await dispatch('componentsShareTempUrl', id)
    // Should two templates share a code, the later one wins.
    return Object.fromEntries(templates.map((template) => [template.code, template]))
  } catch (failure) {
    const { message } = (failure as { body?: ErrorBody }).body ?? {}
    console.warn('share templates:', message ?? failure)
    // The back end's own message becomes the error's text, with the first failure as its cause;
    // without such a message the failure is passed on unchanged.
    throw message ? new Error(message, { cause: failure }) : failure
  }
}

/** Sends the member's feedback and leaves its screen. What wasn't sent waits there for the next time. */
export async function feedBackResult({ commit }: HomeContext, form: Fields): Promise<unknown> {
  const leave = () => {
    commit('UNMASK')
    const { $router } = rootVm
    // Goes back only from the feedback screen itself. A member who left it while the request ran
    // would otherwise be taken off another screen.
    if ($router.currentRoute.value.name === 'feedBack') $router.back()
  }
  commit('MASK')
  try {
    const reply = await logged('feedback', http.post(indexApi().homeSaveUserBackDatas, form))
    // The draft is cleared only after the back end has answered; a failed request skips this and
    // the next line.
    commit('HOME_SET_FEED_BACK_VALUE', '')
    commit('HOME_SET_FEED_BACK_IMG_VALUE', [])
    await loadTexts()
    void toast(texts.homeStrings.homeSubmitSuccess)
    return reply
  } catch (failure) {
    void toast(texts.componentsStrings.commitCommentFailed)
    throw failure
  } finally {
    // Runs on success and failure alike, so the mask never stays up.
    leave()
  }
}

/** Hands in a scanned lottery code. */
export const homeGetLottery = (context: HomeContext, form: Fields): Promise<Fields> =>
  masked(context, () => logged('lottery', http.post<Fields>(indexApi().homeLottery, form)))

/** The record of an attached file. */
export const getLookWorkFile = (context: HomeContext, id: string): Promise<Fields> =>
  masked(context, () => logged('file', http.get<Fields>(`${loginAPI.fileUrl}/${id}`)))
