import { settings } from '@/commons/settings'

/** Addresses of courses, built anew at each call. */
export function courseAPI() {
  const { urlRoot } = settings().global
  const at = (path: string) => urlRoot + path

  return {
    getScoreUrl: at('course-study/score'),
    submitScoreUrl: at('course-study/course-front/score'),
    submitScoreMatchUrl: at('microclass/works/member-mark-score'),
    shareCount: at('course-study/course-front/count-share'),
    offlineStudyTime: at('course-study/course-front/batch-study-progress'),
    researchShareCount: at('exam/research-activity/share'),
  }
}
