import type { SessionRecord } from '@/commons/session/setVm'
import type { Id } from '../records'
import type { Context } from '../types'
import type { HomeState } from './home'

export type HomeContext = Context<HomeState>

/** An organisation or a business home with a home page of its own. */
export interface HomeOwner {
  id: string
  name?: string
  shortName?: string
}

export interface HomeConfig {
  id: string
  organizationId: string
}

/** A module of the home page, as the organisation configured it. */
export interface HomeModule {
  id: string
  moduleCode: string
  name: string
  /** The kind of a ranking; of a quick navigation its entries as JSON text. */
  regionCode?: string
  appStyle?: string
  style?: string | number
  type?: string | number
  /** 1: newest and hottest lists of the member's own organisation. */
  companyType?: number
  /** 0: rankings of the member's own organisation. */
  dataSource?: number
  dataRange?: number
}

export interface BottomNavItem {
  id: string
  name: string
  url: string
  /** Class of the icon; the selected one ends in "1". */
  img: string | null
  show: number
  sort: number
  /** Of a business home's news tab: whose news it lists. */
  businessId?: string
  bool?: number
}

export interface QuickNavItem {
  code: string
  name: string
  img?: string
  imgPath?: string
}

export interface Advert {
  id: string
  appImagePath: string
  title?: string
  /** Where it leads; without one, to its article. */
  url?: string
}

export interface Article {
  id?: string
  title?: string
  createTime?: number
  content?: string
}

/** A piece of content of any kind, by its detail record. */
export interface ContentDetail {
  id: string
  name?: string
  coverPath?: string
  coverIdPath?: string
  [field: string]: unknown
}

/** `dataType`: 1 class, 2 live, 3 exam, 4 questionnaire, 6 external activity, 9 course, 10 subject. */
export interface HomeContentItem extends Partial<ContentDetail> {
  dataId: string
  dataType: number
  imagePath?: string
}

export interface HotKnowledgeItem {
  id: string
  name: string
  type: number
  downloadMemberCount?: number
  browseCount?: number
}

export interface HotTopicItem {
  id: string
  name: string
  attachmentIdPath?: string
  watchedCount?: number
  /** The member's follow record of the topic. */
  followId?: Id | null | undefined
}

export interface HotQuestionItem {
  id: string
  title: string
}

export type HotItem = HotKnowledgeItem | HotTopicItem | HotQuestionItem

export interface HomeNewsItem {
  id: string
  title: string
  summary?: string
  createTime: number
  visitors?: number
  cover?: string
  coverPath?: string
  source?: string
  content?: string
}

/** `businessType` 0 is a course, any other a subject. */
export interface RankStudyItem {
  id: string
  name: string
  coverPath?: string
  businessType: number
  visits?: number
  subjectType?: number
  /** Of a subject in another system. */
  url?: string
}

export interface RecommendItem extends RankStudyItem {
  topicItems?: RankStudyItem[]
}

export interface HomeLecturerItem {
  id: string
  lecturerName: string
  lecturer: {
    headPortraitPath?: string
    organizationName?: string
    levelName?: string
    rootOrgShortName?: string
    rootOrgName?: string
  }
}

/** A module of a business home: the component's name, its settings and its contents. */
export interface BusinessModule {
  name: string
  title?: string
  extraParam: {
    style?: string | number
    appStyle?: string
    type?: string | number
    dataRange?: number
    dataSource?: number
    moduleUniqeId?: string
  }
  arrList?: HomeContentItem[]
  secondCode?: string
}

/** What the organisation keeps about the member. */
export interface MemberProfile {
  id?: string
  name?: string
  fullName?: string
  sex?: number | string
  phoneNumber?: string
  email?: string
  majoyPosition?: { name: string }
  organization?: { name: string }
  compOrganization?: { name: string }
  memberDetail?: { headPortraitPath?: string; sex?: number | string; summary?: string }
}

/** The session record, or 1 until there is one. */
export type FirstDatas = SessionRecord | 1
