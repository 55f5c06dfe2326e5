/*
 * Builds the two filter menus for study records, each with the option now chosen and a prefix that
 * repeats its label.
 */
import type { FilterMenu } from '@/components/filter/types'
import { texts } from '@/i18n'

/**
 * Pairs by place, so the ids must stand in the order of the texts; an id without a text gets an
 * empty name.
 */
const options = (names: readonly string[], ids: string[]) =>
  ids.map((id, place) => ({ id, name: names[place] ?? '' }))

/** What courses and subjects are filtered by. */
export function statusMenu(chosen: string): FilterMenu {
  const { status: label, filterStatus } = texts.profileStrings.myCourse
  const menu = { name: 'status', label, prefix: `${label}: `, chosen }
  return { ...menu, options: options(filterStatus, ['', '0', '1', '2']) }
}

export function requirementMenu(chosen: string): FilterMenu {
  const { require: label, filterRequire } = texts.profileStrings.myCourse
  const menu = { name: 'requirement', label, prefix: `${label}: `, chosen }
  return { ...menu, options: options(filterRequire, ['', '1', '0']) }
}
