/*
 * Builds the locations that lead from a sign-in to its state page and to the leave form. Ids and
 * times become strings, as params and queries hold text, so a page that calculates with them must
 * convert them back.
 */
import type { RouteLocationRaw } from 'vue-router'
import type { Id } from '@/store/records'
import type { ClassSign } from '@/store/train/types'

/** The page of one sign-in, about the signing or about the leave. */
export const stateRoute = (
  about: 'sign' | 'leave',
  detailId: Id,
  classId: Id,
): RouteLocationRaw => ({
  name: 'signState',
  params: { signId: String(detailId) },
  query: { about, classId: String(classId) },
})

export const leaveRoute = ({
  id,
  classId,
  startTime,
  endTime,
}: Pick<ClassSign, 'id' | 'classId' | 'startTime' | 'endTime'>): RouteLocationRaw => ({
  name: 'askLeave',
  params: { start: String(startTime), end: String(endTime) },
  query: { classId: String(classId), signId: String(id) },
})
