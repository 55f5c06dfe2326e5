import { type QuickDraft, quickDraft } from '@/commons/storage/drafts'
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

interface Draft {
  answers: Record<string, Given>
  active: number
  /** Handed in without an answer, so the server may have it already. */
  isSent: boolean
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
  /** Position of the shown question, where each has a page. */
  active: number
  isSent: boolean
  draft: QuickDraft<Draft>
}

export interface Place {
  researchId: Id
  businessId: Id
}

export function sheetOf(
  { researchId, businessId }: Place,
  record: ResearchRecord | null | undefined,
  lecturer: Lecturer = { id: '', lecturerName: '' },
): Sheet {
  return {
    lecturerId: lecturer.id,
    lecturerName: lecturer.lecturerName,
    recordId: record?.id ?? undefined,
    readOnly: isSubmitted(record),
    chache: [],
    status: 'loadingDetail',
    active: 0,
    isSent: false,
    draft: quickDraft('research', researchId, businessId, lecturer.id),
  }
}

/** Goes on where the member left it. */
export function fill(sheet: Sheet, { questions }: ResearchPaper): void {
  const before = sheet.readOnly ? undefined : sheet.draft.read()
  sheet.chache = questions.map((question, place) =>
    questionOf(question, place, before?.answers[question.id]),
  )
  sheet.active = Math.min(before?.active ?? 0, Math.max(questions.length - 1, 0))
  sheet.isSent = before?.isSent ?? false
  sheet.status = 'notDatas'
}

export function saveSheet({ chache, active, isSent, draft }: Sheet): void {
  const begun = chache.filter(isBegun)
  if (!begun.length) return draft.remove()
  const answers = Object.fromEntries(begun.map((question) => [question.id, givenOf(question)]))
  draft.write({ answers, active, isSent })
}

/**
 * The record of each lecturer. Without names the records stand in the order of the lecturers; nothing
 * when they can't: an opinion must not reach another person.
 */
export function recordsOf(
  lecturers: Lecturer[],
  records: LecturerRecord[],
): (LecturerRecord | undefined)[] | undefined {
  if (records.some(({ lecturerId }) => lecturerId)) {
    return lecturers.map(({ id }) =>
      records.find(({ lecturerId }) => sameId(lecturerId ?? undefined, id)),
    )
  }
  if (!records.length) return lecturers.map(() => undefined)
  return records.length === lecturers.length ? records : undefined
}
