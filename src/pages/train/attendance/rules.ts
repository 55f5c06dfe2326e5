import { type Time, dateMinute, hourMinute, isGapDay } from '@/commons/format/time'
import { texts } from '@/i18n'
import type { ClassSign, ReportData } from '@/store/train/types'

/** Whether the member may sign in now: within the time, both ends included, and not yet signed. */
export const canSignIn = (
  { startTime, endTime, classSignDetail }: ClassSign,
  classIsEnd: boolean,
  now: number,
): boolean =>
  !classIsEnd &&
  !classSignDetail?.signTime &&
  now >= (startTime ?? 0) &&
  now <= (endTime ?? Infinity)

/** A leave is for what is still to come or running, and asked for once; after a refusal its own page asks anew. */
export const canAskLeave = (
  { endTime, classSignDetail }: ClassSign,
  classIsEnd: boolean,
  now: number,
): boolean =>
  !classIsEnd &&
  now <= (endTime ?? Infinity) &&
  !classSignDetail?.signTime &&
  !classSignDetail?.leaveStatus

export const canReport = (
  { isReport, reportStartTime, reportEndTime, classStudent }: ReportData,
  classIsEnd: boolean,
  now: number,
): boolean =>
  isReport === 2 &&
  classStudent?.isReport !== 2 &&
  !classIsEnd &&
  now >= (reportStartTime ?? 0) &&
  now <= (reportEndTime ?? Infinity)

/** A window that runs past midnight is written with its dates, as are times within it. */
export const formatIn = (start: Time, end: Time): ((time: Time) => string) =>
  isGapDay(Number(start), Number(end)) ? (time) => dateMinute(time) : hourMinute

export interface Mark {
  text: string
  colour: 'green' | 'red' | 'orange' | 'grey'
}

export function markOf(status: number | null | undefined): Mark {
  const { signinSuc, late, leave, notSignin } = texts.trainStrings.signup
  if (status === 1) return { text: signinSuc, colour: 'green' }
  if (status === 2) return { text: late, colour: 'red' }
  if (status === 4) return { text: leave, colour: 'grey' }
  return { text: notSignin, colour: 'orange' }
}

/** How a leave stands that was asked for. */
export function filterAskLeave(status: number | null | undefined): string {
  const { askLeave, passLeave, notPassLeave } = texts.trainStrings.signup.msg
  return ['', askLeave, passLeave, notPassLeave][status ?? 0] ?? ''
}
