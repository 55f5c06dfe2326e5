import type { EChartsCoreOption } from 'echarts/core'

interface Drawn {
  xAxis?: { data?: string[] }
  radar?: { indicator: { name: string }[] }
  series: Series | Series[]
}

interface Series {
  name?: string
  data?: unknown[]
}

/** What a chart's marks say, for whoever doesn't see them: "Courses: May 12, June 30". */
export function figuresOf(option: EChartsCoreOption): string {
  const { xAxis, radar, series } = option as unknown as Drawn
  const names = radar?.indicator.map(({ name }) => name) ?? xAxis?.data ?? []

  function said(mark: unknown, place: number): string {
    const { name = names[place] ?? '', value = mark } = Object(mark) as Record<string, unknown>
    if (!Array.isArray(value)) return `${name} ${value ?? '-'}`.trim()
    if (radar) return value.map(said).join(', ')
    // Of a place on a map or between two axes the last figure counts, unless its name tells it.
    const figure = String(value.at(-1))
    return String(name).includes(figure) ? String(name) : `${name} ${figure}`
  }
  return [series]
    .flat()
    .map(({ name, data = [] }) => (name ? `${name}: ` : '') + data.map(said).join(', '))
    .join('; ')
}
