import { watch } from 'vue'
import { courseAPI } from '@/api/study'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { existing } from '../existing'
import { courseRoute } from './courseRoute'
import { failureText, messageBox, toast } from '@/commons/screen/feedback'
import { leaveScreen } from '@/commons/screen/stepBack'
import { statusAfter } from '@/commons/screen/loadStatus'
import { HttpFailure, http, isMute } from '@/commons/network/http'
import { inTime } from '@/commons/keeping/inTime'
import { rootVm } from '@/commons/session/setVm'
import { date } from '@/commons/format/time'
import { allScreens } from '@/commons/links/allScreens'
import { type Way, screenCanAskAgain } from '@/commons/links/screenCanAskAgain'
import { vouchFor } from '@/commons/links/vouched'
import { loadTexts, texts } from '@/i18n'
import { latest } from '../latest'
import { masked } from '../masked'
import { type Id, sameId } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import { sameCourse } from './opening'
import { sectionsOf, withKnown } from './chapters'
import { registration, sectionProgress } from './firstQuestions'
import { latestOf } from './keptStudy'
import { courseOf } from './courseDetail'
import { askForFiles } from './recordings'
import type { StudyState } from './store'
import { type CourseChapter, type CourseDetail, type CourseInfo, URL_COURSE } from './types'

type StudyContext = Context<StudyState>

/** How a course is opened; `entrance` marks where from, and travels with its progress posts. */
export interface CourseRequest {
  courseId: Id
  type?: number | undefined
  isRequired?: number | undefined
  entrance?: string | number | undefined
}

/** What a screen still knows of its course, when another one has taken its place in the store. */
export interface KnownCourse extends Pick<
  StudyState,
  'courseChapters' | 'courseTopics' | 'courseProgressLoad'
> {
  currentResourceId: Id
}

/** Opens a course: in the detail screen, as a web page of its own, or not at all on a phone. */
export async function validateCourseInfo(
  context: StudyContext,
  { isByLink, ...request }: CourseRequest & Way,
): Promise<void> {
  const isLatest = latest('course')
  const isHere = staying()
  const isWanted = () => isLatest() && isHere()
  bringScreen(request.courseId).catch(() => {})
  try {
    const course = await masked(context, () => readCourse(request))
    if (!isWanted()) return
    if (course.isForPC) return await refuse()
    if (course.detail.source === URL_COURSE) {
      return await openPage(context, request, course.detail, 'push')
    }
    const query = request.entrance ? { entrance: String(request.entrance) } : {}
    await context.dispatch('dealCourseInfo', { ...request, query, courseInfoRes: course.detail })
  } catch (failure) {
    // The end of the session has words of its own.
    if (!isWanted() || (failure as HttpFailure).status === 401) return
    if (screenCanAskAgain(failure, { isByLink })) throw failure
    if (!(await showFailure(failure))) {
      await loadTexts()
      const { gone, componentsStatusComponentsLoadError } = texts.componentsStrings
      void toast(statusAfter(failure) === 'gone' ? gone : componentsStatusComponentsLoadError)
    }
  }
}

async function readDetail(url: string, { courseId, type }: CourseRequest): Promise<CourseDetail> {
  const address = addressOf(url, courseId)
  return courseOf(existing(await http.get<CourseDetail>(address, { type: type || undefined })))
}

async function readCourse(request: CourseRequest) {
  // Together: the player is to be there within a second.
  const forPC = readForPC(request.courseId)
  forPC.catch(() => {})
  const detail = await readDetail(courseAPI().courseDetailUrl, request)
  return { detail, isForPC: detail.source !== URL_COURSE && (await forPC) }
}

async function readForPC(courseId: Id): Promise<boolean> {
  const url = courseAPI().coursePublishClient + encodeURIComponent(courseId)
  const published = await askList<{ publishClient?: number }>(url)
  return Array.isArray(published) && published[0]?.publishClient === 1
}

/** The code of the screen comes along with its course. */
async function bringScreen(id: Id): Promise<void> {
  await allScreens()
  const { matched } = rootVm.$router.resolve({ name: 'course-detail-index', params: { id } })
  const load: unknown = matched.at(-1)?.components?.default
  if (typeof load === 'function') await load()
}

async function refuse(): Promise<void> {
  await loadTexts()
  const { title, msg7, confirm } = texts.studyStrings.tips
  await messageBox({ title, message: msg7, confirm })
}

/** False for a failure that has no words of its own. */
async function showFailure(failure: unknown): Promise<boolean> {
  const message = await failureText(failure)
  if (message) await messageBox({ message })
  return Boolean(message)
}

/** Hands a URL course to its own screen. The placeholder for the token stays: addresses are shared. */
async function openPage(
  context: StudyContext,
  request: CourseRequest,
  detail: CourseDetail,
  way: 'push' | 'replace',
): Promise<void> {
  const [section] = sectionsOf(detail.courseChapters ?? [])
  // Nothing of it is left to study.
  if (!section) throw new HttpFailure(404)
  fill(context, request, detail)
  context.dispatch('registerStudy', { courseId: request.courseId }).catch(() => {})
  await rootVm.$router[way]({
    name: 'CourseUrl',
    state: vouchFor(section.url ?? ''),
    query: {
      url: section.url,
      type: '',
      location: 0,
      size: 0,
      name: detail.name,
      id: section.id,
      courseId: detail.id,
    },
  })
}

function clear({ commit }: StudyContext): void {
  commit('SET_COURSE_INFO', {})
  commit('SET_COURSE_TOPICS', [])
  commit('SET_COURSE_CHAPTERS', [])
  commit('SET_COURSE_ATTACHMENTS', [])
  commit('SET_COURSE_PROGRESS_LOAD', 'loading')
}

const infoOf = (detail: CourseDetail): CourseInfo => ({
  id: detail.id,
  name: detail.name,
  description: detail.description,
  avgScore: detail.avgScore,
  cover: detail.coverPath ?? '',
  releaseOrg: detail.releaseOrg?.name ?? '',
  releaseTime: date(detail.shelveTime),
  addType: detail.addType,
  learnSequence: detail.learnSequence,
  credit: detail.credit,
  courseHour: detail.courseHour,
  source: detail.source,
})

function fill(
  context: StudyContext,
  { entrance }: CourseRequest,
  detail: CourseDetail,
  known?: KnownCourse,
): void {
  const { commit } = context
  const { courseChapters = [] } = detail
  clear(context)
  const isRead = known?.courseProgressLoad === 'ready' || !sectionsOf(courseChapters).length
  if (isRead) commit('SET_COURSE_PROGRESS_LOAD', 'ready')
  commit('SET_COURSE_INFO', infoOf(detail))
  commit('SET_COURSE_TOPICS', known?.courseTopics ?? [])
  commit('SET_COURSE_CHAPTERS', withKnown(courseChapters, known?.courseChapters ?? []))
  commit('SET_COURSE_ATTACHMENTS', detail.courseAttachments ?? [])
  commit('SET_COURSE_ENTRANCE', entrance ?? null)
  commit('SET_COURSE_UUID', newMark())
  commit('SET_UNREGISTERED_STUDY', undefined)
  commit('SET_CURRENT_RESOURCEID', known?.currentResourceId ?? '')
}

const newMark = () => Date.now().toString(36) + Math.random().toString(36).slice(2)

const formOf = ({ courseId, type, isRequired }: CourseRequest) => ({
  courseId,
  type: type || undefined,
  isRequired: isRequired || undefined,
})

/** Resolves once the first questions about a course that is about to be shown are on their way. */
async function sendFirstQuestions(
  request: CourseRequest,
  { courseChapters: chapters = [] }: CourseDetail,
): Promise<void> {
  if (!sectionsOf(chapters).length) return
  registration.askAhead(formOf(request))
  sectionProgress.askAhead({ courseId: request.courseId, chapters })
  await new Promise((sent) => setTimeout(sent))
}

/** Fills the store with a course that has been read, and opens the detail screen. */
export async function dealCourseInfo(
  context: StudyContext,
  {
    query,
    courseInfoRes,
    ...request
  }: CourseRequest & { query?: { entrance?: string }; courseInfoRes: CourseDetail },
): Promise<void> {
  await sendFirstQuestions(request, courseInfoRes)
  fill(context, { ...request, entrance: request.entrance ?? query?.entrance }, courseInfoRes)
  followProgress(context, request, courseInfoRes)
  const { courseId: id, type, isRequired } = request
  await rootVm.$router.push(courseRoute({ id, type, isRequired }, query))
}

function followProgress(
  { dispatch }: StudyContext,
  request: CourseRequest & { isPerview?: boolean | undefined },
  { courseChapters: chapters = [] }: CourseDetail,
): void {
  // Most begin there; where else, the answer to the registration tells.
  askForFiles(sectionsOf(chapters)[0])
  void dispatch('courseProgress', { ...request, chapters })
}

/**
 * Loads the course of a screen that finds none, or another one, in the store. Resolves with nothing
 * when the course doesn't belong there: then this screen is left or replaced already.
 */
export async function getCourseInfo(
  context: StudyContext,
  {
    isPerview,
    known,
    ...request
  }: CourseRequest & { isPerview?: boolean; known?: KnownCourse | undefined },
): Promise<CourseDetail | undefined> {
  const isLatest = latest('course')
  const isHere = staying()
  clear(context)
  try {
    const { detail, isForPC } = isPerview
      ? { detail: await readDetail(courseAPI().coursePreviewlUrl, request), isForPC: false }
      : await readCourse(request)
    if (!isLatest() || !isHere()) return undefined
    if (isForPC) {
      await refuse()
      if (isHere()) leaveScreen()
      return undefined
    }
    if (!isPerview && detail.source === URL_COURSE) {
      await openPage(context, request, detail, 'replace')
      return undefined
    }
    if (!isPerview) {
      await sendFirstQuestions(request, detail)
      if (!isLatest() || !isHere()) return undefined
    }
    fill(context, request, detail, known)
    followProgress(context, { ...request, isPerview }, detail)
    return detail
  } catch (failure) {
    // A lost network is told by the screen itself, with a way to try again.
    const isTold = !isMute(failure as HttpFailure) && isLatest() && isHere()
    if (isTold) await showFailure(failure)
    throw failure
  }
}

/** Reads anew what all members together think of the open course or subject. */
export async function updateAvgScore(
  { state, commit }: StudyContext,
  request: CourseRequest,
): Promise<void> {
  const { avgScore } = await readDetail(courseAPI().courseDetailUrl, request)
  if (avgScore === undefined) return
  const { courseId: id } = request
  const { courseInfo, subjectInfo } = state
  if (sameId(courseInfo.id, id)) commit('SET_COURSE_INFO', { ...courseInfo, avgScore })
  if (sameId(subjectInfo.id, id)) commit('SET_SUBJECT_CHAPTERS', { avgScore })
}

/** So long, in ms, is the registration waited for. */
const REGISTRATION = 1000

/** The screen of the course tries that by itself. */
const registeredAgain = (state: StudyState) =>
  new Promise<void>((resolve) => {
    watch(
      () => state.unregisteredStudy,
      () => resolve(),
      { once: true },
    )
  })

/** Reads the member's progress of a course that was just opened, and registers its study. */
export async function courseProgress(
  { state, dispatch }: StudyContext,
  {
    chapters,
    isPerview,
    ...request
  }: CourseRequest & { chapters: CourseChapter[]; isPerview?: boolean | undefined },
): Promise<void> {
  if (!sectionsOf(chapters).length || !sameId(state.courseInfo.id, request.courseId)) return
  // Progress alone would offer another section first than the one to go on with.
  const registered = () => dispatch('registerStudy', request).catch(() => registeredAgain(state))
  if (!isPerview) await inTime(registered(), REGISTRATION)
  await dispatch('updateCourseProgress', !isPerview)
}

/** Registers the study of a course; the answer names the section to go on with. */
export async function registerStudy(
  { state, commit }: StudyContext,
  request: CourseRequest,
): Promise<void> {
  const { courseId } = request
  const isOpen = sameCourse(courseId)
  // The back end may not have it yet. Read now: it may be sent before the answer comes.
  const studied = latestOf(courseId).catch(() => undefined)
  const registering = registration.ask(formOf(request)).reply
  registering.catch(() => {})
  const continueAt = (current: Id | undefined) => {
    if (!isOpen() || !current) return
    commit('SET_CURRENT_RESOURCEID', current)
    askForFiles(
      sectionsOf(state.courseChapters).find(({ resourceId }) => sameId(resourceId, current)),
    )
  }
  const own = await studied
  continueAt(own)
  try {
    const answer = await registering
    if (isOpen()) commit('SET_UNREGISTERED_STUDY', undefined)
    if (!own) continueAt(answer?.currentResourceId)
  } catch (failure) {
    // The course opens all the same, and its screen registers it once more.
    if (isOpen()) commit('SET_UNREGISTERED_STUDY', request)
    throw failure
  }
}
