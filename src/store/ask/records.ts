import type { Time } from '@/commons/format/time'
import { type Id, type Listed, listOf } from '../records'

/** What the community calls its own things. */
export const kinds = { question: 1, article: 2, share: 3, discussion: 4 } as const

/** What follow records call experts and topics. A post has the code of its kind. */
export const followed = { expert: 2, topic: 3 } as const

export const audit = { waiting: 0, published: 1, refused: 2 } as const

/** A member's own follow or praise record; without an id there is none. */
export interface Mark {
  id?: Id | null
  createMemberId?: Id | null
}

export const isFollowed = ({ attention }: { attention?: Mark | null | undefined }): boolean =>
  Boolean(attention?.id)

export interface Author {
  id?: Id
  fullName?: string
  headPortraitPath?: string
  isExpert?: boolean
}

export interface Topic {
  id: Id
  name: string
  description?: string
  attachmentId?: string
  attachmentIdPath?: string
  /** Followers. */
  watchedCount?: number
  expertCount?: number
  questionCount?: number
  articleCount?: number
  attention?: Mark | null
  isAttention?: boolean
}

/** That a post or an expert belongs to a topic, which may be gone. */
interface OfTopic {
  topic?: Pick<Topic, 'id' | 'name'> | null
}

export const topicsOf = (links: Listed<OfTopic>): Pick<Topic, 'id' | 'name'>[] =>
  listOf(links).flatMap(({ topic }) => topic || [])

/** What a post and a discussion of it have in common. */
interface Written {
  id: Id
  /** 1: reported, and hidden. */
  accuseStatus?: number
  attentionNum?: number
  auditStatus: number
  browseNum?: number
  /** Markup. */
  content?: string
  createTime?: Time
  essenceStatus?: number
  topStatus?: number
  img?: string | null
  isCreator?: boolean
  /** The reader manages one of its topics. */
  isManager?: boolean
  lastModifyTime?: Time
  praiseNum?: number
  shareNum?: number
  shareObjectId?: Id | null
  shareTitle?: string | null
  shareType?: number | string | null
  /** 1: closed. */
  status?: number
  title?: string
  type?: number
  videoCoverPath?: string | null
  videoId?: string | null
  videoPath?: string | null
  attention?: Mark | null
  praise?: Mark | null
  createMember?: Author
  audit?: { auditNote?: string | null } | null
}

/** A question, an article or a share. */
export interface Post extends Written {
  /** Plain text. */
  contentTxt?: string
  rewardCount?: number
  discussNum?: number
  questionTopics?: Listed<OfTopic>
  attachments?: { id?: string; attachmentId?: string; name: string }[] | null
  /** 1: the body comes only to subscribers of the expert who wrote it. */
  needSubscription?: number
  expert?: { id?: Id; subscriptionIntegral?: number } | null
}

export interface Discussion extends Written {
  contentText?: string
  discussId?: Id | null
  replyNum?: number
  toMember?: Author | null
  /** The post that is discussed. */
  question?: Post | null
}

/** One row of every feed. */
export interface FeedItem {
  id: Id
  businessId: Id
  /** See `kinds`. */
  businessType: number
  createMember?: Author
  toMember?: Author | null
  createTime?: Time
  attention?: Mark | null
  praise?: Mark | null
  question?: Post | null
  discuss?: Discussion | null
  /** Of the member's own discussions: 1 for one of a post, else a reply. */
  type?: number
  audit?: { auditNote?: string | null } | null
}

/** Stands among the rows of the recommended feed. */
export interface TopicCard {
  askMessageDatasAllType: true
  items: Topic[]
  /** Where it was put in. */
  index: number
}

export type FeedRow = FeedItem | TopicCard

export const isTopicCard = (row: object): row is TopicCard => 'askMessageDatasAllType' in row

export interface Expert {
  id: Id
  member?: Author | null
  introduce?: string | null
  /** Followers. */
  careNum?: number
  discussNum?: number
  questionCount?: number
  attention?: Mark | null
  expertTopics?: Listed<OfTopic>
  /** 1: what the expert writes is for subscribers. */
  subscription?: number
  isSubscription?: boolean
  subscriptionIntegral?: number
}
