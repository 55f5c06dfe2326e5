export interface Point {
  name: string
  value: number | null
}

const numberOf = (figure: unknown): number | null => {
  const number = Number.parseFloat(String(figure))
  return Number.isNaN(number) ? null : number
}

/**
 * Figures come as records of `time` and `total`, or as records of one field that is named after what it
 * counts. Percentages may carry their sign.
 */
export function pointsOf(reply: unknown): Point[] {
  if (!Array.isArray(reply)) return []
  return reply.flatMap((entry: Record<string, unknown> | null) => {
    if (!entry) return []
    const [name, figure] =
      'time' in entry ? [entry.time, entry.total] : (Object.entries(entry)[0] ?? ['', null])
    return { name: String(name), value: numberOf(figure) }
  })
}

/** Large figures are read by their thousands. */
export const grouped = (figure: unknown): string => {
  const number = Number(figure)
  return figure === '' || figure === null || Number.isNaN(number)
    ? String(figure ?? '')
    : number.toLocaleString('en-US')
}
