import { markRaw } from 'vue'
import { type Work, openWork } from '@/commons/keeping/work'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import type { Lecturer } from '@/store/activity/activityLists'
import {
  type LecturerRecord,
  type ResearchPaper,
  type ResearchRecord,
  isSubmitted,
} from '@/store/activity/researchTypes'
import { type Id, sameId } from '@/store/records'
import { type Given, type Question, givenOf, isBegun, questionOf } from './question'

interface Kept {
  [answer: `answer ${string}`]: Given | null
  active: number
  isSent: Sheet['isSent']
}

/** The member's answers; where each lecturer is judged, those for one of them. */
export interface Sheet {
  lecturerId: Id
  lecturerName: string
  recordId: Id | undefined
  readOnly: boolean
  /** Empty until the questions have come. */
  chache: Question[]
  status: LoadStatus
  /** Position of the shown question; with all on one page, of the one that was answered last. */
  active: number
  /** Handed in without an answer, so the server may have it already; "earlier": as it was before a change. */
  isSent: boolean | 'earlier'
  work: Work<Kept>
}

export interface Place {
  researchId: Id
  businessId: Id
}

export async function sheetOf(
  { researchId, businessId }: Place,
  record: ResearchRecord | null | undefined,
  lecturer: Lecturer = { id: '', lecturerName: '' },
): Promise<Sheet> {
  return {
    lecturerId: lecturer.id,
    lecturerName: lecturer.lecturerName,
    recordId: record?.id ?? undefined,
    readOnly: isSubmitted(record),
    chache: [],
    status: 'loadingDetail',
    active: 0,
    isSent: false,
    work: markRaw(await openWork<Kept>('research', researchId, businessId, lecturer.id)),
  }
}

const partOf = ({ id }: { id: Id }) => `answer ${id}` as const

export const hasAnswers = ({ work }: Sheet): boolean =>
  Object.entries(work.parts).some(([part, given]) => part.startsWith('answer') && given)

/** Goes on where the member left it. */
export function fill(sheet: Sheet, { questions }: ResearchPaper): void {
  const { parts } = sheet.work
  const before: Partial<Kept> = sheet.readOnly ? {} : parts
  sheet.chache = questions.map((question, place) =>
    questionOf(question, place, before[partOf(question)] ?? undefined),
  )
  sheet.active = Math.min(before.active ?? 0, Math.max(questions.length - 1, 0))
  sheet.isSent = before.isSent ?? false
  sheet.status = 'notDatas'
}

export function keepAnswer(sheet: Sheet, question: Question): void {
  void sheet.work.put(partOf(question), isBegun(question) ? givenOf(question) : null)
  if (sheet.isSent) keepSent(sheet, 'earlier')
}

/** Kept with the draft: the app may be killed before the answer comes. */
export function keepSent(sheet: Sheet, isSent: Sheet['isSent']): void {
  sheet.isSent = isSent
  void sheet.work.put('isSent', isSent)
}

/**
 * The record of each lecturer. Without names the records stand in the order of the lecturers; nothing
 * when they can't: an opinion must not reach another person.
 */
export function recordsOf(
  lecturers: Lecturer[],
  records: (LecturerRecord | null)[],
): (LecturerRecord | null | undefined)[] | undefined {
  if (records.some((record) => record?.lecturerId)) {
    return lecturers.map(({ id }) =>
      records.find((record) => sameId(record?.lecturerId ?? undefined, id)),
    )
  }
  if (!records.length) return lecturers.map(() => undefined)
  return records.length === lecturers.length ? records : undefined
}
