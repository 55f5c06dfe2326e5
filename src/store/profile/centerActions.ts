/*
 * Reads what the member's profile home shows, such as the member's record, grade, learning time,
 * credits and tasks, and answers some questions about rights. The functions that commit take a
 * check from latest before they ask and write to the store only if it still holds, but they return
 * the answer either way. The others just hand the answer to their caller. Both task functions go
 * through readTasks, which fetches a page and lets bringSubjects complete its rows in place.
 */
import activityAPI from '@/api/activity'
import { askList } from '../askList'
import { ownAskAPI } from '@/api/profile/ask'
import { infoAPI } from '@/api/profile/info'
import { recordsAPI } from '@/api/profile/records'
import { classAdminAPI } from '@/api/profile/train'
import { minuteTransformHour } from '@/commons/format/duration'
import { type Fields, http } from '@/commons/network/http'
import { listInParts } from '../inParts'
import { latest } from '../latest'
import { type Page, pageOfRows, sameId } from '../records'
import type { Context } from '../types'
import type { Grade, LearnOther, MemberCenter, MemberTask, ProfileState } from './state'

type ProfileContext = Context<ProfileState>

export async function setProfileCenterDatas({
  commit,
  dispatch,
}: ProfileContext): Promise<MemberCenter> {
  // Has to be taken before the first await, so that it stands for the start of this call and not
  // for the moment the answer arrives. When it no longer holds, the store keeps what it has.
  const isWanted = latest('profileCenter')
  const center = await dispatch('getMemberInfo')
  if (isWanted()) commit('PROFILE_SET_PROFILE_CENTER', center)
  return center
}

export const getMemberGrade = (_: ProfileContext): Promise<Grade> => http.get(infoAPI().grade)

export async function getGradeData({ commit, dispatch }: ProfileContext): Promise<Grade> {
  const isWanted = latest('profileGrade')
  const grade = await dispatch('getMemberGrade')
  if (isWanted()) commit('PROFILE_SET_PROFILE_GRADE', grade)
  return grade
}

/** The member's whole learning time, written out. */
export async function getMemberTotalLearnTime(_: ProfileContext): Promise<string> {
  const { studyTime } = await http.get<{ studyTime: unknown[] }>(recordsAPI().getLearnTimeAllNew)
  // A place that is missing or isn't a number counts as 0, so ['3600', null] becomes 3600, 0, 0.
  // Without the fallback NaN would get into the sum.
  const seconds = [0, 1, 2].map((place) => Number(studyTime[place]) || 0)
  return minuteTransformHour(...seconds)
}

export async function setProfileTotalTime({ commit, dispatch }: ProfileContext): Promise<void> {
  const isWanted = latest('profileTotalTime')
  const time = await dispatch('getMemberTotalLearnTime')
  if (isWanted()) commit('PROFILE_SET_PROFILE_TOTAL_TIME', time)
}

/** Credits and class hours. */
export const getCourseLearnDatas = (_: ProfileContext): Promise<LearnOther> =>
  http.get(infoAPI().getLearnOther)

/** The same of a certain kind or time. */
export const getLearnInfo = (_: ProfileContext, params: Fields): Promise<LearnOther> =>
  http.get(infoAPI().getLearnOther, params)

export async function getTaskFn(
  { commit }: ProfileContext,
  params: Fields,
): Promise<Page<MemberTask>> {
  const isWanted = latest('profileTasks')
  const tasks = await readTasks(infoAPI().task, params)
  if (!isWanted()) return tasks
  commit('PROFILE_SET_PROFILE_TASK_LIST', tasks.items)
  commit('SET_PROFILE_LOAD_END_TASK', tasks.items.length > 0)
  return tasks
}

/**
 * Shares the reading with getTaskFn but commits nothing, so the list in the store stays as it is.
 */
export const getMyTaskFn = (_: ProfileContext, params: Fields): Promise<Page<MemberTask>> =>
  readTasks(infoAPI().myTask, params)

async function readTasks(url: string, params: Fields): Promise<Page<MemberTask>> {
  // Awaited outside the catch: if the tasks themselves can't be read, the call rejects. Only a
  // failure over the subjects is passed over, and as rows are changed after the subjects have
  // arrived, the page is then returned as it came.
  const tasks = pageOfRows(await http.get<Page<MemberTask>>(url, params))
  // They stand there, too, where their subjects can't be had.
  return bringSubjects(tasks).catch(() => tasks)
}

/** A task names its subject by id alone; where the subject leads stands in its own record. */
async function bringSubjects(tasks: Page<MemberTask>): Promise<Page<MemberTask>> {
  const subjects = tasks.items.filter(({ businessType }) => businessType === 2)
  if (subjects.length) {
    const ids = subjects.map(({ businessId }) => businessId)
    type Subject = Pick<MemberTask, 'id' | 'subjectType' | 'url'>
    const found = await listInParts(ids, (some) =>
      askList<Subject>(activityAPI.course_list, { ids: some }),
    )
    for (const task of subjects) {
      // Matched by the task's businessId, not by its own id: task 1 with businessId 7 takes both
      // fields from record 7. A task whose subject isn't found stays unchanged.
      const subject = found.find(({ id }) => sameId(id, task.businessId))
      if (subject) Object.assign(task, { subjectType: subject.subjectType, url: subject.url })
    }
  }
  return tasks
}

/** A rule of the organisation by its key. */
export const personalCenterConfig = (
  _: ProfileContext,
  { key }: { key: string },
): Promise<{ value?: string }> => http.get(infoAPI().ruleConfig + encodeURIComponent(key))

/** Whether the member leads a class. */
export const isTeacher = (_: ProfileContext): Promise<unknown> =>
  http.get(classAdminAPI().train.isTeacher)

export const isExpertFn = (_: ProfileContext, params?: Fields): Promise<unknown> =>
  http.get(ownAskAPI().expert.isExpert, params)

/** The member's right to see dashboards. */
export const dataBoard = (_: ProfileContext, params?: Fields): Promise<unknown> =>
  http.get(infoAPI().dataBoardPower, params)
