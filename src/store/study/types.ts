import type { LoadStatus } from '@/commons/screen/loadStatus'
import type { Id } from '../records'

/** The `source` of a course that is a web page. */
export const URL_COURSE = 10

/** Kinds of learning items in courses and subjects. */
export const SectionType = {
  document: 1,
  picture: 2,
  url: 3,
  h5: 4,
  audio: 5,
  video: 6,
  ebook: 7,
  homework: 8,
  exam: 9,
  course: 10,
  face: 11,
  survey: 12,
  evaluation: 13,
  live: 14,
  microClass: 15,
} as const

/** The member's latest state of one section, as the back end counts it. */
export interface SectionProgress {
  resourceId: Id
  finishStatus?: number
  examStatus?: number
  examScore?: number
  lessonLocation?: string | number
}

/** What courses and subjects show of an exam. */
export interface ExamBrief {
  id: Id
  coverIdPath?: string
  examRegist?: { examTimes?: number; topScore?: number; passStatus?: number }
  allowExamTimes?: number
  isOverByPassExam?: number
  examNotes?: string
}

/** What an exam record adds to its section. */
export interface ExamFigures {
  examTimes?: number | undefined
  /** In hundredths. */
  topScore?: number | undefined
  passStatus?: number | undefined
  allowExamTimes?: number | undefined
  isOverByPassExam?: number | undefined
}

export interface CourseSection extends Omit<SectionProgress, 'resourceId'>, ExamFigures {
  id: Id
  /** The resource studied in it; the key of progress and exam records. */
  resourceId: Id
  name: string
  sectionType: number
  /** 1 required, 0 elective. */
  required?: number
  /** Of a web page; may hold the placeholder "{token}". */
  url?: string
  /** The learning order keeps it closed. */
  lockIcon?: boolean
}

/** What a member studies, and what of. */
export interface StudiedSection {
  /** The course or subject that the section stands in. */
  courseId: Id
  /** Of the section. */
  id: Id
  resourceId: Id
  sectionType: number
  lessonLocation?: string | number | undefined
  /** Nobody could tell that place, so what is reported may lie before it. */
  isUnplaced?: boolean
}

/** A recording as stored: its renditions, and its sound alone where there is one. */
export interface Recording {
  files: RecordingFile[]
  audio?: RecordingFile | null
}
export interface RecordingFile {
  path: string
  /** Bytes. */
  size?: number
  extention?: string
  /** Number and label of the definition. */
  def?: number
  name?: string
}

export interface CourseChapter {
  id: Id
  name: string
  /** 1: its sections are learnt in order. */
  learnSequence?: number
  courseChapterSections: CourseSection[]
  lockIcon?: boolean
  /** Place of the chapter and of its first required section that isn't done; -1 for none. */
  curIdx?: [number, number]
}

export interface Attachment {
  id: Id
  name: string
}

export interface CourseDetail {
  id: Id
  name: string
  description?: string
  avgScore?: number
  coverPath?: string
  releaseOrg?: { name?: string }
  shelveTime?: number
  /** 2: a course with titled chapters. */
  addType?: number
  /** 1: learnt in order. */
  learnSequence?: number
  credit?: number
  courseHour?: number
  /** 10: a web page of its own. */
  source?: number
  courseChapters?: CourseChapter[]
  courseAttachments?: Attachment[]
}

/** The open course. */
export interface CourseInfo extends Pick<
  CourseDetail,
  | 'id'
  | 'name'
  | 'description'
  | 'avgScore'
  | 'addType'
  | 'learnSequence'
  | 'credit'
  | 'courseHour'
  | 'source'
> {
  cover: string
  releaseOrg: string
  releaseTime: string
}

export interface Topic {
  id: Id
  name: string
  /** 0: nobody has sorted it yet. */
  group?: number
}

/** A learning item of a subject. `progress` is there from the chapter read on. */
export interface SubjectItem extends ExamFigures {
  id: Id
  resourceId: Id
  referenceId?: Id
  name: string
  sectionType: number
  required?: number
  url?: string
  progress?: { finishStatus?: number; lessonLocation?: string | number }
  coverId?: string | undefined
  des?: string
  avgScore?: number
  genseeStatus?: number | undefined
}

export interface SubjectChapter {
  id: Id
  name: string
  courseId?: Id
  versionId?: Id
  learnSequence?: number
  courseChapterSections: SubjectItem[]
}

/** How the organisation shows one region of a subject's page. */
export interface SubjectRegion {
  code: string
  display?: boolean | number
  name?: string
  enName?: string
  /** Words of an announcement, as markup. */
  content?: string
}

export interface SubjectPhoto {
  w: number
  h: number
  src: string
  name?: string | undefined
  createTime?: number | undefined
  attachmentId?: Id | undefined
}

/** What a subject screen hands along, reactive, to follow the loading. */
export interface SubjectView {
  statusLoad?: LoadStatus
  statusShow?: boolean
  /** The ranking has no further page. */
  footBarBool?: boolean
}

/** The open subject. */
export interface SubjectInfo {
  id: Id
  name: string
  avgScore?: number | undefined
  description?: string | undefined
  versionId?: Id | undefined
  courseScore?: number | undefined
  credit?: number | undefined
  courseHour?: number | undefined
  /** 1: learnt in order. */
  learnSequence?: number | undefined
  businessTopics: { topicId: Id }[]
  courseAttachments: Attachment[]
  photos: SubjectPhoto[]
  studyPerson: number
  cover?: string | undefined
  isRegister?: boolean | undefined
  ranktotaltime: number
  studyTotalTime: number
  isShowContent?: SubjectRegion['display'] | undefined
  note?: SubjectRegion | undefined
  stylePhoto?: SubjectRegion | undefined
  isShowDiscuss?: SubjectRegion['display'] | undefined
  isShowDownload?: SubjectRegion['display'] | undefined
  styleRelatedSubject?: SubjectRegion | undefined
  styleRank?: SubjectRegion | undefined
  subjectChapters: SubjectChapter[]
  chapterTotal: number
}

export interface SubjectCard extends CourseCard {
  description?: string
  url?: string
  /** 2 a level map, 3 an activity of another system. */
  subjectType?: number
}

export interface RankedLearner {
  id: Id
  member: { fullName: string; headPortraitPath?: string; organization?: { name: string } }
  /** In seconds. */
  studyTotalTime?: number
}

export interface CourseCard {
  id: Id
  name: string
  coverPath?: string
  avgScore?: number
  courseHour?: number
  credit?: number
  visits?: number
  finishStatus?: number
}

export interface CourseCategory {
  id: Id
  parentId?: Id
  name: string
  /** Its ancestry, comma-separated. */
  path?: string
  childCatalogs?: CourseCategory[]
  children?: CourseCategory[]
}

/** What the organisation asks for before a section counts as done. */
export interface CourseRule {
  processRule?: {
    /** Percent of a recording's length that must be studied. */
    VIDEO_PALY_THRESHOLD?: number | string
    /** Percent of a recording that must be reached. */
    VIDEO_PROCESS_THRESHOLD?: number | string
    /** Anything but 0 offers other speeds. */
    TIME_PLAY?: number | string
  }
  /** Seconds that a document must stay open. */
  courseTime?: { courseCompletionRules?: number | string }
}
