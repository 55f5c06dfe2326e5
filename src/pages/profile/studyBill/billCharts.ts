/*
 * Builds the ECharts options for the study bill's radar, bar and line charts from plain numbers.
 * All three take their colours from `inks`, and the bar and line charts also share their grid and
 * axes. The functions keep no state, so a change of data or of `isDark` needs a new option.
 */
import type { EChartsCoreOption } from 'echarts/core'
import type { Measured } from '@/store/profile/studyBillActions'

/** Lines and words over the coloured pages, or on a card. */
const inks = (isDark: boolean) =>
  isDark
    ? { word: '#fff', line: 'rgb(255 255 255 / 25%)', fill: '#ffd166' }
    : { word: '#4e5969', line: '#e8eaee', fill: '#0b63e5' }

/** Beside the chart there is room for four signs. */
const inLines = (name: string) => name.replace(/\p{Script=Han}{4}(?=\p{Script=Han})/gu, '$&\n')

export function radarOption(measured: Measured[], isDark: boolean): EChartsCoreOption {
  const { word, line, fill } = inks(isDark)
  // All axes share one scale, so their values compare: 3, 8 and 5 give 8. The extra 1 keeps the
  // scale above zero when every value is 0, and finite when the list is empty.
  const max = Math.max(...measured.map(({ value }) => value), 1)
  return {
    radar: {
      radius: '52%',
      indicator: measured.map(({ name }) => ({ name, max })),
      axisName: { color: word, formatter: inLines },
      axisLine: { lineStyle: { color: line } },
      splitLine: { lineStyle: { color: line } },
      splitArea: { show: false },
      splitNumber: 4,
    },
    series: [
      {
        type: 'radar',
        symbolSize: 5,
        itemStyle: { color: fill },
        areaStyle: { color: fill, opacity: 0.35 },
        data: [{ value: measured.map(({ value }) => value) }],
      },
    ],
  }
}

/**
 * The names match the data of the series by position, so both need the same order and length.
 */
const axes = (names: string[], isDark: boolean) => {
  const { word, line } = inks(isDark)
  const label = { axisLabel: { color: word } }
  return {
    grid: { top: 16, right: 12, bottom: 24, left: 32 },
    xAxis: { type: 'category', data: names, axisLine: { lineStyle: { color: line } }, ...label },
    yAxis: { type: 'value', splitNumber: 3, splitLine: { lineStyle: { color: line } }, ...label },
  }
}

/**
 * The index makes the month: `[5, 0, 2]` is labelled 1, 2, 3. The list therefore has to start with
 * January and keep a 0 for an idle month.
 */
export const barOption = (hours: number[], isDark: boolean): EChartsCoreOption => ({
  ...axes(
    hours.map((_, month) => String(month + 1)),
    isDark,
  ),
  series: [
    {
      type: 'bar',
      data: hours,
      barMaxWidth: 12,
      itemStyle: { color: inks(isDark).fill, borderRadius: [6, 6, 0, 0] },
    },
  ],
})

/**
 * Names and values come from the same list, which keeps each point above its own name.
 */
export const lineOption = (measured: Measured[], isDark: boolean): EChartsCoreOption => ({
  ...axes(
    measured.map(({ name }) => name),
    isDark,
  ),
  series: [
    {
      type: 'line',
      smooth: true,
      data: measured.map(({ value }) => value),
      itemStyle: { color: inks(isDark).fill },
      areaStyle: { color: inks(isDark).fill, opacity: 0.2 },
    },
  ],
})
