/*
 * Builds its table once, at import, with a joining helper of its own. A urlRoot that changes later
 * doesn't reach these addresses.
 */
import { settings } from '@/commons/session/settings'

/**
 * Adds no slash, so urlRoot has to end in one.
 */
const at = (path: string) => settings().global.urlRoot + path

/** Addresses of the training classes. */
export default {
  classList: at('training/student/class-info/activity-list'),
  getRecommendsCoverByClassId: at('training/student/class-info/front/find-by-ids'),
  classInfoAttend: at('training/ftwof/front/ftwof-classInfo-attend'),
  relationClass: at('training/ftwof/front/ftwof-classInfo-join'),
  basicResearchByIds: at('exam/research-activity/front/find-by-ids'),
}
