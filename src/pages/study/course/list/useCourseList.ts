/*
 * Binds the shared study list to the store's actions and mutations for courses, and passes on what
 * it returns with two members renamed.
 */
import { store } from '@/store/store'
import { useStudyList } from '../../components/useStudyList'

/** Other values are for subjects, and for clients on a desktop. */
const COURSES_FOR_PHONES = { type: 0, publishClient: 2 }

export function useCourseList() {
  const { cards, toCard, ...list } = useStudyList({
    // The fixed values are spread last, so they win over list parameters of the same name.
    ask: (params) =>
      store.dispatch('getCourseList', { params: { ...params, ...COURSES_FOR_PHONES } }),
    share: (courses) => store.commit('SET_COURSE_LIST', courses),
    update: (edit) => store.commit('UPDATE_COURSE_LIST_ITEM', edit),
    open: ({ id }) => store.dispatch('validateCourseInfo', { courseId: id }),
  })
  return { ...list, courseList: cards, toCourse: toCard }
}
