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

const FIRSTS: Parts = [0, 1, 1, 0, 0]

/** What can be chosen beside the chosen parts, from the earliest moment on and up to the latest. */
export function columnsFor(chosen: Parts, earliest: Parts, latest?: Parts) {
  const { year, month, day, hour, minute } = texts.sharedStrings.picker
  const words = [year, month, day, hour, minute]
  const [chosenYear, chosenMonth] = chosen
  const lasts = [earliest[0] + YEARS, 12, new Date(chosenYear, chosenMonth, 0).getDate(), 23, 59]
  let isLowest = true
  let isHighest = latest !== undefined
  return lasts.map((natural, place) => {
    const first = isLowest ? earliest[place]! : FIRSTS[place]!
    const last = isHighest ? latest![place]! : natural
    isLowest &&= chosen[place]! <= earliest[place]!
    isHighest &&= chosen[place]! >= last
    return Array.from({ length: last - first + 1 }, (_, step) => {
      const value = first + step
      return { value, text: words[place]!.replace('{0}', String(value).padStart(2, '0')) }
    })
  })
}

/** What can be chosen nearest to the wanted parts: the 30th of April in place of its 31st. */
export function nearest(wanted: Parts, earliest: Parts, latest?: Parts): Parts {
  const parts: Parts = [...wanted]
  for (const place of parts.keys()) {
    const column = columnsFor(parts, earliest, latest)[place]!
    const [first, last] = [column[0]!.value, column[column.length - 1]!.value]
    parts[place] = Math.min(Math.max(parts[place]!, first), last)
  }
  return parts
}
