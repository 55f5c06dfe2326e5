import { at } from './at'

/** Apart from the other activities, since the first home page asks for them. */
export default {
  getExternalActivityIds: at('course-study/external-activity/list'),
  externalRegister: at('course-study/external-activity-progress/student/registering/'),
  externalVisits: at('course-study/external-activity/visits'),
}
