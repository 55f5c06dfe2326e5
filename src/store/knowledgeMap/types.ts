import type { Id } from '../records'

/**
 * Names the taps on nodes for `latest`: earlier taps may still bring the map their children, but what the
 * member reads about a node belongs to the last.
 */
export const TAP = 'knowledge map: tap'

/** What a node of the map stands for. */
export const NodeKind = {
  lectuer: 0,
  content: 1,
  tags: 2,
  subordinate: 3,
  person: 4,
  course: 5,
  subject: 6,
  interested: 7,
  post: 8,
  position: 9,
  group: 10,
} as const

/** The colour of each root, by its place in the map's palette; all that grows from it shares it. */
export type Legends = Record<
  'content' | 'interested' | 'post' | 'position' | 'subordinate' | 'tags',
  number
>

/** A course or subject, as the map's lists show it. */
export interface MapContent {
  courseId: Id
  courseName: string
  businessType?: number
  courseHour?: number
  credit?: number
  subjectType?: number
  subjectUrl?: string
  status?: string | undefined
  required?: string | undefined
}

export interface Subordinate {
  memberId: Id
  memberName: string
  organizationName?: string
  headPortrait?: string
  lastAccessTime?: number
  finishNum?: number
  totalNum?: number
}

export interface SubordinateStatistics extends Partial<Subordinate> {
  totalCourseHourScore?: number
  totalCreditScore?: number
  /** In seconds. */
  studyTotalTime?: number
}

export interface Lecturer {
  lecturerId: Id
  lecturerName: string
  /** 1: a member of the organisation. */
  lecturerType?: number
}

/** A node of the map, with the fields of the record behind it. */
export interface MapNode extends Partial<MapContent>, Partial<Subordinate>, Partial<Lecturer> {
  /** Id of the record; roots without one have their label. Only unique among nodes of one kind. */
  name: string
  showName: string
  /** In full. */
  originalName?: string
  category: number
  /** One of `NodeKind`. */
  disType: number
  [field: string]: unknown
}

export interface StudyConfig {
  businessId: Id
}

export interface PostInfo {
  id?: Id
  name?: string
  devPositions?: { id: Id; name: string }[]
  studyConfigs?: StudyConfig[] | null
}

export interface CourseStatistics {
  requiredNum?: number
  requiredFinishNum?: number
  electiveNum?: number
  electiveFinishNum?: number
}

export interface PageParams {
  page: number
  pageSize: number
  [field: string]: unknown
}
