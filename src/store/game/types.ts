import type { Id } from '../records'

/** 0 practice, 1 challenge. */
export type GameType = 0 | 1

export interface GameSummary {
  id: Id
  name: string
  coverPath?: string
}

/** One level of a game. */
export interface GameLevel {
  id: Id
  /** From 0. */
  order: number
  isPassed?: boolean | number
  integral?: number
  /** Drawn grey, whatever else it is. */
  cur?: boolean | number
}

export interface GameOption {
  id: Id
  /** What choosing it stands for. */
  name: string
  /** Markup; of a true/false question 1 or 0. */
  value: string
  isRight?: number
  /** There once the question was answered: from then on nothing can be changed. */
  isChoose?: number
}

export interface GameQuestion {
  id: Id
  /** 1 single choice, 2 multiple choice, 3 true or false, as in exams. */
  type: number
  content: string
  questionAttrCopys: GameOption[]
}

export interface GamePlay {
  recordId: Id
  /** Seconds for a question, and the wrong answers that a challenge allows. */
  gameSection: { answerTime: number; errorTimes: number }
  questions: GameQuestion[]
}

export interface PlayResult {
  /** 2: passed. */
  status: number
  experience: number
  integral: number
}

/** The marks of one question; at the end of a play its result comes along. */
export interface Marked extends Partial<PlayResult> {
  question: GameQuestion
  isEnd?: boolean | number
}

export interface GameReview extends Partial<PlayResult> {
  /** Missing where the questions come alone. */
  recordId?: Id
  questions: GameQuestion[]
  isEnd?: boolean | number
}

export interface LevelRule {
  exp: number | string
  name: string
  pic?: string
}

export interface GameMember {
  fullName: string
  headPortraitPath?: string
  experience?: number
  ruleList?: LevelRule[]
}

export interface GameRankRow {
  rank?: number | null
  fullName: string
  headPortraitPath?: string
  experience?: number | null
  /** From 0; nothing for whoever has no place in a game's ranking. */
  currentSection?: number | null
}
