/*
 * Builds the part of the ask state that is kept for the platform's sake, and the mutations that
 * write it. `createAsk` spreads the fields into its own, so they stand at the top level of one
 * state, and a name used in both places would take the value given there. Most mutations set one
 * field as given; the two that don't rebuild the draft from `emptyDraft`.
 */
import { sets } from '../sets'
import type { Id } from '../records'
import type { Discussion, FeedItem, Post, Topic } from './records'
import type { TopicType } from './state'

/** What is written, as the platform's own modules know it. */
interface Draft {
  title: string
  content: string
  text: string
  tabels: Topic[]
  status: string
  id: Id
  img: string
  sendSuccess: boolean
  videoId: string
  videoPath: string
  videoCoverPath: string
  /**
   * Optional because `emptyDraft` leaves it out: only the initial `articleItem` starts with a 0
   * here.
   */
  videoSize?: number
}

/**
 * A function, so that no two drafts share one `tabels` array. Its keys also decide which fields
 * `SET_ARTICLE_ITEMS_ASK` takes over.
 */
const emptyDraft = (): Draft => ({
  title: '',
  content: '',
  text: '',
  tabels: [],
  status: '',
  id: '',
  img: '',
  sendSuccess: false,
  videoId: '',
  videoPath: '',
  videoCoverPath: '',
})

/** Fields and mutations that the platform names and no screen here reads. */
export const createUnread = () => ({
  askMessageMeNotMore: false,
  askMessageAllNotMore: false,
  askMessageAllQuestionNotMore: false,
  askMessageElseNotMore: false,
  askMessageCountNotMore: false,
  askLoadIndexEnd: false,
  askLoadIndexEndHot: false,

  askQuestionDetailsDatas: '' as Post | '',
  askQuestionDetailsNotMore: false,
  askDiscussPersonMessage: {} as Partial<Discussion>,
  askDiscussNotMore: false,
  askSendMeesaged: false,
  askSendMessagedDDtetails: false,
  articleDetail: {} as Partial<Post>,

  listLoading: false,
  listLoadingMore: false,
  listStatusLoad: 'loading',
  listStart: 0,
  listPage: 1,
  previousRequest: null as unknown,
  topicSquareDetail: { attachmentId: '', description: '', id: '', name: '' } as Topic,
  topicListMore: false,
  topicMenuList: [] as TopicType[],
  topicTrend: [] as FeedItem[],
  topicArticleShare: [] as FeedItem[],
  topicWaitReply: [] as FeedItem[],
  topicHot: [] as Post[],
  topicSquareAttentions: [] as Topic[],
  topicSearchText: '',

  articleItem: { ...emptyDraft(), videoSize: 0 } as Draft,
  askWriteQuestionAndArticle: false,
  isFromWrited: false,
  selectParams: {},

  expertListMore: false,
  expertMenuList: [] as TopicType[],
  expertDetailsListMore: false,
  myManageTopic: [] as Topic[],
  verifyList: [] as unknown[],
  myManagementLoadMoreNot: false,
  myManagementUpdate: false,
  profileMyAskContentLoadMoreNot: false,
  profileMyAskQuestionLoadMoreNot: false,
  profileMyAskArticleLoadMoreNot: false,
  profileMyAskAnswerLoadMoreNot: false,
  onlyRun: false,
  loaddingText: false,
})

/**
 * Derived from the initial values, hence the casts among them: a bare `[]` or null would say too
 * little about what the field holds later.
 */
type Unread = ReturnType<typeof createUnread>

const set = sets<Unread>()

export const unreadMutations = {
  SET_TOPICSQUARE_DETAIL: set('topicSquareDetail'),
  SET_ARTICLE_DETAL: set('articleDetail'),
  SET_LIST_LOADING: set('listLoading'),
  SET_LIST_LOADINGMORE: set('listLoadingMore'),
  SET_LIST_STATUSLOAD: set('listStatusLoad'),
  SET_LIST_START: set('listStart'),
  SET_LIST_PAGE: set('listPage'),
  WRITE_QUESTION_AND_ARTILCE: set('askWriteQuestionAndArticle'),
  ASK_SET_EXPERT_LIST_MORE: set('expertListMore'),
  SET_DETAILS_LIST_MORE: set('expertDetailsListMore'),
  SET_TOPIC_LIST_MORE: set('topicListMore'),
  SET_TOPIC_MENU_LIST: set('topicMenuList'),
  SET_EXPERT_MENU_LIST: set('expertMenuList'),
  SET_ARTICLE_ITEM: set('articleItem'),
  // Puts a new object in place instead of emptying the old one, so whoever still holds the old
  // draft keeps its content.
  CLEAR_ARTICLE_ITEM: (state: Unread): void => void (state.articleItem = emptyDraft()),
  // Replaces the whole draft; nothing of the earlier one is merged in. A field that is missing,
  // null or otherwise falsy gets its empty value, so { title: 'A', img: null } gives the title 'A'
  // and an `img` of ''.
  SET_ARTICLE_ITEMS_ASK(state: Unread, given: Partial<Draft>): void {
    // Goes through the names of the empty draft, not of the given one: anything else that was
    // given, `videoSize` included, is dropped.
    const fields = Object.entries(emptyDraft()).map(([name, empty]) => [
      name,
      given[name as keyof Draft] || empty,
    ])
    state.articleItem = Object.fromEntries(fields) as Draft
  },
}
