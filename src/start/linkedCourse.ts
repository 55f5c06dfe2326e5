import '../store/studyModules'

export { courseDetail } from '../pages/study/courseDetail'
