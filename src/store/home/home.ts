/*
 * Holds the home page's state, the mutations that change it and the actions that fill it. Loading
 * runs from `loadHome` through the choice of an organisation to `getHomeId`, which asks for the
 * page's configuration and dispatches the actions for skin, tabs and modules; what arrives is
 * committed here. `homeAssembly` ties these steps together: a new number is committed before a
 * page is asked for, and `watched` compares against it after each wait. Page loading is imported
 * directly, while rarer actions come from files imported on demand.
 */
import { vouchFor } from '@/commons/links/vouched'
import { startPlugin } from '@/commons/plugin/plugins'
import { rootVm } from '@/commons/session/setVm'
import type { SkinStyles } from '@/commons/screen/dynamicCssFile'
import type { OpenedNotification } from '@/platform/shell'
import { lazily } from '../lazily'
import type { Context } from '../types'
import * as assembly from './assembly'
import * as loaders from './moduleLoaders'
import { getHomeTemplate } from './pageModules'
import { getHomeFirst } from './signedIn'
import { getSkinPeeler, setBottomNav } from './tabsAndColours'
import { sets } from '../sets'
import type {
  Advert,
  Article,
  BottomNavItem,
  FirstDatas,
  HomeContentItem,
  HomeLecturerItem,
  HomeModule,
  HomeNewsItem,
  HomeOwner,
  HotItem,
  MemberProfile,
  QuickNavItem,
  RankStudyItem,
  RecommendItem,
} from './types'
import { type Id, type Page, sameId } from '../records'

/** What the native voice service reports: recognised speech ("asr") or the wake phrase ("wp"). */
export interface VoiceAnswer {
  type: string
  /**
   * Both levels are optional: a wake phrase without content is ignored below, while recognised
   * speech is handed on without a look at its content.
   */
  data?: { content?: string }
}

/** The contents of the page's modules. */
const noContents = () => ({
  homeBigBannerDatas: [] as Advert[],
  homeSmallBannerDatas: [] as Advert[],
  homeNav: [] as QuickNavItem[],
  homeTeacherBillBoradDatas: [] as HomeLecturerItem[],
  /** Lists by the module's place on the page; `moreDatas` is the "more" screen's. */
  homeLayoutDatas: {} as Record<string, HomeContentItem[]>,
  homeHotDatas: [] as HotItem[][],
  homeNewDatas: [] as HomeNewsItem[],
  homeGuessYouLikeDatas: [] as RecommendItem[],
  homeMoreHotDatas: [] as HotItem[],
  homeMoreNewDatas: [] as HomeNewsItem[],
  /** Every request of the page has ended: the modules appear together. */
  homeLoadEnd: false,
  /** Not one of them brought anything: only what needs no request can show. */
  homeAllFailed: false,
  /** So many parts of it are still missing. */
  homeLostParts: 0,
  homeStatusLoad: 'loadingDetail',
})

/**
 * Fields spread from `noContents` are put back by `HOME_EMPTY_ALL_DATAS`; those listed here alone,
 * such as the member, the tabs and `homeAssembly`, outlive it. `homeLayoutDatas` stands in both,
 * and the later one wins, so the store starts with an empty `moreDatas` list.
 */
const state = {
  ...noContents(),

  /* What the page knows of the one who is signed in. */
  homeUserFirstDatas: 1 as FirstDatas,
  homeUserDatas: {} as MemberProfile,
  homeUserOpen: false,
  homeisOpen: true,
  homeGetTopicList: [] as Page<{ id: string; name: string }> | [],
  homeRedCountNumber: 0,
  homeOrganizationIdDatas: [] as HomeOwner[],
  jiabusinesslist: [] as HomeOwner[],
  homebusinesslist: [] as HomeOwner[],
  businPage: 1,
  homeSelectCompony: '',

  homeLayoutDatas: { moreDatas: [] } as Record<string, HomeContentItem[]>,
  /** A feedback that isn't sent yet. */
  homeFeedBackValue: '',
  homeFeedBackImgValue: [] as string[],

  homeSortDatas: [] as HomeModule[],
  homeHotNewCourseAndSubject: {} as Record<string, RankStudyItem[]>,
  /** Number of the page begun last: what arrives for an earlier one is dropped. */
  homeAssembly: 0,
  /** Requests still outstanding; null until the page's modules are known. */
  homeAjaxCount: null as number | null,
  homeAjaxCountSave: null as number | null,
  moreLoadLayoutDatasEnding: true,
  homeConfig: '',
  homeNewId: null as string | null,
  homeNewModuleId: '',
  homeNewType: '' as HomeModule | '',
  homeTeacherModuleConfigId: '',
  homeTopicTime: 0,
  homeKnowledgeTime: 0,
  homeQuestionTime: 0,

  homeBottomNavConfig: [] as BottomNavItem[],
  /** False until an organisation's tabs have arrived. */
  homeHasNav: false,
  homeBottomSelect: '001',
  homeHeadName: '',
  homeViewActive: 1,
  homeSkinPeeler: null as SkinStyles | null,
  /** False where the organisation whose page is shown has no skin; the last one stays known. */
  homeSkinOn: false,
  transColor: '',

  homeArticleTemplateDatas: {} as Article,
  homeMoreTitleText: '',
  homeMoreLoadEnd: false,
  homeMoreMoreNot: false,
  homeMoreCourseAndSubject: [] as RankStudyItem[],

  inputFlag: false,
  /** Flips when the network goes away. */
  netState: true,
  /** The last push that was opened or is waiting. */
  pushCacheMsg: '' as OpenedNotification | '',
  homeGenseeTestDatas: {},
  homeGenseeTestId: '',
  homeSmallBnannerIsTrue: false,
  homeMoreTopicDatas: [],
  homeMoreQuestionDatas: [],
}
/**
 * Derived from the initial values, so the casts above decide the field types. Without its cast,
 * `homeAjaxCount` would be typed as null and could take no number.
 */
export type HomeState = typeof state
type State = HomeState

const set = sets<State>()

const BUSINESS_PAGE = 10

/**
 * Serves two mutation names. It changes the session record in place, and does nothing while that
 * record is still the placeholder 1 or has no `currentUser`. `setFirst` reads the old
 * `initSetting` before its popup closes and this sets it to 1.
 */
const markFirstSignIn = (home: State, initSetting: number): void => {
  const user = home.homeUserFirstDatas !== 1 && home.homeUserFirstDatas.currentUser
  if (user) user.initSetting = initSetting
}

/**
 * Each export of `assembly` and `loaders` becomes an action, so a helper exported there would
 * become one too. The lazily imported files have their action names listed by hand, since the
 * names must be known before the file is loaded; a new action there needs its entry here.
 */
export const home = {
  state,

  mutations: {
    HOME_SET_SORT_DATAS: set('homeSortDatas'),
    HOME_SET_BIG_BANNER_DATAS: set('homeBigBannerDatas'),
    HOME_SET_SMALL_BANNER_DATAS: set('homeSmallBannerDatas'),
    HOME_SET_HOME_NAV: set('homeNav'),
    HOME_SET_TEACHER_BILLBORAD_DATAS: set('homeTeacherBillBoradDatas'),
    HOME_SET_NEW_DATAS: set('homeNewDatas'),
    HOME_SET_NEW_TYPE: set('homeNewType'),
    HOME_TEACHER_MODULE_CONFIG_ID: set('homeTeacherModuleConfigId'),
    HOME_LOAD_END: set('homeLoadEnd'),
    HOME_ALL_FAILED: set('homeAllFailed'),
    HOME_LOST_PARTS: set('homeLostParts'),
    HOME_LOAD_STATUE: set('homeStatusLoad'),
    HOME_MORE_LOAD_LAYOUT_DATAS_ENDING: set('moreLoadLayoutDatasEnding'),
    HOME_HOME_CONFIG: set('homeConfig'),
    HOME_HOME_NEW_ID: set('homeNewId'),
    HOME_SET_ORGANIZATION_ID_DATAS: set('homeOrganizationIdDatas'),
    HOME_SET_SELECT_COMPONY: set('homeSelectCompony'),
    // The flag rises with the tabs, even for an empty list, and `loadFrame` then asks for no
    // frame. No mutation here lowers it again.
    HOME_SET_BOTTOM_NAV(home: State, tabs: BottomNavItem[]) {
      home.homeBottomNavConfig = tabs
      home.homeHasNav = true
    },
    HOME_SET_BOTTOM_SELECT: set('homeBottomSelect'),
    HOME_SET_HOME_HEAD_NAME: set('homeHeadName'),
    HOME_SET_HOME_VIEW_ACTIVE: set('homeViewActive'),
    HOME_SET_RED_NUMBER: set('homeRedCountNumber'),
    TRANS_COLOR: set('transColor'),
    HOME_SET_USER_FIRST_DATAS: set('homeUserFirstDatas'),
    HOME_SET_USER_DATAS: set('homeUserDatas'),
    HOME_SET_USER_OPEN: set('homeUserOpen'),
    HOME_SET_PERSON_IS_OPEN: set('homeisOpen'),
    HOME_SET_TOPIC_LIST_DATAS: set('homeGetTopicList'),
    HOME_SET_ARTICLE_TEMPLATE: set('homeArticleTemplateDatas'),
    HOME_SET_MORE_TITLE: set('homeMoreTitleText'),
    HOME_SET_MORE_LOAD_END: set('homeMoreLoadEnd'),
    HOME_SET_MORE_LOAD_MORE_NOT: set('homeMoreMoreNot'),
    HOME_SET_MORE_HOT_DATAS: set('homeMoreHotDatas'),
    HOME_SET_MORE_NEW_DATAS: set('homeMoreNewDatas'),
    HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY: set('homeGuessYouLikeDatas'),
    HOME_SUB_HOME_AJAX_COUNT_SET: set('homeAjaxCount'),
    HOME_SUB_HOME_AJAX_COUNT_SAVE: set('homeAjaxCountSave'),
    HOME_SET_FEED_BACK_VALUE: set('homeFeedBackValue'),
    HOME_SET_FEED_BACK_IMG_VALUE: set('homeFeedBackImgValue'),
    PUSH_CACAHE_MSG: set('pushCacheMsg'),
    INPUT_FLAG: set('inputFlag'),
    ACTIVE_USER: markFirstSignIn,
    HOME_SET_USER_FIRST_DATAS_INITSETTING: markFirstSignIn,

    // The change is the signal, not the value: the first commit gives false, the second true.
    HOME_NET_STATE(home: State) {
      home.netState = !home.netState
    },
    // `loadHome` and `getHomeId` both commit a fresh number. If `loadHome` begins 101 and
    // `getHomeId` then 102, a check made by `watched` for 101 answers false from there on. The
    // count goes back to null in the same step, so that what was outstanding for the earlier page
    // isn't taken for this one's.
    HOME_BEGIN_ASSEMBLY(home: State, assembly: number) {
      home.homeAssembly = assembly
      home.homeAjaxCount = null
    },
    /** Sets the count, or without a number lowers it by one. */
    HOME_SUB_HOME_AJAX_COUNT(home: State, count?: number) {
      // A count of 0 is set as 0, because `??` passes over null and undefined alone. Without a
      // number 3 becomes 2. Set the count before lowering it: from null the result would be -1.
      home.homeAjaxCount = count ?? (home.homeAjaxCount ?? 0) - 1
    },
    HOME_SET_LAYOUT_DATAS(
      home: State,
      { name, datas }: { name: string | number; datas: HomeContentItem[] },
    ) {
      // Replaces the list of one place, or that of `moreDatas`, and leaves the others alone.
      home.homeLayoutDatas[name] = datas
    },
    HOME_CHECKOUT_LAYOUT_DATAS(home: State, place: number) {
      // A place that has no list yet gets none, so no key appears for a module that was never
      // filled.
      if (home.homeLayoutDatas[place]) home.homeLayoutDatas[place] = []
    },
    HOME_SET_HOT_DATAS(home: State, { index, datas }: { index: number; datas: HotItem[] }) {
      // Lists may arrive out of order. Index 2 in an empty array leaves holes at 0 and 1, which
      // `flat()` skips in the mutation below.
      home.homeHotDatas[index] = datas
    },
    /** A hot topic was followed, or is no more: here or on any other screen. */
    HOME_SET_TOPIC_FOLLOW(home: State, { id, followId }: { id: Id; followId: Id | null }) {
      // `flat()` makes a new array of the same topic objects, so the assignments reach the state.
      // The loop doesn't stop at a match: a topic that stands in two lists is changed in both.
      for (const topic of home.homeHotDatas.flat()) {
        // An entry without a `followId` field stays as it is, even if its id matches.
        if (!topic || !('followId' in topic) || !sameId(topic.id, id)) continue
        topic.followId = followId
        // Following takes 5 to 6, and a missing count to 1; unfollowing at 0 stays at 0. The old
        // `followId` isn't compared, so commit this once per change, or the count moves again.
        topic.watchedCount = Math.max((topic.watchedCount || 0) + (followId ? 1 : -1), 0)
      }
    },
    HOME_HOT_NEW_COURSE_AND_SUBJECT(
      home: State,
      { index, datas }: { index: number; datas: RankStudyItem[] },
    ) {
      home.homeHotNewCourseAndSubject[index] = datas
    },
    HOME_CLEAR_HOME_HOT_NEW_COURSE_AND_SUBJECT(home: State) {
      home.homeHotNewCourseAndSubject = {}
    },
    HOME_MORE_COURSE_AND_SUBJECT(
      home: State,
      { init, datas }: { init: boolean; datas: RankStudyItem[] },
    ) {
      // With `init` the list is replaced, otherwise extended: 10 items and 10 more give 20.
      // Duplicates aren't filtered out.
      home.homeMoreCourseAndSubject = init ? datas : [...home.homeMoreCourseAndSubject, ...datas]
    },
    HOME_CLEAR_HOME_MORE_COURSE_AND_SUBJECT(home: State) {
      home.homeMoreCourseAndSubject = []
    },
    HOME_SET_MORE_NEW_DATAS_DETAILS(home: State, items: HomeNewsItem[]) {
      home.homeMoreNewDatas = [...home.homeMoreNewDatas, ...items]
    },
    HOME_SET_GUESS_YOU_LIKE_DATAS(home: State, items: RecommendItem[]) {
      // Pushes into the existing array, so positions already handed out as `index` stay valid for
      // the mutation below.
      home.homeGuessYouLikeDatas.push(...items)
    },
    HOME_SET_GUESS_YOU_LIKE_TOPIC_DATAS(
      home: State,
      { index, datas }: { index: number; datas: RankStudyItem[] },
    ) {
      // The list may have been emptied since the topics were asked for; what has no item at its
      // index is dropped.
      const item = home.homeGuessYouLikeDatas[index]
      if (item) item.topicItems = datas
    },
    /** Shows the business homes in pages of ten; only the first page brings the list along. */
    HOME_SET_BUSINESS_DATAS(home: State, shown?: { page: number; list?: HomeOwner[] }) {
      // Without a payload the page returns to 1 and the shown list is emptied, while the full list
      // in `jiabusinesslist` is kept.
      home.businPage = shown?.page ?? 1
      if (!shown) {
        home.homebusinesslist = []
        return
      }
      // Page 1 starts over with the list it brings, or with none; later pages draw on the list
      // kept from then.
      if (shown.page === 1) {
        home.jiabusinesslist = shown.list ?? []
        home.homebusinesslist = []
      }
      // Read after the reset above, so page 1 starts at 0. With 25 homes, page 1 adds 0 to 9, page
      // 2 adds 10 to 19 and page 3 the last five; a further page adds nothing. A skipped page is
      // made up for: page 3 straight after page 1 adds 10 to 24.
      const { length } = home.homebusinesslist
      home.homebusinesslist.push(...home.jiabusinesslist.slice(length, BUSINESS_PAGE * shown.page))
    },
    HOME_EMPTY_ALL_DATAS(home: State) {
      // Calls `noContents` anew for fresh arrays: some lists are pushed to in place, and a shared
      // object would come back already filled. `homeLoadEnd` falls to false as well, so the next
      // `getHomeId` clears the ranking lists.
      Object.assign(home, noContents())
    },
  },

  actions: {
    ...assembly,
    ...loaders,
    getHomeFirst,
    getHomeTemplate,
    getSkinPeeler,
    setBottomNav,
    ...lazily(() => import('./moreLists'), {
      getHomeRankMore: 0,
      getNewMore: 0,
      getNewDetails: 0,
      getHomeAdvertDetails: 0,
      getHomeGuessYouLikeTopicDatas: 0,
      setHomeMoreTitle: 0,
      developing: 0,
      getBusinessModules: 0,
    }),
    ...lazily(() => import('./firstSignIn'), {
      getHomeUser: 0,
      uploadImg: 0,
      saveHomePortrait: 0,
      getTopicListSync: 0,
      setTopicFollow: 0,
      setFirst: 0,
      getFirstPwdUpdate: 0,
    }),
    ...lazily(() => import('./askForLost'), { loadLostParts: 0 }),
    ...lazily(() => import('./businessHomes'), { getHomebusinessApi: 0 }),
    ...lazily(() => import('./rules'), { getSettingConfig: 0, getScreenRule: 0 }),
    ...lazily(() => import('./liveEntry'), {
      goGenseeInspect: 0,
      getGenseeDetailDatas: 0,
      getDemandDatas: 0,
      demandCount: 0,
    }),
    ...lazily(() => import('./shareTemplates'), { getShareTemplate: 0 }),
    ...lazily(() => import('./feedback'), { feedBackResult: 0 }),
    ...lazily(() => import('./lottery'), { homeGetLottery: 0 }),
    ...lazily(() => import('./files'), { getLookWorkFile: 0 }),
    ...lazily(() => import('./offlineUpload'), { uploadOfflineInfo: 0 }),

    // Lowers the waiting flag before the import, then hands over the stored push. The message is
    // read after the import, so one that arrives meanwhile is the one handled. The action doesn't
    // wait for the handler to finish.
    async displayPushMsg({ state: home }: Context<State>): Promise<void> {
      rootVm.pushCacheFlag = false
      const { pushMsghander } = await import('@/commons/links/push')
      void pushMsghander(home.pushCacheMsg)
    },

    /** Gives the voice service a command. Recognised speech goes to `resolve`, whenever it comes. */
    async voiceAsBusiness(
      { dispatch }: Context<State>,
      { params, resolve }: { params: string; resolve: (answer: VoiceAnswer) => void },
    ): Promise<void> {
      // Both platforms answer through this one callback with JSON text. Types other than these two
      // are ignored.
      const heard = (text: string) => {
        const answer = JSON.parse(text) as VoiceAnswer
        if (answer.type === 'asr') resolve(answer)
        if (answer.type === 'wp' && answer.data?.content) void dispatch('isjudge')
      }
      // The action doesn't wait for speech: its promise says nothing about what was heard, which
      // reaches the caller through `resolve` alone.
      startPlugin('voiceAs', {
        androidParams: [params],
        iosParams: [params],
        androidSuc: heard,
        iosSuc: heard,
      })
    },

    /** Opens the voice search, awake. */
    async isjudge(_: Context<State>): Promise<void> {
      const { $router } = rootVm
      const isOpen = $router.currentRoute.value.name === 'fullSearch'
      // Any link may name that screen, and none may turn the microphone on.
      const state = vouchFor('voice')
      const query = { id: '2', isAwaken: '1' }
      // `force` makes the router navigate even if path and query are the ones already shown;
      // otherwise a second wake on the open search would count as a duplicate and do nothing.
      const to = { path: '/fullSearch/all', query, state, force: true }
      // Replacing the open search keeps a repeated wake from stacking the same screen in the
      // history, so one step back still leaves it.
      await $router[isOpen ? 'replace' : 'push'](to)
    },
  },
}
