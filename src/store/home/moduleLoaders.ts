import { askList } from '../askList'
import { firstHomeApi } from '@/api/firstHome'
import { getCoverUrl } from '@/commons/format/filters'
import { latest } from '../latest'
import { logged } from '../logged'
import { type DetailGroup, detailAddress, detailGroups, isNamed } from './details'
import { filled, sameId } from '../records'
import { FIRST_SCREENFUL, entriesOf, memberOf, watched } from './lists'
import type {
  Advert,
  ContentDetail,
  HomeContentItem,
  HomeContext,
  HomeLecturerItem,
  HomeModule,
  HomeNewsItem,
  HotItem,
  HotTopicItem,
  RankStudyItem,
  RecommendItem,
} from './types'

/** A load of the home page says for which assembly it was begun. */
interface Load {
  assembly?: number | undefined
}

/**
 * Loads what a module of the home page shows and counts it once, whatever comes of it. What was asked
 * for an earlier page neither stores nor counts.
 */
async function forPage<T>(
  { commit }: HomeContext,
  { assembly }: Load,
  ask: () => Promise<T>,
  store: (reply: T) => void = () => {},
): Promise<T> {
  const isCurrent = watched(assembly)
  try {
    const reply = await logged('home module', ask())
    if (isCurrent()) store(reply)
    return reply
  } finally {
    if (isCurrent()) commit('HOME_SUB_HOME_AJAX_COUNT')
  }
}

/** Loads a list of a "more" screen, which may have been opened for another module meanwhile. */
async function forMore<T>(
  list: string,
  ask: () => Promise<T>,
  store: (reply: T) => void,
): Promise<T> {
  const isWanted = latest(list)
  const reply = await logged(`more ${list}`, ask())
  if (isWanted()) store(reply)
  return reply
}

const BANNERS = 8

export function getHomeAdvert(
  context: HomeContext,
  load: Load & { moduleHomeConfigId: string; clientType: number; type: 'big' | 'small' },
): Promise<Advert[]> {
  const { moduleHomeConfigId, clientType, type } = load
  return forPage(
    context,
    load,
    () => askList<Advert>(firstHomeApi().homeAdvertUrl, { moduleHomeConfigId, clientType }),
    (adverts) => {
      const size = type === 'big' ? 'BIG' : 'SMALL'
      context.commit(`HOME_SET_${size}_BANNER_DATAS`, adverts.slice(0, BANNERS))
    },
  )
}

export function getHomeTeacherBillBoard(
  context: HomeContext,
  load: Load & { moduleHomeConfigId: string; size: number; morePage?: boolean },
): Promise<HomeLecturerItem[]> {
  const { moduleHomeConfigId, size, morePage } = load
  const ask = async () => {
    const url = firstHomeApi().homeTeacherBillBoardUrl
    const lecturers = await askList<HomeLecturerItem>(url, { moduleHomeConfigId, size })
    // One who has left comes without a record.
    return lecturers.map((one) => ({ ...one, lecturer: one.lecturer ?? {} }))
  }
  const store = (lecturers: HomeLecturerItem[]) =>
    context.commit('HOME_SET_TEACHER_BILLBORAD_DATAS', lecturers)
  return morePage ? forMore('lecturers', ask, store) : forPage(context, load, ask, store)
}

/** The place of a module on the page, or the list of the "more" screen. */
type LayoutPlace = number | 'moreDatas'

interface LayoutLoad extends Load {
  moduleHomeConfigId: string
  clientType: number
  index: LayoutPlace
  name?: string
  appStyle?: string
  size: number
}

export function getHomeLayoutDatas(
  context: HomeContext,
  load: LayoutLoad,
): Promise<HomeContentItem[]> {
  const { moduleHomeConfigId, clientType, index, appStyle, assembly } = load
  const size = appStyle ? (appStyle === 'layout-2' ? 5 : 4) : load.size
  const isMore = index === 'moreDatas'
  const isWanted = isMore ? latest('layout') : watched(assembly)

  const loadAll = async () => {
    const asked = { moduleHomeConfigId, size, clientType }
    const data = await askList<HomeContentItem>(firstHomeApi().homeLayoutDatas, asked)
    const { datas, isFailed } = await completed(context, data, index, isWanted)
    // They are on their way while the page still waits for its other modules.
    if (Number(index) < FIRST_SCREENFUL)
      for (const { coverPath } of datas) if (coverPath) new Image().src = getCoverUrl(coverPath)
    // What has arrived is shown; the home page asks for the rest once more.
    if (isFailed && !isMore) throw new Error('contents without details')
    return datas
  }
  return isMore ? logged('more layout', loadAll()) : forPage(context, load, loadAll)
}

/** True: some detail records didn't come. No screen asks for it by itself. */
export async function getHomeLayoutTrueDatas(
  context: HomeContext,
  {
    data,
    index,
    parentParams: { isWanted = () => true } = {},
  }: {
    data: HomeContentItem[]
    index: LayoutPlace
    parentParams?: { isWanted?: () => boolean }
  },
): Promise<boolean> {
  return (await completed(context, data, index, isWanted)).isFailed
}

/** Completes contents by their detail records, and stores them if the page still wants them. */
async function completed(
  { commit, dispatch }: HomeContext,
  data: HomeContentItem[],
  index: LayoutPlace,
  isWanted: () => boolean,
): Promise<{ datas: HomeContentItem[]; isFailed: boolean }> {
  const replies = await Promise.allSettled(
    detailGroups(data).map(async (group) =>
      (await dispatch('getContentDetails', group)).map(
        // Some back ends number each kind from 1.
        (record): [string, ContentDetail] => [`${group.kind} ${record.id}`, record],
      ),
    ),
  )
  const isFailed = replies.some(({ status }) => status === 'rejected')
  const details = new Map(
    replies.flatMap((reply) => (reply.status === 'fulfilled' ? reply.value : [])),
  )
  const complete = index === 'moreDatas' ? underDetail : overDetail
  const datas = data
    .map((item) => complete(item, details.get(`${item.dataType} ${item.dataId}`)))
    .filter(isNamed)
  if (isWanted()) {
    commit('HOME_SET_LAYOUT_DATAS', { name: index, datas })
    commit('HOME_MORE_LOAD_LAYOUT_DATAS_ENDING', !isFailed)
  }
  return { datas, isFailed }
}

/** On the home page the organisation's own picture and words come first. */
const overDetail = (item: HomeContentItem, detail?: ContentDetail): HomeContentItem => ({
  ...detail,
  ...filled(item),
  coverPath: item.imagePath || detail?.coverIdPath || detail?.coverPath || '',
})

const underDetail = (item: HomeContentItem, detail?: ContentDetail): HomeContentItem => ({
  ...item,
  ...(detail && filled(detail)),
})

interface RankLoad extends Load {
  regionCode: string
  /** "more" is the "more" screen's. */
  type: 'nowrap' | 'more'
  index?: number
  organization?: string
  dataSource?: number | undefined
  dataRange?: number
}

/** Resolves with nothing for topics, whose follow states are still to come when the page shows. */
export async function getHomeRank(
  context: HomeContext,
  load: RankLoad,
): Promise<HotItem[] | undefined> {
  const { state, rootState, commit, dispatch } = context
  const { regionCode, type, index = 0, dataSource, dataRange = 0 } = load
  const isCurrent = watched(load.assembly)
  const own = dataSource === 0 ? memberOf(state)?.rootOrganization?.id : undefined
  const organizationId = own ?? load.organization
  const { url, size, time } = ranking(regionCode)
  state[time] = dataRange

  const ask = () => askList<HotItem>(url, { size, type: dataRange, organizationId })
  if (type === 'more') {
    return forMore('hot', ask, (list) => commit('HOME_SET_MORE_HOT_DATAS', list))
  }
  const isFollowable = regionCode === 'rank-topic' && rootState.login.isLogin
  const list = await forPage(context, load, ask, (datas) => {
    if (!isFollowable) commit('HOME_SET_HOT_DATAS', { index, datas })
  })
  if (!isFollowable) return list
  await dispatch('getHotTopics', { index, topics: list as HotTopicItem[], isWanted: isCurrent })
  return undefined
}

/** Puts hot topics at a module's place, with what the member follows of them. */
export async function getHotTopics(
  { state, commit, dispatch }: HomeContext,
  { index, topics, isWanted }: { index: number; topics: HotTopicItem[]; isWanted: () => boolean },
): Promise<void> {
  const shown = (state.homeHotDatas[index] ?? []) as HotTopicItem[]
  const before = shown.map(({ followId }) => followId)
  const known = await dispatch('getTopicTrueDatas', topics)
  // What the member has done since then is newer than the answer.
  const changed = shown.filter(({ followId }, place) => followId !== before[place])
  const datas = known.map((topic) => changed.find(({ id }) => sameId(id, topic.id)) ?? topic)
  if (isWanted()) commit('HOME_SET_HOT_DATAS', { index, datas })
}

function ranking(regionCode: string) {
  const api = firstHomeApi()
  if (regionCode === 'rank-knowledge') {
    return { url: api.homeHotKnowledge_URL, size: 3, time: 'homeKnowledgeTime' } as const
  }
  if (regionCode === 'rank-topic') {
    return { url: api.homeHotTopic_URL, size: 10, time: 'homeTopicTime' } as const
  }
  return { url: api.homeHotQuestion_URL, size: 5, time: 'homeQuestionTime' } as const
}

/** Says which of the topics the member follows. */
export async function getTopicTrueDatas(
  _: HomeContext,
  topics: HotTopicItem[],
): Promise<HotTopicItem[]> {
  if (!topics.length) return []
  const hotTopics = topics.map(({ id }) => id).join(',')
  const url = firstHomeApi().homeTopicTrueDatas
  const follows = await askList<{ id: string; businessId: string }>(url, { hotTopics })
  return topics.map((topic) => ({
    ...topic,
    // Kept for the next start, it would lose a field that is undefined.
    followId: follows.find(({ businessId }) => sameId(businessId, topic.id))?.id ?? null,
  }))
}

export function getNew(
  context: HomeContext,
  load: Load & { organization: string; moduleHomeConfigId: string; size: number },
): Promise<HomeNewsItem[]> {
  const { state, rootState, commit } = context
  const chosen = rootState.login.isLogin ? state.homeSelectCompony : ''
  const asked = { organizationId: chosen || load.organization, size: load.size }
  return forPage(
    context,
    load,
    () => askList<HomeNewsItem>(firstHomeApi().homeNew_URL, asked),
    (news) => commit('HOME_SET_NEW_DATAS', news),
  )
}

interface StudyLoad extends Load {
  organization: string
  page: number
  pageSize: number
  /** 0 the newest, 1 the hottest. */
  orderBy: number | string
  type?: number | string | undefined
  index?: number
  more?: boolean
  companyType?: number | undefined
  dataRange?: number
}

export function getNewestOrHottest(
  context: HomeContext,
  load: StudyLoad,
): Promise<RankStudyItem[]> {
  const { rootState, commit } = context
  const { page, pageSize, orderBy, type, index = 0, more } = load
  const root = rootState.sys.settingData?.currentUser?.rootOrganization?.id
  const isOwn = load.companyType === 1 && rootState.login.isLogin
  const organizationId = (isOwn && root) || load.organization
  const dataRange = Number(orderBy) === 1 ? load.dataRange : undefined

  const ask = async () => {
    const asked = { organizationId, page, pageSize, orderBy, type, dataRange }
    return bringSubjectTypes(await askList(firstHomeApi().homeNewestOrHottest, asked))
  }
  return more
    ? forMore('studies', ask, (datas) =>
        commit('HOME_MORE_COURSE_AND_SUBJECT', { init: Number(page) === 1, datas }),
      )
    : forPage(context, load, ask, (datas) =>
        commit('HOME_HOT_NEW_COURSE_AND_SUBJECT', { index, datas }),
      )
}

/** One without a detail record is gone: it leads nowhere and is left out. */
async function bringSubjectTypes(items: RankStudyItem[]): Promise<RankStudyItem[]> {
  if (!items.length) return []
  const ids = items.map(({ id }) => id).join(',')
  const details = await askList<RankStudyItem>(firstHomeApi().homeLayoutDatas_special, { ids })
  return items.flatMap((item) => {
    const detail = details.find(({ id }) => sameId(id, item.id))
    return detail ? { ...item, subjectType: detail.subjectType, url: detail.url } : []
  })
}

export async function setNav({ commit }: HomeContext, module: HomeModule & Load): Promise<void> {
  if (!watched(module.assembly)()) return
  commit('HOME_SUB_HOME_AJAX_COUNT')
  commit('HOME_SET_HOME_NAV', entriesOf(module.regionCode ?? ''))
}

export async function getHomeGuessYouLikeDatas(
  context: HomeContext,
  load: Load & { memberId: string },
): Promise<RecommendItem[]> {
  const { commit } = context
  const isCurrent = watched(load.assembly)
  try {
    return await forPage(
      context,
      load,
      () => askList<RecommendItem>(firstHomeApi().homeGuessYouLike_URL),
      (items) => commit('HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY', items),
    )
  } catch (failure) {
    if (isCurrent()) commit('HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY', [])
    throw failure
  }
}

/** Detail records of contents of one kind. */
export const getContentDetails = (
  _: HomeContext,
  { kind, ids }: DetailGroup,
): Promise<ContentDetail[]> => askList(detailAddress(kind), { ids: ids.join(',') })
