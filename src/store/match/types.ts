import type { Id } from '../records'

/** 1 to come, 2 running, 3 over. */
export type CompetitionStatus = 1 | 2 | 3

/** Of a registration or an entry: 0 waits, 1 approved, 2 rejected, 3 withdrawn. */
export type ReviewStatus = 0 | 1 | 2 | 3

/** 0 taking part, 1 advanced, 2 not advanced. */
export type StageResult = 0 | 1 | 2

type Flag = number | boolean | null
type When = number | null

export interface Named {
  id: Id
  name: string
}

export interface CompetitionProcess extends Named {
  status: CompetitionStatus
  startTime?: When
  worksCommitBegin?: When
  worksCommitEnd?: When
  resultPublish?: When
  isLast?: Flag
  isFinish?: Flag
  /** Set: scores go up to 100, else up to 10. */
  jurySys?: Flag
  /** Set: works are scored at all. */
  scoreLimit?: Flag
  /** Set: the audience may score. */
  requireAudience?: Flag
  /** The questionnaire that the jury marks by; without one it gives a number. */
  scoreTableId?: Id | null
}

export interface CompetitionPrize extends Named {
  /** How many winners receive it. */
  number?: number
  picturePath?: string | null
  description?: string | null
}

export interface CompetitionRegist {
  reviewStatus: ReviewStatus
  /** Why it was rejected. */
  note?: string | null
  status?: number
}

/** What teaches how to take part: another object of the platform, or an attached file. */
export interface CompetitionCourse extends Named {
  businessId?: Id
  /** As links and tasks count them; none: `businessId` is a file. */
  businessType?: number | null
}

export interface CompetitionRecord extends Named {
  coverPath?: string | null
  backgroundPath?: string | null
  holdName?: string | null
  currentStatus?: CompetitionStatus
  scjoinMemberCount?: number
  browseTotal?: number
  competitionBegin?: When
  competitionEnd?: When
  requireRegist?: number
  registBegin?: When
  registEnd?: When
  uploadWorksLimit?: Flag
  isFinish?: Flag
  content?: string | null
  competitionTypes?: Named[] | null
  competitionCourses?: CompetitionCourse[] | null
  competitionProcesses?: CompetitionProcess[] | null
  competitionPrizes?: CompetitionPrize[] | null
  competitionRegist?: CompetitionRegist | null
}

export interface CompetitionBanner {
  id: Id
  picturePath?: string | null
  name?: string
  url?: string | null
  /** 1: for the PC alone. */
  publishClient?: number
}

interface Author {
  id?: Id
  fullName: string
}

export interface WorksRecord extends Named {
  coverPath?: string | null
  member?: Author | null
  competitionInfo?: { name: string; isFinish?: Flag } | null
  competitionPrize?: { id?: Id; name?: string } | null
  browseTotal?: number
  praiseTotal?: number
}

/** How an entry stood in one stage. */
export interface ProcessWorks {
  id: Id
  review?: ReviewStatus
  /** Why it was rejected. */
  note?: string | null
  createTime?: When
  result?: StageResult
  /** In hundredths of a point, as all scores of competitions. */
  totalScore?: number | null
  audienceScore?: number | null
  competitionProcess?: CompetitionProcess | null
  competitionPrize?: { id?: Id; name?: string } | null
  worksInfo?: WorksRecord
  competitionType?: { name: string } | null
}

export interface JuryMark {
  id: Id
  /** Nothing until the juror has marked the entry; 0 is a mark. */
  score?: number | null
}

export interface WorksDetail extends WorksRecord {
  haveClick?: Flag
  /** 0 is a type; nothing: the entry has no file. */
  fileType?: number | null
  fileId?: Id | null
  competitionType?: { id?: Id; name: string } | null
  createTime?: When
  organization?: { name: string } | null
  description?: string | null
  competitionProcess?: CompetitionProcess | null
  processWorks?: ProcessWorks | null
  memberScoreRecord?: object | null
  worksJury?: JuryMark | null
}

/** An entry on my list. */
export interface OwnWorks extends WorksRecord {
  processWorks?: ProcessWorks | null
  competitionProcess?: CompetitionProcess | null
}

export interface OwnStage extends CompetitionProcess {
  processWorksList?: ProcessWorks[] | null
}

export interface JuryAssignment {
  worksInfo: Named
  worksJury?: JuryMark | null
  member?: Author | null
  competitionInfo?: { name: string } | null
}

export interface SheetOption {
  name: string
  value?: string | null
  /** In hundredths of a point. */
  score?: number | null
}

export interface SheetRow {
  content: string
  questionAttrs: SheetOption[]
  choose?: string | null
}

export interface SheetQuestion {
  id: Id
  /** 1 single choice, 5 text, 9 matrix. */
  type: number
  content: string
  /** 0: may stay open. */
  required?: number | null
  questionAttrs?: SheetOption[] | null
  subs?: SheetRow[] | null
  /** The text, or the name of the chosen option, of a sheet that was handed in. */
  answer?: string | null
}

export interface ScoreSheet {
  dimensions: { id: Id; name?: string | null; questions: SheetQuestion[] }[]
  /** Set: the options of matrices keep their scores to themselves. */
  isShowScore?: Flag
}
