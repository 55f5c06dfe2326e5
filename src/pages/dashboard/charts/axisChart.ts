import type { EChartsCoreOption } from 'echarts/core'
import type { AxisSeries, DashAxisOptions } from '@/store/dashboard/axisOptions'

/** What all charts with axes have in common. Names and labels count as part of the chart. */
export const GRID = {
  left: 12,
  right: 12,
  top: 44,
  bottom: 12,
  outerBounds: { left: 12, right: 12, top: 0, bottom: 12 },
}

/** So wide is the narrowest screen's chart between its axes. */
const ROOM = 230

/** An axis of categories. Few of them all have their names, in two lines where need be. */
export function categories(names: string[], { unit = '', isBanded = false } = {}) {
  const isWhole = isBanded && names.length <= 12
  return {
    type: 'category',
    data: names,
    boundaryGap: isBanded,
    axisLabel: {
      fontSize: 11,
      ...(isWhole && {
        interval: 0,
        hideOverlap: false,
        width: Math.floor(ROOM / names.length),
        overflow: 'break',
        lineHeight: 14,
      }),
    },
    name: unit,
    nameGap: 10,
    nameTextStyle: { verticalAlign: 'top', fontSize: 11, padding: [9, 0, 0, 0] },
  }
}

/** A line that is drawn where the library's own one would be too thin to see. */
const MARKS = { line: 'path://M0 0h20v2H0z', square: 'rect' }

/** Figures of the second axis are read with its unit, such as shares among counts. */
function withUnit(series: AxisSeries, y2: DashAxisOptions['y2']): AxisSeries {
  const format = (y2 as { axisLabel?: { formatter?: string } } | undefined)?.axisLabel?.formatter
  if (!format || series.yAxisIndex !== 1) return series
  const valueFormatter = (value: unknown) =>
    value === null || value === undefined ? '-' : format.replace('{value}', String(value))
  return { ...series, tooltip: { valueFormatter } }
}

/** A curve must not rise above the figures that it joins. */
function drawn({ itemStyle, ...series }: AxisSeries): object {
  if (!itemStyle) return { ...series, smoothMonotone: 'x' }
  const { barBorderRadius, ...style } = itemStyle
  return { ...series, itemStyle: { ...style, borderRadius: barBorderRadius ?? 0 } }
}

export function axisChart(record: DashAxisOptions): EChartsCoreOption {
  const { legend, xData, xAxisName, boundaryGap, grid, yAxis, y2, formatter, yFormatter } = record
  const series = Array.isArray(record.series) ? record.series : [record.series]
  const formatted = yFormatter && { axisLabel: { formatter: yFormatter } }
  return {
    grid: { ...GRID, ...grid },
    tooltip: { trigger: 'axis', ...(formatter && { formatter }) },
    ...(legend && {
      legend: {
        top: 10,
        ...legend,
        data: legend.data.map((entry) =>
          typeof entry === 'string' ? entry : { ...entry, icon: MARKS[entry.icon] },
        ),
      },
    }),
    xAxis: categories(xData, { unit: xAxisName ?? '', isBanded: boundaryGap }),
    yAxis: [
      { type: 'value', minInterval: 1, ...formatted, ...yAxis },
      ...(y2 ? [{ type: 'value', ...y2 }] : []),
    ],
    series: series.map((one) => drawn(withUnit(one, y2))),
  }
}
