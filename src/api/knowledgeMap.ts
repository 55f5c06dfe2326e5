/*
 * Composes addresses of three services, `course-study`, `human` and `training`, from prefixes that
 * are joined with urlRoot once, at import.
 */
import { at } from './at'

/**
 * All four prefixes end in a slash, so the paths in the table start without one. With a urlRoot of
 * `api/`, `progress` is `api/course-study/course-study-progress/`, and `myCourseList` adds
 * `my-course-list` to it.
 */
const study = at('course-study/')
const progress = `${study}course-study-progress/`
const human = at('human/')
const lecturer = at('training/lecturer/')

/** Addresses of the knowledge map. A member's post is a "position" there, and the job a "job". */
export default {
  basicInfo: `${human}member/edit-detail`,
  myCourseList: `${progress}my-course-list`,
  getCourseDetails: `${progress}my-course-statistics`,
  subordinateList: `${progress}my-subordinate`,
  subStudySituation: `${progress}subordinate-statistics`,
  courseLecturers: `${study}course-front/get-lecturers-by-course-id`,
  lecturersInfo: `${lecturer}find-lecturers-by-ids`,
  studentsLevel: `${lecturer}find-by-member`,
  courseTopic: `${study}topic`,
  topicLinkedCourse: `${study}course-info/topic-related`,
  tagsEmit: `${human}member/get-member-tags`,
  tagRelated: `${human}tag`,
  postRelatedCourse: `${study}course-front/course-info-progress`,
  positionDetails: `${human}job`,
  courseRecommnd: `${study}course-info/front/recommend-course`,
  lectuerRelatedCourse: `${study}course-front/lecturer-course`,
  postRelatedInfo: `${human}position`,
  subjectRelatedInfo: `${study}course-info/ids`,
}
