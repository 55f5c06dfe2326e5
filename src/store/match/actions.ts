/*
 * Talks to the server for the competition screens: reads lists, details and entries, registers and
 * withdraws members, and posts, marks and deletes. Lists of the home screen go into the store by
 * mutations, while other reads hand their reply to whoever dispatched them. Registering,
 * withdrawing, commenting and deleting a comment run under the app-wide loader and leave a log
 * line when they fail. Comments written or deleted here are noted in ownComments, and pages of a
 * discussion are passed through upToDate before they are returned.
 */
import commentAPI from '@/api/comment'
import { sentAgain } from '../ask/sentAgain'
import { askList } from '../askList'
import matchAPI from '@/api/match'
import { addressOf } from '../addressOf'
import type { Markup } from '@/commons/html/plainText'
import { type Fields, SessionOver, http } from '@/commons/network/http'
import { failureText, messageBox, toast } from '@/commons/screen/feedback'
import { goneText } from '@/commons/screen/sayFailure'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { ownComments, upToDate } from '../comment/ownWords'
import { type Posted, newComment } from '../comment/posted'
import { tellFailure } from '../comment/tellFailure'
import type { CommentRecord } from '../comment/types'
import { latest } from '../latest'
import { existing } from '../existing'
import { logged } from '../logged'
import { masked } from '../masked'
import { type Id, type Page, listOf, pageOfRows } from '../records'
import type { Once } from '../sentOnce'
import { staying } from '../staying'
import type { Context, MutationName } from '../types'
import type { MatchState } from './store'
import type { CompetitionBanner, CompetitionRecord, WorksRecord } from './types'

type MatchContext = Context<MatchState>

/** A page of a list of the home screen. Without its first page the list is empty, and an answer for an older question is dropped. */
async function readList<T>(
  url: string,
  params: Fields,
  list: MutationName,
  fill: (rows: T[], isFirst: boolean) => void,
): Promise<Page<T>> {
  // Taken before the request starts, so that the order of the calls decides and not that of the
  // replies. If page 2 is asked for and then page 1, a late page 2 still resolves for its caller
  // but leaves the store alone.
  const isWanted = latest(list)
  const isFirst = Number(params.page) === 1
  try {
    const page = await http.get<Page<T>>(url, params)
    if (isWanted()) fill(listOf(page), isFirst)
    return page
  } catch (failure) {
    // Rows of an earlier question must not stay under a new one that failed. A later page that
    // fails keeps what is already shown.
    if (isFirst && isWanted()) fill([], true)
    throw failure
  }
}

/**
 * First and further pages share one name in readList, so a new first page also voids a further
 * page that is still on its way.
 */
export const matchIndexGetAll = (
  { commit }: MatchContext,
  params: Fields,
): Promise<Page<CompetitionRecord>> =>
  readList<CompetitionRecord>(
    matchAPI.matchIndexAll,
    params,
    'MATCH_SET_MATCH_INDEX_ALL',
    (rows, isFirst) =>
      commit(isFirst ? 'MATCH_SET_MATCH_INDEX_ALL' : 'MATCH_SET_MATCH_INDEX_ALL_MORE', rows),
  )

export function matchIndexGetWorksAndEssence(
  { commit }: MatchContext,
  params: Fields,
): Promise<Page<WorksRecord>> {
  // Any truthy isRecommended picks the recommended works; 0 or nothing picks the latest ones.
  const [whole, more] = params.isRecommended
    ? (['MATCH_SET_MATCH_INDEX_ESSENCE', 'MATCH_SET_MATCH_INDEX_ESSENCE_MORE'] as const)
    : (['MATCH_SET_MATCH_INDEX_WORKS', 'MATCH_SET_MATCH_INDEX_WORKS_MORE'] as const)
  // As `whole` also names the request, the two lists count separately: loading the latest works
  // doesn't drop a reply for the recommended ones.
  return readList<WorksRecord>(matchAPI.matchIndexWorksAndEssence, params, whole, (rows, isFirst) =>
    commit(isFirst ? whole : more, rows),
  )
}

export async function matchIndexGetBanner({ commit }: MatchContext): Promise<CompetitionBanner[]> {
  // The commit waits for the reply, so a rejected request leaves the earlier banners in place. The
  // caller receives the whole list, of which the store keeps a limited number.
  const banners = await askList<CompetitionBanner>(matchAPI.matchIndexBanner)
  commit('MATCH_SET_MATCH_INDEX_BANNER', banners)
  return banners
}

/**
 * The id is encoded because it becomes part of the path, where a slash or question mark would
 * change the address.
 */
const readMatch = async (id: Id) =>
  existing(await http.get<CompetitionRecord>(matchAPI.matchDetail + encodeURIComponent(id)))

export const getMatchDetail = (_: MatchContext, { id }: { id: Id }): Promise<CompetitionRecord> =>
  readMatch(id)

/** Opens a competition for a member who may see it, and tells others why they may not. */
export async function checkoutMatchPower(context: MatchContext, id: Id): Promise<void> {
  // Must be taken before the wait: afterwards it tells whether the member is still on the screen
  // where the tap was made.
  const isHere = staying()
  try {
    // The record itself is dropped here. The request only has to succeed for the page to open.
    await masked(context, () => readMatch(id))
    if (isHere()) await rootVm.$router.push(`/match/detail/${encodeURIComponent(id)}`)
  } catch (failure) {
    // A member who has left gets no box about a screen that is gone, and the end of a session
    // isn't reported here either.
    if (failure instanceof SessionOver || !isHere()) return
    // The most specific text wins: first that of the failure itself, then goneText, and last the
    // general loading error.
    const message = (await failureText(failure)) || (await goneText(failure))
    const { title, confirm } = texts.studyStrings.tips
    await messageBox({
      title,
      message: message || texts.componentsStrings.componentsStatusComponentsLoadError,
      confirm,
    })
  }
}

export const getMatchDetailWorks = (_: MatchContext, params: Fields): Promise<Page<WorksRecord>> =>
  http.get<Page<WorksRecord>>(matchAPI.matchDetailWorks, params)

export const getWorksId = (_: MatchContext, processWorksId: Id): Promise<unknown> =>
  http.get(matchAPI.matchWorksId + encodeURIComponent(processWorksId))

export const getProcessIds = (_: MatchContext, worksId: Id): Promise<unknown> =>
  http.get(matchAPI.matchProcessIds + encodeURIComponent(worksId))

export const postMatchSignup = (context: MatchContext, form: Fields): Promise<unknown> =>
  masked(context, () => logged('registration', http.post(matchAPI.matchSignup, form)))

export const getCancelMatchSignup = (context: MatchContext, params: Fields): Promise<unknown> =>
  masked(context, () => logged('withdrawal', http.tell(matchAPI.matchCancelSignup, params)))

export async function postReply(
  context: MatchContext,
  { isWanted, ...form }: Fields & { businessId: Id; content: Markup } & Pick<Once, 'isWanted'>,
): Promise<Posted> {
  // isWanted is split off above, as it steers the loader and is no field of the form to be sent.
  const send = () => logged('comment', http.post<Posted>(matchAPI.matchReply, form))
  // Once isWanted is false the comment is still sent, but without raising the loader.
  const posted = await masked(context, send, isWanted)
  const comment = newComment(posted, form.content)
  if (comment) ownComments.noteWritten(form.businessId, comment)
  return posted
}

export const getAwardWorks = (_: MatchContext, params: Fields): Promise<WorksRecord[]> =>
  askList<WorksRecord>(matchAPI.matchAwardWorks, params)

export const juryMarkScore = (_: MatchContext, params: Fields): Promise<unknown> =>
  http.tell(matchAPI.juryMarkScore, params)

export async function getMatchCommonList(
  _: MatchContext,
  params: Fields & { businessId: Id },
): Promise<Page<CommentRecord>> {
  const page = pageOfRows(await http.get<Page<CommentRecord>>(commentAPI.commentListUrl, params))
  // The other fields of the page, such as its total, stay as they came; only the rows are
  // reconciled with the member's own comments.
  return { ...page, items: upToDate(params.businessId, page.items, params.page === 1) }
}

/** Resolves with the id of the comment, which the caller takes out of its own list. */
export async function matchDelComment(context: MatchContext, id: Id): Promise<Id> {
  const { commitCommentDelSuccess, commitCommentDelFailed } = texts.componentsStrings
  try {
    // A function and not a running request, so that sentAgain can start it anew. As logged sits
    // inside, each failed try leaves its own line.
    const remove = () => logged('deletion', http.delete(addressOf(commentAPI.delComment, id)))
    await masked(context, () => sentAgain(remove))
  } catch (failure) {
    // Not waited for, so the caller learns of the failure at once. The rethrow keeps the caller
    // from taking the comment out of its list.
    void tellFailure(failure, commitCommentDelFailed)
    throw failure
  }
  // Reached only after the deletion succeeded; noted any earlier, a comment that still exists
  // could be treated as gone.
  ownComments.noteDeleted(id)
  void toast(commitCommentDelSuccess, 2000, 'middle')
  return id
}
