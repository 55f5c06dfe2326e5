import api from '@/api/activity'
import { askList } from '../askList'
import classAPI from '@/api/class'
import { sysAPI } from '@/api/sys'
import { type Fields, http } from '@/commons/network/http'
import type { Time } from '@/commons/format/time'
import { latest } from '../latest'
import { type Id, counted, listOf } from '../records'
import type { Context } from '../types'
import { noteSignUp } from './ownExam'

export interface ListedExam {
  id: Id
  name: string
  joinNumber?: number | null
  /** In hundredths. */
  credit?: number | null
  startTime?: number | null
  endTime?: number | null
  /** How often the member has taken it, if the back end says so. */
  examedTimes?: number | null
}

interface WantedPage {
  pageNum: number
  size: number
  /** 0: all. 1: in progress. 2: to come. 3: over. */
  status: number
}

async function pageOf<T>(url: string, wanted: WantedPage, more?: Fields): Promise<T[]> {
  const { pageNum: page, size: pageSize, status: searchStatus } = wanted
  const fields = { page, pageSize, searchStatus, ...more }
  return askList(url, fields)
}

export interface ListedClass {
  id: Id
  className: string
  coverPath?: string | null
  /** 1 draft, 2 being planned, 3 enrolment, 4 to begin, 5 running, 6 to be closed, 7 closed, 8 revoked. */
  status?: number
  organization?: { name?: string } | null
  startTime?: Time
  endTime?: Time
  topics?: { topicId: Id; topicName?: string }[] | null
}

/** A class in which a lesson is taught face to face. */
export interface LessonClass extends ListedClass {
  classInfo: ListedClass & { bannerPath?: string | null }
  classActivity?: { startTime?: Time } | null
  bannerPath?: string | null
  /** 1: the member has finished the lesson there. */
  finishStatus?: number
}

export const getTopicsAction = (_: unknown, ids: Id[]): Promise<{ id: Id; name: string }[]> =>
  askList(`${sysAPI().topicIds}?ids=${ids.map(encodeURIComponent).join(',')}`)

async function bringTopicNames<T extends ListedClass>(
  { dispatch }: Context,
  classes: T[],
): Promise<T[]> {
  const ids = classes.flatMap(({ topics }) => listOf(topics).map(({ topicId }) => topicId))
  if (!ids.length) return classes
  const found = await dispatch('getTopicsAction', ids)
  const names = new Map(found.map(({ id, name }) => [String(id), name]))
  for (const topic of classes.flatMap(({ topics }) => listOf(topics))) {
    const topicName = names.get(String(topic.topicId))
    if (topicName) topic.topicName = topicName
  }
  return classes
}

/** As they come: lists that don't show the names of topics needn't wait for them. */
export const getClassRows = (_: unknown, wanted: WantedPage): Promise<ListedClass[]> =>
  pageOf(classAPI.classList, wanted)

export const getClassDataListAction = async (
  context: Context,
  wanted: WantedPage,
): Promise<ListedClass[]> =>
  bringTopicNames(context, await context.dispatch('getClassRows', wanted))

interface WantedLessonClasses {
  ftwofId: Id
  pageNum: number
  size: number
  filter?: string
}

/** The classes of a lesson that the member attends, or those that are open to join. */
export async function getLessonClassRows(
  _: unknown,
  asked: WantedLessonClasses,
): Promise<LessonClass[]> {
  const { ftwofId, pageNum: page, size: pageSize, filter } = asked
  const url = filter === 'attend' ? classAPI.classInfoAttend : classAPI.relationClass
  const items = await askList<LessonClass>(url, { ftwofId, page, pageSize })
  const classes = items.map((item) => {
    const { id, className, status, bannerPath, topics } = item.classInfo
    const { startTime } = item.classActivity ?? item
    return {
      ...item,
      id,
      className,
      status,
      bannerPath,
      topics: listOf(topics),
      startTime,
    } as LessonClass
  })
  return counted(classes, items)
}

export const getCourseClassListAction = async (
  context: Context,
  asked: WantedLessonClasses,
): Promise<LessonClass[]> =>
  bringTopicNames(context, await context.dispatch('getLessonClassRows', asked))

export const getExamDataListAction = (_: unknown, wanted: WantedPage): Promise<ListedExam[]> =>
  pageOf<ListedExam>(api.exam, wanted, { clientType: 2 })

export interface ListedResearch {
  id: Id
  name: string
  /** 1 unpublished, 2 not started, 3 in progress, 4 over, 5 revoked. */
  status?: number
  joinNumber?: number | null
  startTime?: Time
  endTime?: Time
}

export const getResearchDataListAction = (
  _: unknown,
  wanted: WantedPage,
): Promise<ListedResearch[]> => pageOf(api.research, wanted)

/** An evaluation that a training class asks for. */
export interface ListedAssessment {
  /** The questionnaire. */
  businessId: Id
  businessName?: string
  /** The activity of the class that it is about; without one it is about the class. */
  activityId?: Id | null
  joinNum?: number
  startTime?: Time
  endTime?: Time
}

const EVALUATION = 2

export const getAssessmentRows = (
  _: unknown,
  asked: { classId: Id; memberId: Id },
): Promise<ListedAssessment[]> =>
  askList(api.tran.assessList, { ...asked, businessType: EVALUATION })

export async function getAssessDataListAction(
  { dispatch }: Context,
  asked: { classId: Id; memberId: Id },
): Promise<ListedAssessment[]> {
  const list = await dispatch('getAssessmentRows', asked)
  if (!list.length) return []
  const ids = list.map(({ businessId }) => businessId).join(',')
  return dispatch('getJoinNumAction', { ids, list })
}

/** Adds how many members took part. */
export async function getJoinNumAction(
  _: unknown,
  { ids, list }: { ids: string; list: ListedAssessment[] },
): Promise<ListedAssessment[]> {
  const found = await askList<ListedResearch>(classAPI.basicResearchByIds, { ids })
  const counts = new Map(found.map(({ id, joinNumber }) => [String(id), joinNumber ?? 0]))
  return list.map((entry) => {
    const joinNum = counts.get(String(entry.businessId))
    return joinNum === undefined ? entry : { ...entry, joinNum }
  })
}

export interface Lecturer {
  id: Id
  lecturerName: string
}

/** The lecturers of a class activity. Nobody is left from the activity asked for before. */
export async function getLecturesByActId({ commit }: Context, activityId: Id): Promise<Lecturer[]> {
  const isLatest = latest('lecturers')
  commit('SET_LECTURES_LIST', [])
  const url = api.tran.findLecturesByActId + encodeURIComponent(activityId)
  const lecturers = await askList<Lecturer>(url)
  if (isLatest()) commit('SET_LECTURES_LIST', lecturers)
  return lecturers
}

/** Signs the member up with what an exam asks to know. */
export async function submitSiginDataAction(
  { rootState }: Context,
  form: Fields & { examId: Id },
): Promise<void> {
  const reply = await http.post<{ id?: Id } | null>(api.exam_signUp, form)
  const needsAudit = rootState.exam.isApplicantNeedAudit === 1
  if (reply?.id) noteSignUp(form.examId, { id: reply.id, status: needsAudit ? 1 : 2 })
}

/** What the organisation knows of the signed-in member. */
export interface UserDetail {
  fullName?: string
  /** The account. */
  name?: string
  sex?: number | string | null
  phoneNumber?: string | null
  email?: string | null
  organization?: { name?: string } | null
  compOrganization?: { name?: string } | null
  memberDetail?: { credentialValue?: string | null } | null
}

export const userDetailAction = (_: unknown, wanted: Fields = {}): Promise<UserDetail> =>
  http.get(api.userDetail, wanted)
