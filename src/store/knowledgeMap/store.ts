import { lazily } from '../lazily'
import { sets } from '../sets'
import type {
  CourseStatistics,
  MapContent,
  MapNode,
  PostInfo,
  Subordinate,
  SubordinateStatistics,
} from './types'

const state = {
  /** The roots. */
  initDataList: [] as MapNode[],
  /** Courses and subjects of the node that was opened last. */
  contentList: [] as MapContent[],
  /** They couldn't be loaded. */
  isContentLost: false,
  /** The node is asked once more: what is shown of it outlives a failure. */
  isAskedAgain: false,
  /** Whether the list of the last node goes on: a page may have holes, so its rows don't tell. */
  hasNextPage: false,
  lectuerTypeInfo: {} as { id?: string | number; lectureLevelName?: string },
  contentTypeInfo: {} as CourseStatistics,
  tagsTypeList: [] as MapNode[],
  subordinateTypeList: [] as Subordinate[],
  subordinateTypeInfo: {} as SubordinateStatistics,
  courseTypeInfo: [] as MapNode[],
  postTypeInfo: {} as PostInfo,
  positionTypeInfo: {} as PostInfo,
  /** Every lecturer that was met: their type says where their level is found. */
  saveAllLectuer: [] as MapNode[],
}
export type KnowledgeMapState = typeof state

const set = sets<KnowledgeMapState>()

/** The member's learning as a map. `TAP` says whose answers may fill the fields. */
export const knowledgeMap = {
  state,
  mutations: {
    SET_MAP_TEMPLATE_DATA: set('initDataList'),
    SET_CONTENT_LIST(map: KnowledgeMapState, list: MapContent[]) {
      map.contentList = list
      map.isContentLost = false
    },
    SET_ASKED_AGAIN: set('isAskedAgain'),
    LOSE_CONTENT_LIST(map: KnowledgeMapState) {
      if (map.isAskedAgain) return
      map.contentList = []
      map.isContentLost = true
    },
    SET_HAS_NEXT_PAGE: set('hasNextPage'),
    SET_LECTUER_TYPE_INFO: set('lectuerTypeInfo'),
    SET_CONTENT_TYPE_INFO: set('contentTypeInfo'),
    SET_TAGS_TYPE_LIST: set('tagsTypeList'),
    SET_SUBORDINATE_TYPE_LIST: set('subordinateTypeList'),
    SET_SUBORDINATE_TYPE_INFO: set('subordinateTypeInfo'),
    SET_COURSE_TYPE_INFO: set('courseTypeInfo'),
    SET_POST_TYPE_INFO: set('postTypeInfo'),
    SET_POSITION_TYPE_INFO: set('positionTypeInfo'),
    SET_ALL_LECTUER: set('saveAllLectuer'),
  },
  actions: {
    ...lazily(() => import('./rootActions'), { mapTemplateInit: 0, getBasicInfo: 0 }),
    ...lazily(() => import('./memberActions'), {
      subordinateList: 0,
      subStudySituation: 0,
      subordinateListPage: 0,
      tagsEmit: 0,
      groupRelated: 0,
      postRelated: 0,
      positionRelated: 0,
      postRelatedCourse: 0,
    }),
    ...lazily(() => import('./contentActions'), {
      getMyCourseList: 0,
      myCourseListPage: 0,
      interestedContent: 0,
      subjectRelatedInfo: 0,
    }),
    ...lazily(() => import('./courseActions'), {
      lecturerRelated: 0,
      getLecturerCoursePage: 0,
      courseRelated: 0,
      courseLecturers: 0,
      relatedTopic: 0,
      relatedTopicPage: 0,
    }),
  },
}
