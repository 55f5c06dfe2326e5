import { listInParts } from '@/store/inParts'
import { askForFinished } from '../own/finished'
import { askList } from '../askList'
import { courseAPI } from '@/api/study'
import { addressOf } from '../addressOf'
import { http } from '@/commons/network/http'
import { logged } from '../logged'
import { type Id, listOf } from '../records'
import type { Context } from '../types'
import { type ProgressRecords, isNewest, merging, sectionsOf } from './chapters'
import { learningOrder } from './learningOrder'
import { sameCourse } from './opening'
import { sectionProgress } from './firstQuestions'
import type { StudyState } from './store'
import { type CourseChapter, type ExamBrief, type SectionProgress, SectionType } from './types'

type StudyContext = Context<StudyState>

/** What is merged into the chapters of the open course. Without `examData` known exam figures stay. */
export interface Merge {
  chapters?: CourseChapter[]
  progress: ProgressRecords
  examData?: ExamBrief[] | undefined
}

/** Merges progress into the chapters and works out anew what the learning order keeps closed. */
export async function changeProgress(
  { state, commit }: StudyContext,
  { chapters, progress, examData }: Merge,
): Promise<void> {
  const merged = (chapters?.length ? chapters : state.courseChapters).map((chapter) => ({
    ...chapter,
    courseChapterSections: (chapter.courseChapterSections ?? []).map(merging(progress, examData)),
  }))
  const order = learningOrder(merged, state.courseInfo, ({ finishStatus }) => finishStatus)
  const locked = merged.map((chapter, place): CourseChapter => {
    const { isLocked, current, sections } = order[place]!
    return {
      ...chapter,
      lockIcon: isLocked,
      curIdx: [place, current],
      courseChapterSections: chapter.courseChapterSections.map((section, at) =>
        Boolean(section.lockIcon) === sections[at]
          ? section
          : { ...section, lockIcon: sections[at]! },
      ),
    }
  })
  commit('SET_COURSE_CHAPTERS', locked)
}

/** Reads the progress of the open course anew, with `withExams` also its exams. */
export async function updateCourseProgress(
  context: StudyContext,
  withExams?: boolean,
): Promise<void> {
  const { state, commit, dispatch } = context
  const { id: courseId } = state.courseInfo
  if (!courseId || !sectionsOf(state.courseChapters).length) return
  const isOpen = sameCourse()
  const { asked, reply } = sectionProgress.ask({ courseId, chapters: state.courseChapters })
  const exams = withExams
    ? dispatch('getExamSection', {}).catch(() => undefined)
    : Promise.resolve([])
  if (state.courseProgressLoad === 'failed') commit('SET_COURSE_PROGRESS_LOAD', 'loading')

  try {
    const records = await reply
    if (!isOpen()) return
    // What a post has been told since then is newer.
    const isNews = ({ resourceId }: SectionProgress) => isNewest(courseId, resourceId, asked)
    const progress = listOf(records).filter(isNews)
    await dispatch('changeProgress', { progress })
    askForFinished(
      sectionsOf(state.courseChapters).map((one) => ({ ...one, id: one.resourceId })),
      () => isOpen() && dispatch('updateCourseProgress', withExams),
    )
    commit('SET_COURSE_PROGRESS_LOAD', 'ready')
    const examData = await exams
    if (examData && isOpen()) {
      await dispatch('changeProgress', { progress: progress.filter(isNews), examData })
    }
  } catch {
    // The order that is known goes on to hold.
    if (isOpen() && state.courseProgressLoad === 'loading') {
      commit('SET_COURSE_PROGRESS_LOAD', 'failed')
    }
  }
}

/** The member's records of the course's exams; nothing when it has none. */
export async function getExamSection(
  { state }: StudyContext,
  { chapters = state.courseChapters }: { chapters?: CourseChapter[] },
): Promise<ExamBrief[] | undefined> {
  const ids = sectionsOf(chapters)
    .filter(({ sectionType }) => sectionType === SectionType.exam)
    .map(({ resourceId }) => resourceId)
  if (!ids.length) return undefined
  return logged(
    'exams',
    listInParts(ids, (part) => askList<never>(`${courseAPI().basicExamByIds}?ids=${part}`)),
  )
}

/** Reports that the study of a section begins. Resolves with the id of its log, empty when it failed. */
export async function startProgress({ state, commit }: StudyContext, sectionId: Id): Promise<Id> {
  const { localCreateTime } = state
  const created = localCreateTime > 0 ? `&createTime=${localCreateTime}` : ''
  const url = `${addressOf(courseAPI().startProgressUrl, sectionId)}?clientType=1${created}`
  commit('SET_LOCAL_CREATE_TIME', 0)
  try {
    const { id } = await logged('start-progress', http.get<{ id?: Id }>(url))
    if (id) commit('SET_STUDY_LOG_ID', id)
    return id ?? ''
  } catch {
    return ''
  }
}
