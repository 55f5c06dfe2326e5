/*
 * Reads posts and the courses that they ask for. Most of it passes an answer straight on;
 * getProgressCourseList joins two answers into one row per course. Nothing is kept in the store.
 */
import { jobsAPI } from '@/api/profile/jobs'
import { askList } from '../askList'
import { http } from '@/commons/network/http'
import { existing } from '../existing'
import { type Id, type Listed, listOf, sameId } from '../records'
import type { Context } from '../types'

export interface Post {
  id: Id
  name?: string
  /** The competency model. */
  desc?: string | null
  /** Its description, as a stored file. */
  attachmentId?: string | null
  /** What has to be learned for it. */
  studyConfigs?: Listed<{ businessId: Id }>
  /** Where it may lead to. */
  devPositions?: Listed<{ id: Id; name: string }>
}

export interface Requirement {
  courseId: Id
  courseName?: string | null
  /** 2 subject, anything else a course. */
  businessType?: number
  isRequired?: number
  finishStatus?: number | null
}

interface MergedRequirement {
  id: Id
  courseName?: string
  finishStatus: number
  subjectType: number | ''
  subjectUrl: string
}

export const getJobsList = (_: Context): Promise<Post[]> => askList(jobsAPI().jobs.list)

export const getJobDetail = (_: Context, id: Id): Promise<Post> =>
  http.get<Post>(jobsAPI().jobs.detail, { id }).then(existing)

export const getJobCourseList = (_: Context, { ids }: { ids: string }): Promise<Requirement[]> =>
  http.ask(jobsAPI().jobs.courseList, { ids })

/** Courses in their order, each with how far the member is. */
export async function getProgressCourseList(
  _: Context,
  { ids }: { ids: string },
): Promise<MergedRequirement[]> {
  type Progress = Requirement & { subjectType?: number; subjectUrl?: string }
  const { courseProgressList, courseList } = jobsAPI().jobs
  // The first answer gives the courses, their names and their order, the second how far the member
  // is. They don't depend on each other and so run together, but if either fails the whole call
  // rejects.
  const [courses, progress] = await Promise.all([
    http.ask<Listed<{ id: Id; name?: string }>>(courseProgressList, { ids }),
    http.ask<Listed<Progress>>(courseList, { ids }),
  ])
  return listOf(courses).map(({ id, name }) => {
    // With courses 5 and 8 and progress for 8 alone, 5 still gets a row, with finishStatus 0 and
    // empty subject fields. Progress for a course that isn't in the first list is dropped.
    const own = listOf(progress).find(({ courseId }) => sameId(courseId, id))
    const { finishStatus, subjectType = '', subjectUrl = '' } = own ?? {}
    return {
      id,
      ...(name !== undefined && { courseName: name }),
      finishStatus: finishStatus || 0,
      subjectType,
      subjectUrl,
    }
  })
}
