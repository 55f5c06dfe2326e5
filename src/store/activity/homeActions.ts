/*
 * Builds the merged activity lists of the three phases, and opens activities and subjects of other
 * sites. A list asks its sources side by side and survives the failure of each of them, reporting
 * it beside the items. Opening goes in a fixed order: complete the link, check its host, register
 * the member, then jump. It stops without opening a page when a step fails or the member's wish
 * has been overtaken.
 */
import api from '@/api/activity'
import { jumpToUrl } from '@/commons/links/links'
import { failureText, toast, toastFailure, toastLoadFailure } from '@/commons/screen/feedback'
import { type Fields, type HttpFailure, http } from '@/commons/network/http'
import { webAddress } from '@/commons/addresses/addresses'
import { loadTexts, texts } from '@/i18n'
import { latest } from '../latest'
import { masked } from '../masked'
import { answered } from '../answered'
import { type Id, type Listed, readPage } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import {
  type ActivityItem,
  ActivityItemType,
  type ActivityList,
  type ExternalActivity,
  type WantedActivities,
} from './home'

/** In the order of the merged list. */
const SOURCES = [
  ['exam', ActivityItemType.exam],
  ['training', ActivityItemType.class],
  ['gensee', ActivityItemType.live],
  ['research', ActivityItemType.questionnaire],
  ['subject', ActivityItemType.external],
] as const

/** For this platform outside activities aren't meant. */
const DESKTOP = '1'

async function mergedList(
  phase: 'InProcessing' | 'NotStarted' | 'Complete',
  dataGroup: 0 | 1,
  { config, ...wanted }: WantedActivities,
): Promise<ActivityList> {
  // Flattens the settings into query names: `{ platform: '1' }` is sent as `config[platform]=1`.
  const settings = Object.entries(config).map(([name, value]) => [`config[${name}]`, value])
  const query: Fields = { ...wanted, ...Object.fromEntries(settings) }
  const failures: unknown[] = []
  // Starts true and can only turn false, as soon as one source reports more pages. A failed source
  // leaves it as it is, so it must be read together with `failures`.
  let isLast = true

  async function itemsOf([source, dataType]: (typeof SOURCES)[number]): Promise<ActivityItem[]> {
    const isLive = dataType === ActivityItemType.live
    // Live sessions are asked without the current time; the other sources get the query whole.
    const asked = isLive ? { ...query, currentTime: undefined } : query
    try {
      // The address is looked up by a joined name, such as `examNotStarted`, so the names in
      // `SOURCES` and the phases must match the keys of `api.home`.
      const address = api.home[`${source}${phase}`]
      const reply = await answered(http.get<Listed<ActivityItem>>(address, asked))
      const found = readPage(reply, wanted)
      isLast &&= found.isLast
      // `byST` keeps the received `startTime` even for outside activities, whose `startTime` is
      // then overwritten with `beginTime`.
      return found.items.map((item) => ({
        ...item,
        dataType,
        dataGroup,
        byST: item.startTime,
        ...(dataType === ActivityItemType.external && { startTime: item.beginTime }),
      }))
    } catch (failure) {
      // Caught here because a single rejection would make `Promise.all` drop the lists that did
      // arrive.
      failures.push(failure)
      return []
    }
  }

  const sources = SOURCES.filter(
    ([, type]) => type !== ActivityItemType.external || config.platform !== DESKTOP,
  )
  const lists = await Promise.all(sources.map(itemsOf))
  // `Promise.all` keeps the order of `sources`, whichever answers first. The two extra fields sit
  // on the array itself, so a copy made with `map`, `filter` or spread loses them.
  return Object.assign(lists.flat(), { isLast, failures })
}

export const getInProcessingDataList = (
  _: unknown,
  wanted: WantedActivities,
): Promise<ActivityList> => mergedList('InProcessing', 0, wanted)

/**
 * Shares group 1 with the completed list; only the phase tells the two requests apart.
 */
export const getComeUpDataList = (_: unknown, wanted: WantedActivities): Promise<ActivityList> =>
  mergedList('NotStarted', 1, wanted)

export const getCompleteDataList = (_: unknown, wanted: WantedActivities): Promise<ActivityList> =>
  mergedList('Complete', 1, wanted)

/** A page on a public site; names of a local network have no dot. */
function isPublicPage(url = ''): boolean {
  const host = webAddress(url)?.hostname ?? ''
  // Needs at least one dot between name parts: `wiki` fails, `wiki.test` passes. An address that
  // can't be read gives an empty host and fails too.
  return /^[\w-]+(\.[\w-]+)+$/.test(host)
}

/** Not every list says where an activity's page is, and whether the page may know who comes. */
async function completed(context: Context, link: ExternalActivity): Promise<ExternalActivity> {
  const { id, targetId, url, isOutSubject } = link
  // A type of 0 counts as known; only a missing or empty one doesn't.
  const hasType = (link.type ?? link.subjectType ?? '') !== ''
  // A missing type matters only if the address has a place for the token. Subjects are never
  // looked up.
  if (!isOutSubject || (url && (hasType || !url.includes('{token}')))) return link
  const lookUp = () => context.dispatch('getExternalActivityIds', { ids: [targetId || id] })
  const [found] = (await masked(context, lookUp)) as Partial<ExternalActivity>[]
  // If nothing was found the address stays empty, which the caller then turns down as not public.
  return { ...link, url: url || (found?.url ?? ''), type: found?.type ?? 0 }
}

/** Takes the member's part in an activity or a subject of another site, and opens its page. */
export async function gotoEexternalActivity(
  context: Context,
  known: ExternalActivity,
): Promise<void> {
  const isLatest = latest('external activity')
  const isHere = staying()
  // Asked again after the look-up and after the registration, since either may take long enough
  // for the member to move on.
  const isWanted = () => isLatest() && isHere()
  const link = await completed(context, known).catch((failure: unknown) => {
    if (isWanted()) void toastLoadFailure(failure)
  })
  if (!link || !isWanted()) return
  const { url = '', id, type, subjectType, isOutSubject } = link
  if (!isPublicPage(url)) {
    // The tip is read from these texts, so they are loaded first; a failed load doesn't keep the
    // toast from being called.
    await loadTexts().catch(() => {})
    return toast(texts.homeStrings.homeDiscoveryTips)
  }
  const register = isOutSubject ? registerActivity : registerSubject
  // A member who takes part already is not registered a second time.
  const isRegistered = link.isRegistered || (await register(context, link))
  if (!isRegistered || !isWanted()) return
  // Only these pages are told who comes; the place for the token is filled when the page opens.
  const isTold = Number(type) === 1 || Number(subjectType) === 3
  // Encoding the braces hides the place from whatever fills it: `?t={token}` becomes
  // `?t=%7Btoken%7D`.
  const address = isTold ? url : url.replaceAll('{token}', '%7Btoken%7D')
  void jumpToUrl(address, isOutSubject ? '外部活动' : '外部专题', String(id))
}

async function registerActivity(context: Context, link: ExternalActivity): Promise<boolean> {
  const register = () => context.dispatch('externalRegister', link.targetId || link.id)
  try {
    // `Number` lets `'200'` count like 200. Another answer gives false without a message, and the
    // page stays closed.
    return Number(await masked(context, register)) === 200
  } catch (failure) {
    await toastFailure(failure)
    return false
  }
}

async function registerSubject({ dispatch }: Context, link: ExternalActivity): Promise<boolean> {
  // The first id that isn't empty wins, in this order.
  const subjectId: Id = link.courseId || link.dataId || link.id
  try {
    return (await dispatch('registerSubject', { subjectId })) !== 'failed'
  } catch (failure) {
    // It has told the member itself what a server's refusal says.
    const isTold = (failure as HttpFailure).status !== 0 && (await failureText(failure)) !== ''
    // Speaks up only where the action had nothing to tell: status 0, or a failure without a text.
    if (!isTold) await toastLoadFailure(failure)
    return false
  }
}
