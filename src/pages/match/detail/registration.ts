import type { CompetitionRecord } from '@/store/match/types'

export type FooterAction = 'signupEnd' | 'uploadWork' | 'signup' | 'cancelSignup' | 'signupAgain'

/** A date that nobody has set can't have passed. */
const hasPassed = (time: number | null | undefined, now: number) => Boolean(time) && time! < now

/** What a member can do now about taking part; nothing where nobody registers, or not yet. */
export function footerAction(record: CompetitionRecord, now: number): FooterAction | undefined {
  const { competitionRegist: own, registBegin, registEnd, uploadWorksLimit } = record
  if (hasPassed(registEnd, now)) return 'signupEnd'
  if (own?.reviewStatus === 1 && uploadWorksLimit) return 'uploadWork'
  if (record.requireRegist !== 1) return undefined
  // Without a date for its beginning it has begun.
  if (!own) return registBegin && registBegin >= now ? undefined : 'signup'
  return own.reviewStatus < 2 ? 'cancelSignup' : 'signupAgain'
}

const NOTICES = [
  'matchReportStatus1',
  'matchReportStatus2',
  'matchReportStatus3',
  undefined,
] as const

/** How the member's registration stands, while it matters. */
export function registrationNotice(record: CompetitionRecord, now: number) {
  const { competitionRegist: own, registEnd, requireRegist } = record
  if (hasPassed(registEnd, now) || requireRegist !== 1 || !own) return undefined
  return NOTICES[own.reviewStatus]
}
