import { lazily } from '../lazily'
import { type Id, sameId } from '../records'
import { sets } from '../sets'
import type { CourseCard, CourseCategory, CourseRule, Topic } from './types'

const state = {
  courseList: [] as CourseCard[],
  courseRule: null as CourseRule | null,
  /** Marks every progress post of one opening of a course. */
  uuid: '',
  /** Where the open course was entered from; travels with its progress posts. */
  entrance: null as string | number | null,
  companyNameList: [] as { id: Id; name: string }[],
  topicTypes: [] as Topic[],
  topicList: [] as Topic[],
  /** Levels of categories that the filter offers. */
  hierarchy: 4,
  categoryFirst: [] as CourseCategory[],
  categoryChildren: [] as CourseCategory[],
  categoryLast: [] as CourseCategory[],
  /** Resource of the section to go on with. */
  currentResourceId: '' as Id,
}
export type CourseState = typeof state

const set = sets<CourseState>()

/** The course list with its filters, and what one opening of a course needs. */
export const course = {
  state,

  mutations: {
    SET_COURSE_LIST: set('courseList'),
    UPDATE_COURSE_LIST_ITEM(
      { courseList }: CourseState,
      { id, next }: { id: Id; next: (course: CourseCard) => void },
    ) {
      const found = courseList.find((one) => sameId(one.id, id))
      if (found) next(found)
    },
    SET_COURSE_RULE: set('courseRule'),
    SET_COURSE_UUID: set('uuid'),
    SET_COURSE_ENTRANCE: set('entrance'),
    SET_COMPANY_NAME_LIST: set('companyNameList'),
    SET_TOPIC_TYPES: set('topicTypes'),
    SET_TOPIC_LIST: set('topicList'),
    SET_HIERARCHY: set('hierarchy'),
    SET_CATEGORY_FIRST: set('categoryFirst'),
    SET_CATEGORY_CHILDREN: set('categoryChildren'),
    SET_CATEGORT_LAST: set('categoryLast'),
    SET_CURRENT_RESOURCEID: set('currentResourceId'),
  },

  actions: {
    ...lazily(() => import('./progressPosts'), {
      commitVideoProgress: 0,
      commitDocProgress: 0,
      commitProgressUpdate: 0,
      workStartStudy: 0,
      readyToPost: 0,
    }),
    ...lazily(() => import('./courseActions'), {
      getCourseList: 0,
      getCourseListProgress: 0,
      getMemberName: 0,
      getCategoryFirst: 0,
      getCategoryChildren: 0,
      getFileInfo: 0,
      getMp4FileInfo: 0,
      getCourseScore: 0,
      getScormTree: 0,
      getCourseScorm: 0,
      getCourseRule: 0,
      getCourseRelated: 0,
      getCourseWare: 0,
      offlineCount: 0,
    }),
  },
}
