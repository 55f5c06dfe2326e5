/** Arrives without the screens of all other features. */
export const COURSE = '/study/course/detail/'

/** Brings all screens: their routes, the modules of the store, the texts. */
const ALL_SCREENS = ['start/screens.ts', 'i18n/rest-zh.ts']

interface LinkedScreen {
  /** What adds its route. */
  way: string[]
  /** The screen, and the actions that it begins with. */
  modules: string[]
  /** Its first questions; "*" is the id behind the beginning of its address. */
  asks: string[]
}

/**
 * The screens that a link may open first, from a notification or a shared card, by the beginning of their
 * addresses. The build writes into the page which files and answers each needs: all are on their way before the
 * client has arrived. Without its row a screen opens as well, only later.
 */
export const LINKED_SCREENS: Record<string, LinkedScreen> = {
  [COURSE]: {
    way: ['start/linkedCourse.ts'],
    modules: [
      'pages/study/course/detail/CourseDetailScreen.vue',
      'store/study/openActions.ts',
      'store/study/courseActions.ts',
      'store/study/objectActions.ts',
      'store/study/progressActions.ts',
    ],
    asks: [
      'system/setting',
      'course-study/course-info/ids?ids=*',
      'course-study/course-front/info/*',
      'system/rule-config/key?key=COURSE_COMPLETE_RULE',
      'system/rule-config/key?key=COURSE_STUDY_TIME_STATISTICS_RULE',
    ],
  },
  '/activity/basic/exam/': {
    way: ALL_SCREENS,
    modules: [
      'pages/activity/exam/ExamBasicScreen.vue',
      'store/activity/examActions.ts',
      'store/activity/examEntry.ts',
    ],
    asks: ['system/setting', 'exam/exam/front/user-record/*'],
  },
  '/classdetails/': {
    way: ALL_SCREENS,
    modules: [
      'pages/train/home/ClassDetailsScreen.vue',
      'store/train/classActions.ts',
      'store/train/classEntry.ts',
    ],
    asks: [
      'system/setting',
      'training/student/class-info/admin/basic/*',
      'training/student/class-info/student-plus-check/*',
    ],
  },
  '/activity/gensee/': {
    way: ALL_SCREENS,
    modules: ['pages/activity/gensee/GenseeScreen.vue', 'store/activity/genseeActions.ts'],
    asks: ['system/setting', 'course-study/gensee-student/simple-detail/*'],
  },
}
