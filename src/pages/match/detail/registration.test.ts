/*
 * Checks footerAction and registrationNotice together at one fixed moment. Each row lays its own
 * fields over an open registration and names the button and the notice that must come out.
 */
import { expect, test } from 'vitest'
import type { CompetitionRecord, ReviewStatus } from '@/store/match/types'
import { footerAction, registrationNotice } from './registration'

const NOW = 1000
/**
 * Runs from 500 to 1500, so NOW lies inside it until a row moves one of the ends.
 */
const open = { id: 1, name: '', requireRegist: 1, registBegin: 500, registEnd: 1500 }
const as = (reviewStatus: ReviewStatus) => ({ competitionRegist: { reviewStatus } })

/**
 * The row "over" ends at 900, before NOW, so even an approved member gets signupEnd and no notice.
 */
const cases: [string, Partial<CompetitionRecord>, string | undefined, string | undefined][] = [
  ['open', {}, 'signup', undefined],
  ['not open yet', { registBegin: 1200 }, undefined, undefined],
  ['without a beginning', { registBegin: null }, 'signup', undefined],
  ['over', { registEnd: 900, ...as(1) }, 'signupEnd', undefined],
  ['without dates', { requireRegist: 0, registBegin: null, registEnd: null }, undefined, undefined],
  ['waiting', as(0), 'cancelSignup', 'matchReportStatus1'],
  ['approved', as(1), 'cancelSignup', 'matchReportStatus2'],
  ['with works', { ...as(1), uploadWorksLimit: 1 }, 'uploadWork', 'matchReportStatus2'],
  ['rejected', as(2), 'signupAgain', 'matchReportStatus3'],
  ['withdrawn', as(3), 'signupAgain', undefined],
]

test.each(cases)('a registration that is %s', (_, own, action, notice) => {
  const record = { ...open, ...own }
  expect([footerAction(record, NOW), registrationNotice(record, NOW)]).toEqual([action, notice])
})
