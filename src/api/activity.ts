/*
 * Joins urlRoot with fixed paths into one table of addresses. It is built once, at import, so
 * settings() must offer `global` by then and a later urlRoot isn't picked up.
 */
import { settings } from '@/commons/settings'

const { urlRoot } = settings().global

/** Addresses of live sessions and activities. */
export default {
  genseeCreateDetail: `${urlRoot}course-study/gensee-student/simple-detail`,
  access: `${urlRoot}course-study/gensee-student/access`,
  genseeDetail: `${urlRoot}course-study/gensee-student/detail/`,
  getDemandDatas: `${urlRoot}course-study/gensee-student/gensee-record-list`,
  examRecords: `${urlRoot}exam/exam-record/front/page`,
  demandCountUrl: `${urlRoot}course-study/gensee-student/access-record`,
  home: {
    getExternalActivityIds: `${urlRoot}course-study/external-activity/list`,
  },
}
