import { texts } from '@/i18n'

/** Year, month, day, hour and minute. */
export type Parts = [number, number, number, number, number]

const YEARS = 5

export const partsOf = (time: number): Parts => {
  const at = new Date(time)
  return [at.getFullYear(), at.getMonth() + 1, at.getDate(), at.getHours(), at.getMinutes()]
}

export const timeOf = ([year, month, day, hour, minute]: Parts): number =>
  new Date(year, month - 1, day, hour, minute).getTime()

/** The last value of each part for what is chosen before it. */
const lasts = ([year, month]: Parts, earliest: Parts): Parts => [
  earliest[0] + YEARS,
  12,
  new Date(year, month, 0).getDate(),
  23,
  59,
]
const FIRSTS: Parts = [0, 1, 1, 0, 0]

/** What can be chosen beside the chosen parts, from the earliest moment on. */
export function columnsFor(chosen: Parts, earliest: Parts) {
  const { year, month, day, hour, minute } = texts.sharedStrings.picker
  const words = [year, month, day, hour, minute]
  let isBound = true
  return lasts(chosen, earliest).map((last, place) => {
    const first = isBound ? earliest[place]! : FIRSTS[place]!
    isBound &&= chosen[place]! <= earliest[place]!
    return Array.from({ length: last - first + 1 }, (_, step) => {
      const value = first + step
      return { value, text: words[place]!.replace('{0}', String(value).padStart(2, '0')) }
    })
  })
}
