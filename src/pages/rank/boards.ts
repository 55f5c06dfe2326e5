/*
 * Lists the tabs of the ranking and turns a row into the amount and unit that its board shows.
 * Texts are read within the functions, at each call and not at import.
 */
import { texts } from '@/i18n'
import type { RankRow, RankType } from '@/store/rank/store'

export const tabsItems = (): { type: RankType; text: string }[] => {
  const { course, timeLengh, integral, hour, credit } = texts.rankStrings
  return [
    { type: 'course', text: course },
    { type: 'time', text: timeLengh },
    { type: 'integral', text: integral },
    { type: 'hour', text: hour },
    { type: 'credit', text: credit },
  ]
}

/** Seconds as hours and minutes. */
function getHour(seconds = 0): string {
  const { hour, minutes } = texts.rankStrings.time
  // Left-over seconds are dropped: 3725 gives 62 whole minutes, shown as 1 hour and 2 minutes.
  // Below 60 minutes the hour part stays empty, and `trim` removes the outer spaces of the English
  // units.
  const whole = Math.floor(seconds / 60)
  const hours = whole >= 60 ? Math.floor(whole / 60) + hour : ''
  return `${hours}${whole % 60}${minutes}`.trim()
}

/** What a row is ranked by, with its unit. */
export function amountOf(type: RankType, row: RankRow): { amount: number | string; unit: string } {
  const { an, points, hour } = texts.rankStrings
  const amounts = {
    course: { amount: row.count ?? 0, unit: an },
    time: { amount: getHour(row.studyTime), unit: '' },
    integral: { amount: row.totalScore ?? 0, unit: points },
    credit: { amount: row.studyScore ?? 0, unit: points },
    hour: { amount: row.courseHour ?? 0, unit: hour },
  }
  return amounts[type]
}
