/*
 * Sends the game's requests and returns the replies straight to the caller; nothing is committed
 * to the store. Replies with questions pass through `withQuestions`, so callers find them under
 * one name. The addresses are looked up through `gameAPI()` at each call, not once when the module
 * loads.
 */
import { gameAPI } from '@/api/game'
import { type Fields, http } from '@/commons/network/http'
import { type Listed, listOf } from '../records'
import type { Context } from '../types'
import type {
  GameLevel,
  GameMember,
  GamePlay,
  GameQuestion,
  GameRankRow,
  GameReview,
  GameSummary,
  Marked,
} from './types'

export const getGameList = (_: Context, params: Fields): Promise<Listed<GameSummary>> =>
  http.get(gameAPI().gameList, params)

type Questioned = Partial<Record<'questions' | 'questionsList', Listed<GameQuestion>>>

/** The questions have two names, or come alone. */
const withQuestions = <T>(reply: Questioned | GameQuestion[]): T => {
  // A bare list is taken as the questions themselves; otherwise `questions` goes before
  // `questionsList`, which counts only if the first is null or missing.
  const all = Array.isArray(reply) ? reply : (reply.questions ?? reply.questionsList)
  // `questions` is written after the spread so that the list made here replaces the raw one, while
  // the reply's other fields are kept.
  return { ...reply, questions: listOf(all) } as T
}

/**
 * Has a time limit of its own, unlike the other requests here.
 */
export const gameEnter = (_: Context, params: Fields): Promise<GamePlay> =>
  http
    .tell<Questioned>(gameAPI().gameEnter, params, { timeout: 20_000 })
    .then(withQuestions<GamePlay>)

export const gameSectionList = (_: Context, params: Fields): Promise<Listed<GameLevel>> =>
  http.get(gameAPI().gameSectionList, params)

export const postQuestion = (_: Context, body: Fields): Promise<Marked> =>
  http.post<Marked>(gameAPI().postQuestion, body)

export const skipQuestion = (_: Context, body: Fields): Promise<Marked> =>
  http.post<Marked>(gameAPI().skipQuestion, body)

export const gameReview = (_: Context, params: Fields): Promise<GameReview> =>
  http.get<Questioned>(gameAPI().gameReview, params).then(withQuestions<GameReview>)

/** With an `id` the levels reached in that game, else the experience of all games. */
export const gameRank = (_: Context, params: Fields): Promise<Listed<GameRankRow>> =>
  http.get(params.id ? gameAPI().gameSectionRank : gameAPI().gameRank, params)

export const gameMemberInfo = (_: Context): Promise<GameMember> => http.get(gameAPI().memberInfo)

/** The member's own row of the same rankings. */
export const gameUserRank = (_: Context, params: Fields): Promise<GameRankRow | null> =>
  http.get(params.id ? gameAPI().userRank : gameAPI().userTotalRank, params)
