import type { Id } from '../records'
import type { Discussion, Expert, FeedItem, FeedRow, Post, Topic } from './records'
import { createUnread } from './unreadState'

export interface TypeTab {
  /** 0: all types. */
  index: number
  id: Id
}

export interface TopicType {
  id: Id
  name: string
}

const firstTab = (): TypeTab => ({ index: 0, id: '' })

export const createAsk = () => ({
  ...createUnread(),
  /** Of the home: recommended, followed, experts, topics. */
  askTableSelect: 0,
  askHotTopicDatasAll: [] as Expert[],
  askHotTopicDatasElse: [] as Expert[],
  askMessageDatasAll: [] as FeedRow[],
  askMessageDatasMe: [] as FeedRow[],
  askMessageDatasAllQuestion: [] as FeedRow[],
  askMessageDatasElse: [] as FeedRow[],
  /** How much the member follows. */
  askUserAskMessage: { contentCount: 1, expertCount: 1, topicCount: 1 },

  /* What the screen in front shows: others of its kind may be kept behind it. */
  askQuestionReplyDatas: [] as Discussion[],
  askDiscussDatas: [] as Discussion[],
  selDetailItems: [] as FeedItem[],
  expertDetailsList: [] as FeedItem[],
  profileMyAskContentDatas: [] as FeedItem[],
  profileMyAskQuestionDatas: [] as FeedItem[],
  profileMyAskArticleDatas: [] as FeedItem[],
  profileMyAskAnswerDatas: [] as FeedItem[],

  topicSquareTypes: [] as TopicType[],
  topicSquareList: [] as Topic[],
  selTopicType: firstTab(),
  topicList: [] as Topic[],
  topicMenuSelected: '',

  /** The tags of the draft that was opened last. */
  tabelItems: [] as Topic[],
  tabelDraft: '',
  relateQuestions: [] as Post[],
  articleTags: [] as Topic[],
  articleTagTypes: [] as TopicType[],
  articleTagTypeSel: firstTab(),
  articleTagList: [] as Topic[],

  expertList: [] as Expert[],
  expertMenuSelected: '',
  myexpertList: [] as Expert[],
  myexpertListMore: false,
  /** The fields that an expert names. */
  selectTags: [] as Topic[],

  /** Grows with all that the member writes, changes, decides, and follows of experts: see `afterWriting`. */
  myAskUpdate: 0,
})

export type AskState = ReturnType<typeof createAsk>

/** Lists of posts and discussions, by their names in the state. */
export type AskListName =
  | 'askMessageDatasAll'
  | 'askMessageDatasMe'
  | 'askMessageDatasAllQuestion'
  | 'askMessageDatasElse'
  | 'askQuestionReplyDatas'
  | 'askDiscussDatas'
  | 'selDetailItems'
  | 'expertDetailsList'
  | 'profileMyAskContentDatas'
  | 'profileMyAskQuestionDatas'
  | 'profileMyAskArticleDatas'
  | 'profileMyAskAnswerDatas'

export { firstTab }
