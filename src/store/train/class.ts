/*
 * Keeps two groups of state about classes: the member's role flags, and the tasks, filters and
 * photos of the open class. Each group has an id beside it, rolesOf or openClass, and
 * SET_CLASS_ROLES and SET_OPEN_CLASS change the id together with its group, so that nothing is
 * taken for another class's. The requests and the way into a class lie in two modules behind
 * dynamic imports.
 */
import { lazily } from '../lazily'
import { type Id, sameId } from '../records'
import { sets } from '../sets'
import { type ClassRoles, nobody } from './classRoles'
import type { ClassPhoto, ClassTodoItem } from './types'

/**
 * The flags are copied out of nobody, so writing to the state leaves the defaults intact that
 * SET_CLASS_ROLES falls back on.
 */
const state = {
  ...nobody,
  /** The class that the flags above speak of. */
  rolesOf: '' as Id,
  /** Filters of the to-do list: a kind of activity, or the empty text; 2 is unfinished. */
  todoType: '' as number | '',
  todoStatus: 2 as number | '',
  todoList: [] as ClassTodoItem[],
  todoListMore: false,
  photoData: [] as ClassPhoto[],
  /** The class whose tasks and photos those are. */
  openClass: '' as Id,
}
export type ClassState = typeof state

const set = sets<ClassState>()

export const class_store = {
  state,

  mutations: {
    SET_PHOTO_DATA: set('photoData'),
    SET_TODO_LIST_MORE: set('todoListMore'),
    SET_TODO_LIST: set('todoList'),
    SET_TODO_TYPE: set('todoType'),
    SET_TODO_STATUS: set('todoStatus'),
    SET_IS_LECTURER: set('is_lecturer'),
    SET_IS_LECTURER_ROLE: set('is_lecturer_role'),
    SET_IS_C_TEACHER: set('is_c_teacher'),
    SET_IS_C_TEACHER_ROLE: set('is_c_teacher_role'),
    SET_CLASS_ROLES(classes: ClassState, { id, ...roles }: Partial<ClassRoles> & { id: Id }) {
      // Starting from nobody clears the flags that the caller leaves out, which would otherwise
      // linger from the class before. The id is set in the same step because isClassStaff compares
      // it with the class it asks about and reads the roles anew if they differ.
      Object.assign(classes, nobody, roles, { rolesOf: id })
    },
    /** Nothing of another class stays in sight. */
    SET_OPEN_CLASS(classes: ClassState, id: Id) {
      // Opening the same class again keeps its loaded tasks and the chosen filters; without this
      // return they would be lost.
      if (sameId(classes.openClass, id)) return
      // Built anew on each call, so two classes never share an array.
      const none = { todoList: [], todoListMore: false, photoData: [], todoType: '' as const }
      Object.assign(classes, none, { todoStatus: 2, openClass: id })
    },
  },

  actions: {
    ...lazily(() => import('./classEntry'), {
      before_goto_class: 0,
      readClassRoles: 0,
      isClassStaff: 0,
      mayTakePart: 0,
    }),
    ...lazily(() => import('./classActions'), {
      student_plusCheck: 0,
      teacherCheck: 0,
      lecturerCheck: 0,
      frontCheck: 0,
      classSignupBasicAction: 0,
      classDetailsInitAction: 0,
      classSignupGetSignUpInfoAction: 0,
      classSignupGetTopicsAction: 0,
      classSignupBusinessListAction: 0,
      getBusinessList: 0,
      classSignupPostDataAction: 0,
      signStatus: 0,
      getReportDataFn: 0,
      activityForecast: 0,
      getRedPointHintAction: 0,
      activityNoticeHintAction: 0,
      getNoticeAction: 0,
      afterReadAction: 0,
      getClassTeacher: 0,
      getClassStatusFn: 0,
      getExamList: 0,
      getBasicExamByIds: 0,
      getBasicResearchByIds: 0,
      getCourseIds: 0,
      getClassTimeByIdFn: 0,
      getList: 0,
      getNum: 0,
      getClassCourse: 0,
      getClassZaixian: 0,
      getClassRankList: 0,
      getNotFinishNum: 0,
      getMyTasks: 0,
      getMySectionTasks: 0,
      getClassBook: 0,
      getClassBookGroup: 0,
      getClassBookUngroup: 0,
      getClassPhotoData: 0,
      getFileUrl: 0,
      getProcessingSign: 0,
      getSoonSign: 0,
      getSignState: 0,
      getSignListFn: 0,
      getSignLateTimeFn: 0,
      postAskLeaves: 0,
      getSignCountDatas: 0,
    }),
  },
}
