/*
 * Turns five kinds of to-do rows into one Card shape with a title, a coloured badge, lines and a
 * last line. Each builder reads its texts when called, so they must be loaded by then. For
 * evaluations, works and reports a numeric state picks its Look by its place in a list, which
 * makes the order of those lists part of the meaning. workLook and isWaiting read the same two
 * fields of a work and have to be changed together.
 */
import { dateMinute } from '@/commons/format/time'
import { texts } from '@/i18n'
import type {
  ApprovalToGive,
  PaperToMark,
  ReportToFill,
  SatisfiedResearch,
  WorkToAudit,
} from '@/store/home/messageTypes'
import { approvalTypeOf } from '@/store/profile/approval'
import type { Published } from '@/store/profile/approvalActions'
import type { Time } from '@/commons/format/time'

export type Colour = 'red' | 'green' | 'orange' | 'grey' | 'accent'

/** A to-do as its card shows it. */
export interface Card {
  title: string
  /** The first line names the task. */
  isNamed?: boolean
  badge: { text: string; colour: Colour }
  /** Labels with what they stand for; some lines have no label. */
  lines: [label: string, value: string | number][]
  /** The last line; with an arrow where it leads on. */
  operation?: { text: string; leads?: boolean }
}

type Look = [text: string, colour: Colour]
const badge = ([text, colour]: Look) => ({ text, colour })
const leading = (text: string) => ({ text, leads: true })
/**
 * 0 is not empty: a paper can have the score 0, and an approvalStutas of 0 means passed.
 */
const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

export function evaluationCard({ classActivity, ...row }: SatisfiedResearch): Card {
  const t = texts.homeStrings
  // Some back ends leave out what is 0.
  const finishStatus = row.finishStatus ?? 0
  const { classInfo, businessName = '', endTime } = classActivity ?? {}
  const looks: Look[] = [
    [t.homeNotInvolved, 'red'],
    [t.homeSubmission, 'green'],
  ]
  const operations = [leading(t.homeEnterTheQuestionnaire), { text: t.homeLookDetails }]
  // Undefined from 2 on; the card then gets no last line, and its badge falls back to homeExpired.
  const operation = operations[finishStatus]
  return {
    title: `${t.homeComeFrom}：${classInfo?.className ?? ''}`,
    isNamed: true,
    badge: badge(looks[finishStatus] ?? [t.homeExpired, 'grey']),
    lines: [['', businessName], ...timeLine(t.homeDeadline, endTime)],
    ...(operation && { operation }),
  }
}

/**
 * Without a time this is an empty list, so spreading it adds no line rather than a label with
 * nothing behind it.
 */
const timeLine = (label: string, time: Time): Card['lines'] =>
  time ? [[label, dateMinute(time)]] : []

/** Exams of their own, and those of courses, classes and subjects. */
function filterSourceType(type: number | undefined): string {
  const t = texts.homeStrings
  // The type is the place in the list. The blank at 0 is falsy, so 0, a missing type and any above
  // 4 end at homeAgencyComeFrom11.
  const sources = [
    '',
    t.homeAgencyComeFrom1,
    t.homeAgencyComeFrom2,
    t.homeAgencyComeFrom3,
    t.homeAgencyComeFrom4,
  ]
  return sources[type ?? 0] || t.homeAgencyComeFrom11
}

/**
 * The row's own submitTime decides badge, time line and last line together: once it is set, the
 * paper counts as marked. The submitTime inside examRecord is another one, shown while the paper
 * waits. Without an examRecord there is no card, and callers have to expect undefined.
 */
export function paperCard({ submitTime, examRecord }: PaperToMark): Card | undefined {
  if (!examRecord) return undefined
  const t = texts.homeStrings
  const { exam, member, score } = examRecord
  // Hundredths: 955 gives 9.55 and 0 gives 0. workCard divides by 10 instead, so the two can't
  // share this line.
  const result = isEmpty(score) ? '-' : `${score! / 100} ${t.homeScoreText}`
  return {
    title: filterSourceType(exam?.sourceType),
    isNamed: true,
    badge: badge(submitTime ? [t.homeHaveReview, 'green'] : [t.homePendingReview, 'orange']),
    lines: [
      [t.homeExamName, exam?.name ?? ''],
      ...(Number(exam?.anonymityMark ?? 0) !== 0
        ? []
        : ([[t.homeReference, member?.fullName ?? '']] as Card['lines'])),
      [t.homeDept, member?.organization?.name ?? ''],
      submitTime
        ? [t.homeReviewTime, dateMinute(submitTime)]
        : [t.homeSubmitTime, dateMinute(examRecord.submitTime)],
    ],
    operation: submitTime
      ? { text: `${t.homeAchievement}：${result}` }
      : leading(t.homeClickMarkPapers),
  }
}

const CLASS_TASK = 3

function filterBusinessType(type: number | undefined): string {
  const t = texts.homeStrings
  // Ordered differently from the list in filterSourceType: type 2 is homeAgencyComeFrom4 here and
  // homeAgencyComeFrom2 there.
  const sources = ['', t.homeAgencyComeFrom2, t.homeAgencyComeFrom4, t.homeAgencyComeFrom3]
  return sources[type ?? 0] || t.homeAgencyComeFrom11
}

/** Tasks of courses and subjects, and those of training classes, count their states in different ways. */
function workLook({ finishStatus, approvalStutas }: WorkToAudit): Look {
  // These texts aren't numbered like finishStatus: the first is for waiting, the second for sent
  // back and the third for passed.
  const { homeAgencyStatus1, homeAgencyStatus2, homeAgencyStatus3 } = texts.homeStrings
  const waits: Look = [homeAgencyStatus1, 'orange']
  const isPassed: Look = [homeAgencyStatus3, 'green']
  const isSentBack: Look = [homeAgencyStatus2, 'red']
  // finishStatus counts from 1, hence the minus 1: 1 and 2 are passed, 3 waits and 4 is sent back.
  // With 0 or none, approvalStutas decides below.
  if (finishStatus) return [isPassed, isPassed, waits, isSentBack][finishStatus - 1] ?? waits
  if (isEmpty(approvalStutas)) return waits
  return approvalStutas === 0 ? isPassed : isSentBack
}

/**
 * Asks in the same order as workLook: a finishStatus that isn't 0 decides alone, so 3 waits and 2
 * doesn't, whatever approvalStutas holds.
 */
export const isWaiting = ({ finishStatus, approvalStutas }: WorkToAudit): boolean =>
  finishStatus ? finishStatus === 3 : isEmpty(approvalStutas)

export function workCard(work: WorkToAudit): Card {
  const t = texts.homeStrings
  // What stands in studyTask and member goes first; the flat taskName, submitName and orgName step
  // in where those are missing or blank.
  const { studyTask, member, score } = work
  // Tenths: 85 gives 8.5. A score of 0 is falsy and shows homeNotText, just like a missing one.
  const result = score ? `${score / 10} ${t.homeScoreText}` : t.homeNotText
  return {
    title: filterBusinessType(studyTask ? studyTask.businessType : CLASS_TASK),
    isNamed: true,
    badge: badge(workLook(work)),
    lines: [
      [t.homeTaskName, studyTask?.name || work.taskName || ''],
      [t.homeSubmitPerson, member?.fullName || work.submitName || ''],
      [t.homeBelongingDepartment, member?.organization?.name || work.orgName || ''],
      isWaiting(work)
        ? [t.homeSubmitTime, dateMinute(work.commitTime)]
        : [t.homeReviewTime, dateMinute(work.auditTime)],
    ],
    operation: isWaiting(work)
      ? leading(t.homeClickAudit)
      : { text: `${t.homeAchievement}：${result}` },
  }
}

export function reportCard(report: ReportToFill): Card {
  const t = texts.homeStrings
  const { classInfo, reportNum, reportNumFinish, endTime } = report
  const status = report.status ?? 0
  const looks: Look[] = [
    [t.homeNotReported, 'red'],
    [t.homeInTheReport, 'green'],
  ]
  // Found for 0 and 1 only. Any other status gets the homeExpired badge and, as look also guards
  // the operation, no way into the report.
  const look = looks[status]
  return {
    title: classInfo?.className ?? '',
    badge: badge(look ?? [t.homeExpired, 'grey']),
    lines: [
      [t.homeAllocationQuotas, reportNum ?? '-'],
      [t.homeSubmittedReport, reportNumFinish ?? 0],
      [t.homeDeadline, dateMinute(endTime)],
    ],
    ...(look && { operation: leading(t.homeEnterReport) }),
  }
}

/** `published` is undefined until it is known what the approval is about. */
export function approvalCard(approval: ApprovalToGive, published?: Published | null): Card {
  const { myApproval } = texts.profileStrings
  // Partial, because a type may have no text here; the brackets in the title then stay empty.
  const kinds: Partial<Record<string, string>> = myApproval.approvalType
  // A dash stands for what isn't known yet. null, or a record without the name, gives an empty
  // text instead.
  const known = (name?: string) => (published === undefined ? '-' : (name ?? ''))
  return {
    title: `${texts.homeStrings.homeComeFrom}【${kinds[approvalTypeOf(approval)] ?? ''}】`,
    isNamed: true,
    badge: badge([myApproval.handle, 'accent']),
    lines: [
      [myApproval.content, known(published?.name)],
      [myApproval.submitter, approval.originator ?? ''],
      [myApproval.departments, known(published?.organization?.name)],
      [myApproval.submitTime, dateMinute(approval.startTime)],
    ],
    operation: { text: texts.homeStrings.homeLookDetails },
  }
}
