/*
 * Opens a subject and keeps its items in step with the back end. Registration commits the
 * subject's info and starts the chapter read; the chapters go into the state, and from there their
 * resources are looked up kind by kind and merged back batch by batch. Chapters live twice in the
 * state, inside `subjectInfo` and as `subjectContentItems`, and the second copy is written when a
 * batch or a count is merged. As replies may come after another subject has been opened, actions
 * that wait check for that before they commit a reply.
 */
import { courseAPI } from '@/api/study'
import { askList } from '../askList'
import { subjectAPI } from '@/api/subject'
import { getModuleCoverUrl } from '@/commons/format/covers'
import { failureText, messageBox } from '@/commons/screen/feedback'
import { HttpFailure, http, isMute } from '@/commons/network/http'
import { parsed } from '@/commons/network/reply'
import { loadTexts, texts } from '@/i18n'
import { latest } from '../latest'
import { listInParts } from '../inParts'
import { logged } from '../logged'
import { masked } from '../masked'
import { askForFinished } from '../own/finished'
import { type Id, type Page, listOf, sameId } from '../records'
import type { Context } from '../types'
import { byId, isNewest, noteCounted } from './chapters'
import { staying } from '../staying'
import { sameSubject } from './opening'
import type { StudyState } from './store'
import { type Lookup, askChapters, merged, standingsOf } from './subjectItems'
import {
  type Attachment,
  type RankedLearner,
  type SectionProgress,
  SectionType,
  type SubjectCard,
  type SubjectChapter,
  type SubjectInfo,
  type SubjectItem,
  type SubjectRegion,
  type SubjectView,
} from './types'

type StudyContext = Context<StudyState>

/** Answer to a registration. */
export interface SubjectRegistration extends Pick<
  SubjectInfo,
  | 'id'
  | 'name'
  | 'avgScore'
  | 'description'
  | 'versionId'
  | 'courseScore'
  | 'credit'
  | 'courseHour'
  | 'learnSequence'
> {
  /** 1: for desktops only. */
  publishClient?: number
  businessTopics?: { topicId: Id }[]
  courseAttachments?: Attachment[]
  photos?: { path: string; name?: string; createTime?: number; attachmentId?: Id }[]
  registerMemberCount?: number
  coverPath?: string
  register?: boolean
  studyProgress?: { studyTotalTime?: number }
  /** JSON: how the organisation laid out the page. */
  styles?: string
}

/** Opens a subject for the signed-in member. "failed": it is for desktops only, and the member knows. */
export async function registerSubject(
  context: StudyContext,
  { subjectId, vm }: { subjectId: Id; vm?: SubjectView },
): Promise<SubjectRegistration | 'failed'> {
  const { commit, dispatch } = context
  // Both checks are set up before the request, so that they refer to this opening. Once either
  // fails, the reply is still returned but leaves the state alone.
  const isLatest = latest('subject')
  const isHere = staying()
  const isWanted = () => isLatest() && isHere()
  // Done before the request, so that the items of the subject before don't show while it runs.
  // `subjectInfo` stays until the reply is accepted.
  commit('SET_SUBJECT_CONTENT_ITEMS_CLEAR')
  const register = () =>
    http.post<SubjectRegistration>(subjectAPI().subjectRegisterUrl, { courseId: subjectId })
  let reply: SubjectRegistration
  try {
    reply = await masked(context, register)
  } catch (failure) {
    // The message depends on the opening still being wanted; the rejection doesn't, so the caller
    // learns of the failure either way.
    if (isWanted()) await showFailure(failure)
    throw failure
  }
  if (!isWanted()) return reply
  if (reply.publishClient === 1) {
    await refuse()
    return 'failed'
  }
  const subjectInfo = infoOf(reply)
  // A subject without topics asks for no related ones, so the cards of the subject before would
  // otherwise stay.
  commit('SET_SUBJECT_RELATED', [])
  commit('SET_SUBJECT_CHAPTERS', subjectInfo)
  // Topics 3 and 7 become "3,7"; no topics give an empty string, and the request is skipped. A
  // failure can be swallowed below because `getSubjectRelated` has already recorded it in the
  // state.
  const topicId = subjectInfo.businessTopics.map((topic) => topic.topicId).join(',')
  if (topicId) dispatch('getSubjectRelated', { topicId, subjectId }).catch(() => {})
  // Not awaited: the caller gets the reply before the chapters are there. It has to follow the
  // commit of the info, whose id `takeChapters` reads and whose empty chapter list keeps old items
  // from being merged in.
  void dispatch('getSubjectChapters', { subjectInfo, subjectId, vm })
  return reply
}

async function refuse(): Promise<void> {
  await loadTexts()
  const { title, msg8, confirm } = texts.studyStrings.tips
  await messageBox({ title, message: msg8, confirm })
}

/** A lost network is told by the screen itself, with a way to try again. */
async function showFailure(failure: unknown): Promise<void> {
  // What is passed over here still reaches the caller, as `registerSubject` throws it again.
  if (!(failure instanceof HttpFailure) || isMute(failure)) return
  const message = await failureText(failure)
  if (message) await messageBox({ message })
}

/**
 * Gives the regions by their code. Entries without a module drop out, and of two with the same
 * code the later one wins. `parsed` has to yield an object even for an empty or broken text, as
 * `regions` is read from it unchecked.
 */
function regionsOf(styles?: string): Map<string, SubjectRegion> {
  const layout = parsed(styles ?? '') as { regions?: { regionModule?: SubjectRegion }[] }
  const modules = (layout.regions ?? []).flatMap(({ regionModule }) => regionModule ?? [])
  return new Map(modules.map((module) => [module.code, module]))
}

/** Every field is set, so that nothing of the subject before stays. */
function infoOf(reply: SubjectRegistration): SubjectInfo {
  // A region that the layout lacks gives undefined, which differs from one that is there with a
  // `display` of 0.
  const regions = regionsOf(reply.styles)
  const photos = listOf(reply.photos).map(({ path, name, createTime, attachmentId }) => ({
    w: 600,
    h: 400,
    src: getModuleCoverUrl(path, 'subject'),
    name,
    createTime,
    attachmentId,
  }))
  return {
    id: reply.id,
    name: reply.name,
    avgScore: reply.avgScore,
    description: reply.description,
    versionId: reply.versionId,
    courseScore: reply.courseScore,
    credit: reply.credit,
    courseHour: reply.courseHour,
    learnSequence: reply.learnSequence,
    businessTopics: listOf(reply.businessTopics),
    courseAttachments: listOf(reply.courseAttachments),
    photos,
    studyPerson: reply.registerMemberCount ?? 0,
    cover: reply.coverPath,
    isRegister: reply.register,
    ranktotaltime: 0,
    studyTotalTime: reply.studyProgress?.studyTotalTime ?? 0,
    isShowContent: regions.get('content')?.display,
    note: regions.get('announcement'),
    stylePhoto: regions.get('photo'),
    isShowDiscuss: regions.get('discuss')?.display,
    isShowDownload: regions.get('download')?.display,
    styleRelatedSubject: regions.get('related-subject'),
    styleRank: regions.get('list'),
    subjectChapters: [],
    chapterTotal: 0,
  }
}

interface ChapterRequest {
  subjectInfo: Partial<SubjectInfo>
  subjectId: Id
}

/**
 * Without `cache` this is the ordinary read; a refresh passes the current time, which makes its
 * query differ from earlier ones. An unknown registration is sent as false.
 */
function readChapters({ subjectInfo, subjectId }: ChapterRequest, cache?: number) {
  const { versionId, isRegister } = subjectInfo
  const query = { courseId: subjectId, versionId, isRegister: Boolean(isRegister), cache }
  return logged('chapter-progress', askChapters(query))
}

/** Reads the chapters of the open subject; `vm` follows their loading. */
export async function getSubjectChapters(
  context: StudyContext,
  { vm, ...request }: ChapterRequest & { vm?: SubjectView | undefined },
): Promise<void> {
  // Without a `vm` this does nothing, so callers may leave it out.
  const show = (state: SubjectView) => vm && Object.assign(vm, state)
  // The back end has no such subject.
  if (!request.subjectInfo.id) return void show({ statusLoad: 'notDatas', statusShow: true })
  const isOpen = sameSubject(request.subjectId)
  try {
    // Taken before the request goes out: a count noted after this moment may be missing from the
    // reply, and `takeChapters` then keeps the progress it has.
    const asked = performance.now()
    const chapters = await readChapters(request)
    if (!isOpen()) return
    show({ statusShow: false })
    takeChapters(context, chapters, asked)
    void context.dispatch('getFaceProgress', chapters)
  } catch {
    if (isOpen()) show({ statusLoad: 'loadError', statusShow: true })
  }
}

/** Reads them anew, past every cache. */
export async function updateSubjectChapters(
  context: StudyContext,
  request: ChapterRequest,
): Promise<void> {
  const isOpen = sameSubject(request.subjectId)
  try {
    const asked = performance.now()
    const chapters = await readChapters(request, Date.now())
    if (!isOpen()) return
    takeChapters(context, chapters, asked)
    // A repeat runs this whole action again with a new start time, and is dropped once another
    // subject is open.
    askForFinished(
      standingsOf(chapters),
      () => isOpen() && context.dispatch('updateSubjectChapters', request),
    )
  } catch {
    // What is there stays.
  }
}

const itemsOf = (chapters: SubjectChapter[]): SubjectItem[] =>
  chapters.flatMap((chapter) => chapter.courseChapterSections)

/**
 * Merges a chapter reply into the open subject and starts the look-ups. `asked` is when the read
 * began, on the clock of `performance.now()`.
 */
function takeChapters(
  { state, commit, dispatch }: StudyContext,
  reply: SubjectChapter[],
  asked: number,
): void {
  const subjectId = state.subjectInfo.id ?? ''
  const progressOf = ({ resourceId, progress }: SubjectItem, before?: SubjectItem) => {
    // What a post has been told since then is newer.
    if (before?.progress && !isNewest(subjectId, resourceId, asked)) return before.progress
    // Progress without a status counts as 1 and no progress at all as 0; a status of 2 stays 2.
    return progress
      ? { ...progress, finishStatus: progress.finishStatus ?? 1 }
      : { finishStatus: 0 }
  }
  // What was looked up before shows on until it has been looked up again.
  const known = byId(itemsOf(state.subjectInfo.subjectChapters ?? []), ({ id }) => id)
  // The order of the spreads matters: looked-up fields such as `topScore` come first, the reply
  // overrides what it brings itself, and the progress chosen above goes last. Items missing from
  // the reply disappear, since only the reply is walked through.
  const subjectChapters = reply.map((chapter) => ({
    ...chapter,
    courseChapterSections: chapter.courseChapterSections.map((item) => ({
      ...known.get(String(item.id)),
      ...item,
      progress: progressOf(item, known.get(String(item.id))),
    })),
  }))
  // Counts items, not chapters: one chapter with three items gives 3.
  const chapterTotal = itemsOf(subjectChapters).length
  // Has to come before the dispatch, because `subjectProgress` takes the items from the state.
  commit('SET_SUBJECT_CHAPTERS', { subjectChapters, chapterTotal })
  void dispatch('subjectProgress')
}

/** Fetches the exams, courses, questionnaires ... behind the items of the open subject. */
export async function subjectProgress({ state, dispatch }: StudyContext): Promise<void> {
  const isOpen = sameSubject()
  // Resource ids by kind of item. An item without a resource still opens its group, which may then
  // stay empty.
  const groups = new Map<number, Id[]>()
  for (const { sectionType, resourceId } of itemsOf(state.subjectInfo.subjectChapters ?? [])) {
    const ids = groups.get(sectionType) ?? []
    groups.set(sectionType, ids)
    if (resourceId) ids.push(resourceId)
  }
  // Kinds are merged as they arrive, so a slow one doesn't hold up the others. Undefined means a
  // failed read and skips the merge, which leaves the earlier values in place.
  const look = async ([type, ids]: [number, Id[]]) => {
    const progress = await readBehind(type, ids)
    if (progress && isOpen()) await dispatch('loopChangeChapters', { progress })
  }
  await Promise.all([...groups].map(look))
}

/** The records behind the items of one kind; none for a kind without any, nothing after a failure. */
async function readBehind(type: number, ids: Id[]): Promise<Lookup[] | undefined> {
  const { subJob, subCourse, subResearch, subGensee } = subjectAPI()
  const address = {
    [SectionType.homework]: subJob,
    [SectionType.exam]: courseAPI().basicExamByIds,
    [SectionType.course]: subCourse,
    [SectionType.survey]: subResearch,
    [SectionType.evaluation]: subResearch,
    [SectionType.live]: subGensee,
  }[type]
  // An empty list, unlike undefined, still leads to `loopChangeChapters`. That is what brings
  // items into `subjectContentItems` when a subject has only kinds with nothing to look up.
  if (!address || !ids.length) return []
  const read = type === SectionType.course ? http.ask : http.get
  const found = listInParts(ids, (part) => read<Lookup[]>(address, { ids: part }))
  // The failure ends here, so that one kind that can't be read doesn't make the `Promise.all` in
  // `subjectProgress` reject.
  return logged(`items of type ${type}`, found).catch(() => undefined)
}

/** Puts one batch of records into the items that they stand behind. */
export async function loopChangeChapters(
  { state, commit }: StudyContext,
  { progress }: { progress: Lookup[] },
): Promise<void> {
  // Nothing is awaited between reading the chapters and committing them. Batches of several kinds
  // come in any order, and a pause here would let one overwrite what another has just merged.
  const records = byId(listOf(progress), ({ id }) => id)
  const subjectChapters = (state.subjectInfo.subjectChapters ?? []).map((chapter) => ({
    ...chapter,
    courseChapterSections: chapter.courseChapterSections.map((item) =>
      merged(item, records.get(String(item.resourceId))),
    ),
  }))
  commitChapters(commit, subjectChapters)
}

/**
 * Writes both copies together, so that they hold the same items. The outer index is the chapter's
 * place: chapters with 3 and 2 items give lists of 3 and 2.
 */
function commitChapters(commit: StudyContext['commit'], subjectChapters: SubjectChapter[]): void {
  const items = subjectChapters.map((chapter) => chapter.courseChapterSections)
  commit('SET_SUBJECT_CONTENT_ITEMS', items)
  commit('SET_SUBJECT_CHAPTERS', { subjectChapters })
}

/** Takes what the back end has counted for an item of the open subject. */
export async function countSubjectItem(
  { state, commit }: StudyContext,
  { courseId, sectionId, counted }: CountedItem,
): Promise<void> {
  // A count for anything but the open subject is ignored.
  if (!sameSubject(courseId)()) return
  const { finishStatus, lessonLocation } = counted
  // Leaves out what wasn't counted, as an undefined would wipe the known value in the spread
  // below. With only `lessonLocation: 5` the old `finishStatus` stays; a 0 is taken over.
  const news = {
    ...(finishStatus !== undefined && { finishStatus }),
    ...(lessonLocation !== undefined && { lessonLocation }),
  }
  const subjectChapters = (state.subjectInfo.subjectChapters ?? []).map((chapter) => ({
    ...chapter,
    courseChapterSections: chapter.courseChapterSections.map((item) => {
      if (!sameId(item.id, sectionId)) return item
      // Noted under the resource id, the same key that `takeChapters` asks `isNewest` about.
      // Without it a read begun before this count would put the older progress back.
      noteCounted(courseId, item.resourceId)
      return { ...item, progress: { ...item.progress, ...news } }
    }),
  }))
  commitChapters(commit, subjectChapters)
}

interface CountedItem {
  /** The subject. */
  courseId: Id
  /** The item. */
  sectionId: Id
  /**
   * Just `finishStatus` and `lessonLocation` are taken over from it.
   */
  counted: Partial<SectionProgress>
}

/** Where they can't be read, they are unknown: the screen asks again. */
export async function getSubjectRelated(
  { commit }: StudyContext,
  { topicId: topicIds = '', subjectId: courseId }: { topicId?: string; subjectId: Id },
): Promise<void> {
  const isOpen = sameSubject(courseId)
  const query = { page: 1, pageSize: 5, topicIds, courseId, businessType: 2 }
  try {
    const related = await logged(
      'related subjects',
      http.get<Partial<Page<SubjectCard>>>(subjectAPI().subjectDetailRelated, query),
    )
    if (isOpen()) commit('SET_SUBJECT_RELATED', listOf(related))
  } catch (failure) {
    // Undefined tells a failed read from an empty list. The failure is thrown on as well, for
    // callers that want to know.
    if (isOpen()) commit('SET_SUBJECT_RELATED', undefined)
    throw failure
  }
}

/** The learners with the most study time; `vm` learns whether there are more of them. */
export async function getSubjectRankList(
  { commit }: StudyContext,
  { subjectId, studyPerson, vm }: { subjectId: Id; studyPerson: number; vm?: SubjectView },
): Promise<void> {
  const isOpen = sameSubject(subjectId)
  // Emptied first, so that the ranking of another subject doesn't show meanwhile; after a failure
  // it stays empty.
  commit('SET_SUBJECT_RANKLIST', [])
  const query = { limitCount: 11, businessId: subjectId }
  const learners = await logged(
    'subject ranking',
    askList<RankedLearner>(subjectAPI().subjectRank, query),
  )
  if (!isOpen()) return
  commit('SET_SUBJECT_RANKLIST', learners)
  // Decided by the number of registered learners, not by the length of the ranking: 10 sets the
  // flag, 11 leaves it as it was. It isn't set back to false here.
  if (vm && studyPerson <= 10) vm.footBarBool = true
}
