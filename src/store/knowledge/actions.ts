/*
 * Reads the knowledge library: its paged list, single items, categories, downloads and ratings.
 * `loadKnowledge` turns the member's choices in the state into a query and dispatches
 * `getKnowledgeList`, which writes the rows, while `loadKnowledge` itself keeps the page number,
 * the loading mark and the failure mark. Both drop answers that a later call has overtaken, each
 * under a key of its own. Opening an item fetches its record first and moves on only if the member
 * is still on the same screen.
 */
import knowledgeAPI from '@/api/knowledge'
import { askList } from '../askList'
import { sysAPI } from '@/api/sys'
import { failureText, messageBox } from '@/commons/screen/feedback'
import { goneText, sayFailure } from '@/commons/screen/sayFailure'
import { type Fields, http } from '@/commons/network/http'
import { type CurrentUser, rootVm } from '@/commons/session/setVm'
import { addressOf } from '../addressOf'
import { existing } from '../existing'
import { latest } from '../latest'
import { masked } from '../masked'
import { FOR_GOOD, createOwnDeeds } from '../own/ownDeeds'
import { listOf, newRows, readPage } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import type { KnowledgeState } from './store'
import type { KnowledgeCategory, KnowledgeItem } from './types'

type KnowledgeContext = Context<KnowledgeState>

interface KnowledgePage {
  items?: KnowledgeItem[]
  recordCount?: number
}

/** A page of the list: the first one replaces it, later ones follow behind. */
export async function getKnowledgeList(
  { state }: KnowledgeContext,
  query: Fields & { page: number | string },
): Promise<KnowledgePage> {
  // Must be taken before the request, as it marks this call as the latest one for the list.
  const isWanted = latest('knowledge')
  const reply = await http.get<KnowledgePage>(knowledgeAPI.knowledgeFront, query)
  if (!isWanted()) return reply
  // The page may come as text, so "1" has to count as the first page too.
  const known = Number(query.page) === 1 ? [] : state.knowledgeList
  state.knowledgeList = [...known, ...newRows(known, listOf(reply))]
  return reply
}

const PAGE_SIZE = 20

/**
 * Reads the list under the member's choices: "again" from its top, all that is "shown" of it, "more" of it, or
 * "anew" for other choices, of which nothing of the former answer stays.
 */
export async function loadKnowledge(
  { state, dispatch }: KnowledgeContext,
  way: 'again' | 'shown' | 'more' | 'anew',
): Promise<void> {
  // A key apart from that of `getKnowledgeList`: this one guards the reading marks, the other one
  // the rows.
  const isWanted = latest('knowledgePage')
  const { knowledgeReading: reading, searchKnowledgeOrderBy: orderBy } = state
  const page = way === 'more' ? reading.page + 1 : 1
  // The other ways keep the old rows on the screen until the answer is there.
  if (way === 'anew') state.knowledgeList = []
  Object.assign(reading, { isLoading: true, hasFailed: false })
  try {
    // To refresh all that is shown, one large first page is read: with three pages shown, page 1
    // is asked for with a size of 60. The other ways give 0 here and keep the size of 20.
    const shown = way === 'shown' ? Math.max(reading.page, 1) : 0
    const wanted = { page, pageSize: PAGE_SIZE * (shown || 1) }
    const reply = await dispatch('getKnowledgeList', {
      ...wanted,
      orderType: orderBy,
      clientType: 2,
      type: state.searchKnowledgeType || undefined,
      categoryId: state.categoryId || undefined,
    })
    // After a refresh that came back short, the page is worked out from `next`: 45 gives page 2,
    // so "more" goes on with page 3. Rounding down makes pages overlap rather than leave a gap,
    // and the page is never below 1.
    const { isLast, isWhole, next } = readPage(reply, wanted)
    if (!isWanted()) return
    // A server may send fewer rows than were asked for at once.
    const read = shown
      ? { page: isWhole ? shown : Math.max(Math.floor(next / PAGE_SIZE), 1), isLast: isWhole }
      : { page, isLast }
    // Records the order that this answer was read in, taken before the wait, as the member may
    // have chosen another since.
    Object.assign(reading, { orderBy, ...read })
  } catch (failure) {
    // The failure of an overtaken reading is swallowed, so it neither marks the newer one as
    // failed nor reaches the caller.
    if (!isWanted()) return
    reading.hasFailed = true
    throw failure
  } finally {
    // Runs after the early returns as well; an overtaken reading must leave the mark to the one
    // still under way.
    if (isWanted()) reading.isLoading = false
  }
}

/** Opens an item, or says why the member may not see it. */
export async function validateKnowledgeInfo(
  context: KnowledgeContext,
  { knowledgeId }: { knowledgeId: string },
): Promise<void> {
  // Remembers where the member is now. It is asked again after each wait, so that neither the item
  // nor a message turns up on another screen.
  const isHere = staying()
  try {
    await masked(context, async () => {
      const { id, auditStatus } = await getKnowledgeInfo(context, knowledgeId)
      if (!isHere()) return
      const name = 'knowledge-detail-index'
      await rootVm.$router.push({ name, params: { id }, query: { auditStatus } })
    })
  } catch (failure) {
    // The text of the refusal comes first, then that for an item that has gone; with neither,
    // `sayFailure` takes over. The failure is not thrown on, so callers can't tell from the result
    // whether the item opened.
    const message = (await failureText(failure)) || (await goneText(failure))
    if (!isHere()) return
    if (message) void messageBox({ message })
    else await sayFailure(failure)
  }
}

export const getKnowledgeInfo = async (_: KnowledgeContext, id: string): Promise<KnowledgeItem> =>
  existing(await http.get(addressOf(knowledgeAPI.knowledgeFront, id)))

export async function getKnowledgeFirstList({ state }: KnowledgeContext): Promise<void> {
  const categories = await askList<KnowledgeCategory>(knowledgeAPI.knowledgefirst)
  state.knowledgeFirstList = listOf(categories)
}

export const getKnowledgeChildren = (
  _: KnowledgeContext,
  { parentId }: { parentId: string },
): Promise<KnowledgeCategory[]> => askList(knowledgeAPI.knowledgechildren, { parentId })

/** Loads the organisation's categories. A failure leaves those that are there. */
export async function getKnowledgeCategory(
  { commit }: KnowledgeContext,
  { currentUser }: { currentUser?: CurrentUser | undefined },
): Promise<void> {
  // Without a user both ids are undefined.
  const params = {
    companyId: currentUser?.companyOrganization?.id,
    rootOrganizationId: currentUser?.rootOrganization?.id,
  }
  try {
    const body = await askList<KnowledgeCategory>(knowledgeAPI.knowledgeCategory, params)
    commit('SET_KNOWLEDGE_CATEGORY', { categories: body })
  } catch (failure) {
    // The action still resolves after a failure, so callers go on with the former categories.
    console.warn('knowledge-category:', (failure as Error).message)
  }
}

/** The record of a stored file. */
export const getEnclosureFile = (context: KnowledgeContext, id: string): Promise<Fields> =>
  masked(context, () => http.get(addressOf(knowledgeAPI.askfile, id)))

/**
 * Noted by `setKnowledgeDownCount` and looked up by `getJudgeDownload`, which asks the server only
 * if nothing is noted for the item.
 */
const downloads = createOwnDeeds<{ isPaid: boolean }>('download', FOR_GOOD)

/** Whether the member has downloaded the item before. */
export const getJudgeDownload = async (
  _: KnowledgeContext,
  knowledgeId: string,
): Promise<unknown> =>
  downloads.of(knowledgeId)?.isPaid ??
  http.get(knowledgeAPI.judegKnowledgeDownload, { knowledgeId })

/** The member's balance of points. */
export const getKnowledgeGrade = (_: KnowledgeContext): Promise<{ totalScore: number }> =>
  http.get(sysAPI().integralGrade)

/** Counts one download. */
export async function setKnowledgeDownCount(_: KnowledgeContext, id: string): Promise<void> {
  await http.tell(addressOf(knowledgeAPI.knowledgeDownloadUrl, id))
  // Comes after the count was sent, so a download whose request failed is not noted.
  downloads.note(id, { isPaid: true })
}

export const getKnowledgeScore = (_: KnowledgeContext, id: string): Promise<Fields> =>
  http.get(addressOf(knowledgeAPI.scoreUrl, id))

/**
 * The id goes into the address and is kept out of the body, which holds the remaining fields.
 */
export const setKnowledgeScore = (
  _: KnowledgeContext,
  { id, ...rating }: Fields & { id: string },
): Promise<unknown> => http.put(addressOf(knowledgeAPI.knowledgeScoreUrl, id), rating)
