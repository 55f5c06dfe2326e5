/*
 * Asks the back end for a page of subordinates by the caller's query, or for the learning totals
 * of one member by id.
 */
import { subordinateAPI } from '@/api/subordinate'
import { type Fields, http } from '@/commons/network/http'
import { existing } from '../existing'
import type { Id, Page } from '../records'
import type { Context } from '../types'

export interface SubordinateRow {
  memberId: Id
  memberName?: string
  organizationName?: string
}

/** What one of them has learned. */
export interface SubordinateFigures extends SubordinateRow {
  headPortrait?: string | null
  /** In seconds. */
  studyTotalTime?: number | null
  totalCourseHourScore?: number | null
  totalCreditScore?: number | null
}

export const getSubordinateList = (_: Context, query: Fields): Promise<Page<SubordinateRow>> =>
  http.get(subordinateAPI().defaultlist, query)

/**
 * The answer passes through existing before the caller gets it, so an error thrown there rejects
 * the action just as a failed request does.
 */
export const getSubordinateFigures = (_: Context, memberId: Id): Promise<SubordinateFigures> =>
  http
    .get<SubordinateFigures>(subordinateAPI().statistics, { memberId, isRequired: 1 })
    .then(existing)
