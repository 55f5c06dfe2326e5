/*
 * Pins down how replies become chart options: months are lined up across lists, figures are
 * converted, and legends follow the chosen options. The helpers build lists in the reply's form
 * and read the series back as bare values.
 */
import { describe, expect, it } from 'vitest'
import * as axis from './axisOptions'

const list = (...totals: [time: string, total: number | string][]) =>
  totals.map(([time, total]) => ({ time, total }))
const seriesOf = ({ series }: axis.DashAxisOptions) => series as axis.AxisSeries[]
/**
 * For series whose data are points with a `value`; the exam and login charts hold bare figures, so
 * their tests read `data` directly.
 */
const valuesOf = (record: axis.DashAxisOptions) =>
  seriesOf(record).map(({ data }) => (data as { value: unknown }[]).map(({ value }) => value))

describe('lists side by side', () => {
  it('keeps each figure at its month where a list has a gap', () => {
    const record = axis.courseJoin({
      studyMember: list(['01', 5], ['03', 7]),
      personTimes: list(['01', 9], ['02', 8], ['03', 6]),
    })
    expect(record.xData).toEqual(['01', '02', '03'])
    expect(valuesOf(record)).toEqual([
      [5, null, 7],
      [9, 8, 6],
    ])
  })

  it('tells a month from the same one a year later', () => {
    // The second '12' must become a category of its own and not overwrite the first.
    const months = list(['12', 1], ['01', 2], ['12', 3])
    const record = axis.monthlyClass({ graduatePersonTimes: months, trainPersonTimes: months })
    expect(record.xData).toEqual(['12', '01', '12'])
    expect(valuesOf(record)).toEqual([
      [1, 2, 3],
      [1, 2, 3],
    ])
  })

  it('is an empty chart without an answer', () => {
    expect(axis.courseJoin({})).toMatchObject({ xData: [], series: [{ data: [] }, { data: [] }] })
  })
})

it('draws pass rates without their sign', () => {
  const record = axis.monthlyExam({
    examMember: list(['01', 12]),
    examPassRate: list(['01', '85%']),
  })
  expect(seriesOf(record).map(({ data }) => data)).toEqual([[12], ['85']])
})

describe('live sessions', () => {
  const numbers = list(['01', 3])
  // 125 seconds are 2.0833 minutes, drawn as '2.08'.
  const durations = list(['01', 125])
  // The last row has the type as a string: it matches none of the numbers, so both series and the
  // legend stay empty without an error.
  it.each([
    [1, numbers, [[3], []], ['场数']],
    [2, durations, [[], ['2.08']], ['总时长']],
    [3, { genseeNum: numbers, genseeTime: durations }, [[3], ['2.08']], ['场数', '总时长']],
    ['2', durations, [[], []], []],
  ])('type %j', (type, reply, values, legend) => {
    const record = axis.genseeing(reply, type)
    expect(valuesOf(record)).toEqual(values)
    expect(record.legend!.data.map((entry) => (entry as { name: string }).name)).toEqual(legend)
  })

  it('fails on an answer of another form', () => {
    // Type 3 needs an object with both lists, the others a bare list; each line here swaps them.
    expect(() => axis.genseeing(numbers, 3)).toThrow('another form')
    expect(() => axis.genseeing({ genseeNum: numbers }, 1)).toThrow('another form')
  })
})

describe('logins', () => {
  const month = { date: '03', totalMemberNum: 4, totalVisitors: 9 }

  it('lists what was chosen in its order, and keeps the order of the lines', () => {
    // Choice 2 comes first, so the legend starts with 人次, while the series keep their fixed places
    // and unchosen ones are empty.
    const options = { statIndex: { 'statIndex-2': 2, 'statIndex-1': 1, 'statIndex-3': '' } }
    const record = axis.loginTrend({ data: [month] }, options)
    expect(record.legend!.data).toMatchObject([{ name: '人次' }, { name: '人数' }])
    expect(seriesOf(record).map(({ data }) => data)).toEqual([[4], [9], [], [], []])
  })

  it.each([
    ['month', '03', '3月'],
    ['day', '11', '11日'],
  ])('heads the tooltip by %s, and lets no markup in', (type, category, heading) => {
    const { formatter } = axis.loginFrequency({ type, data: [] })
    // The series name is markup on purpose: it has to come out as character references.
    const hovered = [{ axisValue: category, seriesName: '<b>', value: 5 }]
    expect((formatter as (points: unknown[]) => string)(hovered)).toBe(
      `${heading}</br>&#60;b&#62;: 5`,
    )
  })

  it('shares out the ways to sign in, rounded down', () => {
    // The sum is 3, as the text in `name` counts as 0. One third is cut to 33.33 and two thirds to
    // 66.66, not rounded to 66.67.
    const record = axis.loginWay({ accountVisitors: 1, mobileVisitors: '2', name: 'x' })
    expect(record.xData).toEqual(['账号', '手机', '邮箱', '手机扫码', '人脸识别', '其他'])
    expect((record.series as axis.AxisSeries).data).toEqual(['33.33', '66.66', 0, 0, 0, 0])
  })
})
