/** Study of one course section without a network. */
export interface OffcsRecord {
  /** Of the section. */
  id: string
  courseId: string
  resourceId: string
  userId: string
  /** The position reached in the resource. */
  lessonLocation: string
  resourceTotalTime: number
  studyTime: number
  /** When the offline study began; 0 while it has not. */
  createTime: number
}

/** What callers know of a section; the member is always named apart. */
export type OffcsReport = Pick<OffcsRecord, 'id'> &
  Partial<Omit<OffcsRecord, 'lessonLocation'>> & { lessonLocation?: string | number }

export interface Rows<T> {
  rows: T[]
}

export interface OffcsStore {
  /** Adds the record unless the member has one of that section. */
  insertOffcsInfo(report: OffcsReport, userId: string): Promise<void>
  /** Adds to the time studied, and replaces the position and the resource's length. */
  addStudyTime(report: OffcsReport, userId: string): Promise<void>
  selectOffcsInfo(section: Pick<OffcsRecord, 'id'>, userId: string): Promise<Rows<OffcsRecord>>
  /** Of a member, whether their id is a number or a text there; each record has it as it was kept. */
  selectAllOffcsInfo(userId: string): Promise<Rows<OffcsRecord>>
  deleteOffcsInfo(section: Pick<OffcsRecord, 'id'>, userId: string): Promise<void>
  /** Takes off what the back end has counted. Study that came since then stays, with a start of its own. */
  settleOffcsInfo(sent: OffcsRecord): Promise<void>
  /** Of all members. */
  deleteOffcsAll(): Promise<void>
}

export const completed = (report: OffcsReport, userId: string): OffcsRecord => ({
  id: report.id,
  courseId: report.courseId ?? '',
  resourceId: report.resourceId ?? '',
  userId,
  lessonLocation: String(report.lessonLocation || 0),
  resourceTotalTime: Number(report.resourceTotalTime) || 0,
  studyTime: Number(report.studyTime) || 0,
  createTime: Number(report.createTime) || 0,
})
