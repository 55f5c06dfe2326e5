import type { AudioOptions, VideoOptions } from '@/commons/screen/mediaOptions'
import { lazily } from '../lazily'
import type { Id } from '../records'
import { twoLevels } from './categories'
import { sets } from '../sets'
import type { CourseRequest } from './openActions'
import type {
  Attachment,
  CourseCategory,
  CourseChapter,
  CourseInfo,
  CourseSection,
  RankedLearner,
  StudiedSection,
  SubjectCard,
  SubjectInfo,
  SubjectItem,
  Topic,
} from './types'

const state = {
  classStudentActivityProgres: {} as Record<string, unknown>,
  score: {} as { score?: number | null },
  categoryId: '' as Id,
  topicTypeId: '' as Id,
  companyId: '' as Id,
  orderBy: '0',
  recordCount: 0,
  categories: [] as CourseCategory[],
  topicTypes: [] as Topic[],
  topicList: [] as Topic[],
  homeLoadEndResource: false,

  /** The open course. */
  courseInfo: {} as Partial<CourseInfo>,
  courseChapters: [] as CourseChapter[],
  /** Whether the member's progress stands in the chapters; without it no learning order is known. */
  courseProgressLoad: 'loading' as 'loading' | 'ready' | 'failed',
  courseAttachments: [] as Attachment[],
  courseTopics: [] as Topic[],
  coursePosId: '' as Id,
  /** How the open course was to be registered, where the back end didn't answer. */
  unregisteredStudy: undefined as CourseRequest | undefined,

  /** The open subject. */
  subjectInfo: {} as Partial<SubjectInfo>,
  /** Its items by the place of their chapter. */
  subjectContentItems: [] as SubjectItem[][],
  subjectTopics: [] as Topic[],
  subjectCategory: [] as CourseCategory[],
  /** Undefined while they could not be read. */
  subjectRelated: [] as SubjectCard[] | undefined,
  subjectRankList: [] as RankedLearner[],
  hotSubjectList: [] as SubjectCard[],
  /** Where progress has been counted last; a new record each time. */
  lastCounted: {} as { courseId?: Id },

  /** The member's favourite of the business object below; empty when it is none. */
  collectId: '' as Id,
  /** What `collectId` belongs to; empty until the back end has said so. */
  collectBusinessId: '' as Id,

  /** What is being studied. */
  logId: '' as Id,
  localCreateTime: 0,
  activeChapter: '' as Id,
  /** By its resource. */
  activeSection: '' as Id,
  currentSection: '' as '' | Pick<CourseSection, 'id' | 'resourceId' | 'name' | 'sectionType'>,
  videoSwitchFlag: 'video' as 'video' | 'audio',
  scormList: [] as ScormList,
  curVideoType: true,
  curMp3Type: true,
  curMp3Url: '',
  playerOptions: undefined as PlayerOptions | undefined,
  /** The last ones of each section: several may lie behind each other. */
  sounds: {} as Record<Id, PlayerOptions>,
}
export type StudyState = typeof state

type PlayerOptions = (AudioOptions | VideoOptions) & {
  name?: string
  section?: StudiedSection
  /** It was heard to its end. */
  hasEnded?: boolean
}

/** An entry of a package. */
export interface ScormItem {
  id: Id
  name: string
  url?: string
  children?: ScormItem[]
}
/** The catalogue of the package on show; the empty list stands for none. */
export type ScormList = { items?: ScormItem[] } | []

const set = sets<StudyState>()

/** Courses and subjects: what is open, its chapters with the member's progress, and the players' flags. */
export const study = {
  state,

  mutations: {
    SET_JOBSTATUS: set('classStudentActivityProgres'),
    SET_SCORE: set('score'),
    CHANGE_ORDER_BY: set('orderBy'),
    CHANGE_CATEGORY_ID: set('categoryId'),
    SET_TOPICTYPE_ID: set('topicTypeId'),
    SET_COMPANY_ID: set('companyId'),
    TOPIC_TYPE: set('topicTypes'),
    TOPIC_LIST: set('topicList'),
    SET_COURSE_CATEGORY(study: StudyState, { categories }: { categories: CourseCategory[] }) {
      study.categories = twoLevels(categories)
    },

    SET_COURSE_INFO: set('courseInfo'),
    SET_COURSE_CHAPTERS: set('courseChapters'),
    SET_COURSE_PROGRESS_LOAD: set('courseProgressLoad'),
    SET_COURSE_ATTACHMENTS: set('courseAttachments'),
    SET_COURSE_TOPICS: set('courseTopics'),
    SET_COURSE_POS_ID: set('coursePosId'),

    SET_SUBJECT_CHAPTERS(study: StudyState, fields: Partial<SubjectInfo>) {
      study.subjectInfo = { ...study.subjectInfo, ...fields }
    },
    SET_SUBJECT_CONTENT_ITEMS: set('subjectContentItems'),
    SET_SUBJECT_CONTENT_ITEMS_CLEAR(study: StudyState) {
      study.subjectContentItems = []
    },
    SET_SUBJECT_TOPICS: set('subjectTopics'),
    SET_SUBJECT_CATEGORY: set('subjectCategory'),
    SET_SUBJECT_RELATED: set('subjectRelated'),
    SET_SUBJECT_RANKLIST: set('subjectRankList'),
    SET_HOT_SUBJECT_LIST: set('hotSubjectList'),
    SET_LAST_COUNTED: set('lastCounted'),
    SET_UNREGISTERED_STUDY: set('unregisteredStudy'),

    SET_STUDY_COLLECT_ID: set('collectId'),
    SET_COLLECT_BUSINESS_ID: set('collectBusinessId'),

    SET_STUDY_LOG_ID: set('logId'),
    SET_LOCAL_CREATE_TIME: set('localCreateTime'),
    SET_ACTIVE_CHAPTER: set('activeChapter'),
    SET_ACTIVE_SECTION: set('activeSection'),
    SET_CUREENT_SECTION: set('currentSection'),
    SET_VIDEO_SWITCH_FLAG: set('videoSwitchFlag'),
    SET_SCORM_LIST: set('scormList'),
    SET_VIDOE_TYPE: set('curVideoType'),
    SET_MP3_TYPE: set('curMp3Type'),
    SET_CUR_MP3_URL: set('curMp3Url'),
    SET_AUDIO_OBJECT(study: StudyState, options: PlayerOptions) {
      study.sounds[options.section?.id ?? ''] = study.playerOptions = options
    },
  },

  actions: {
    ...lazily(() => import('./openActions'), {
      validateCourseInfo: 0,
      dealCourseInfo: 0,
      getCourseInfo: 0,
      updateAvgScore: 0,
      courseProgress: 0,
      registerStudy: 0,
    }),
    ...lazily(() => import('./progressActions'), {
      changeProgress: 0,
      updateCourseProgress: 0,
      getExamSection: 0,
      startProgress: 0,
    }),
    ...lazily(() => import('./subjectActions'), {
      registerSubject: 0,
      getSubjectChapters: 0,
      updateSubjectChapters: 0,
      subjectProgress: 0,
      loopChangeChapters: 0,
      countSubjectItem: 0,
      getSubjectRelated: 0,
      getSubjectRankList: 0,
    }),
    ...lazily(() => import('./objectActions'), {
      getCollect: 0,
      collect: 0,
      cancelCollect: 0,
      collectKnowledge: 0,
      getStudyTopics: 0,
      getMenuData: 0,
    }),
    ...lazily(() => import('./categoryActions'), { getCourseCategory: 0 }),
  },
}
