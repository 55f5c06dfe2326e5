/*
 * Turns the replies behind dashboard widgets into chart options: categories, legend and series.
 * The charts of joins, classes, exams and live sessions first line up their lists with
 * `sideBySide`, so that a place in a series belongs to the same place in `xData`. The login charts
 * read dated entries or plain counts instead, and `chosenOf` tells `loginTrend` and `loginWay`
 * which of them to show. Nothing is fetched or kept here: a reply goes in, a new object comes out.
 * `genseeing` and `loginWay` throw on certain replies that don't fit what was asked for.
 */
import { listOf } from '../records'
import { type Choices, type WidgetOptions, chosenOf } from './state'

/** A chart with axes, ready to be drawn. */
export interface DashAxisOptions {
  /**
   * Names in here repeat the `name` of a series, so the two have to be changed together.
   */
  legend?: {
    data: (string | { name: string; icon: 'line' | 'square' })[]
    right?: string
    top?: string
    itemWidth?: number
    itemHeight?: number
    textStyle?: object
  }
  xData: string[]
  xAxisName?: string
  /** True: categories sit between the ticks, for bars. */
  boundaryGap: boolean
  grid?: { top?: string; right?: string }
  yAxis?: object
  /** A second axis of values, for the series with `yAxisIndex` 1. */
  y2?: object
  /** Of the tooltip: {b} is the category, {c} the value. */
  formatter?: string | ((points: HoveredPoint[]) => string)
  yFormatter?: string
  series: AxisSeries[] | AxisSeries
}

export interface AxisSeries {
  name?: string
  tooltip?: { valueFormatter: (value: unknown) => string }
  type: 'line' | 'bar'
  data: unknown[]
  itemStyle?: { color: string; barBorderRadius?: number | number[] }
  /**
   * Lets further chart settings through, such as `stack` or `barWidth`; a misspelt one compiles as
   * well.
   */
  [setting: string]: unknown
}

interface HoveredPoint {
  axisValue?: string
  name?: string
  seriesName?: string
  value?: unknown
}

type Figure = number | string | null
interface Counted {
  time: string
  total: Figure
}
/**
 * The whole reply, or one list in it, may be missing or null; `sideBySide` then works with an
 * empty list.
 */
type Lists<Names extends string> = Partial<Record<Names, Counted[] | null>> | null

const line = (name: string) => ({ name, icon: 'line' as const })
const square = (name: string) => ({ name, icon: 'square' as const })
/**
 * Spread first into a series, so that settings after it win.
 */
const LINE = { type: 'line', symbol: 'circle', smooth: true, lineStyle: { width: 1 } } as const

const gradient = (top: string, bottom: string) => ({
  color: {
    type: 'linear',
    x: 0,
    y: 0,
    x2: 0,
    y2: 1,
    colorStops: [
      { offset: 0, color: top },
      { offset: 1, color: bottom },
    ],
    global: false,
  },
})

/**
 * Puts lists side by side by their times: where one has nothing for a month, it gets a gap, and its later
 * figures stay where they belong. A time may come once more, as a month of the next year does.
 */
function sideBySide(...lists: (Counted[] | null | undefined)[]) {
  // One map for each list, from a key of round and time to the entry. Maps keep the order of
  // insertion, which the merge below relies on.
  const byTime = lists.map((list) => {
    const seen = new Map<string, number>()
    return new Map(
      listOf(list).map((entry) => {
        // Counts how often this list has had the time so far: '12', '01', '12' become the keys '1
        // 12', '1 01' and '2 12'.
        const round = (seen.get(entry.time) ?? 0) + 1
        seen.set(entry.time, round)
        const key: string = `${round} ${entry.time}`
        return [key, entry] as const
      }),
    )
  })
  // Merges the keys into one order. After '01', '03' from the first list, a second list '01',
  // '02', '03' finds '01' at 0, puts '02' in at 1 and finds '03' at 2. Sorting by time would not
  // do, since '12' may come before '01'.
  const order: string[] = []
  for (const entries of byTime) {
    let place = 0
    for (const key of entries.keys()) {
      const known = order.indexOf(key)
      // An unknown key goes right behind the previous one of its own list, or to the front if it
      // is the first.
      if (known < 0) order.splice(place++, 0, key)
      else place = known + 1
    }
  }
  // Each key came from one of the maps, so the search finds an entry.
  const times = order.map((key) => byTime.find((entries) => entries.has(key))!.get(key)!.time)
  return {
    times,
    totals: byTime.map((entries) => order.map((key) => entries.get(key)?.total ?? null)),
  }
}

/**
 * Pairs figures with times by place, so both have to come from the same `sideBySide` call. An
 * empty list of figures gives no points.
 */
const points = (times: string[], totals: Figure[]) =>
  totals.map((value, place) => ({ value, name: times[place] }))

export function courseJoin(reply: Lists<'studyMember' | 'personTimes'>): DashAxisOptions {
  const { times, totals } = sideBySide(reply?.studyMember, reply?.personTimes)
  // Same order as the arguments above: totals come back in the order in which the lists went in.
  const [members, visits] = totals.map((list) => points(times, list))
  return {
    legend: { data: [line('学习人数'), line('学习人次')] },
    xData: times,
    boundaryGap: false,
    xAxisName: '',
    series: [
      {
        ...LINE,
        name: '学习人数',
        color: '#0CD1E4',
        areaStyle: gradient('rgba(12,209,228,1)', 'rgba(12,209,228,.2)'),
        data: members!,
      },
      {
        ...LINE,
        name: '学习人次',
        color: '#34CE98',
        areaStyle: gradient('#66E3A1', 'rgba(51,205,152,.1)'),
        data: visits!,
      },
    ],
  }
}

export function monthlyClass(
  reply: Lists<'graduatePersonTimes' | 'trainPersonTimes'>,
): DashAxisOptions {
  const { times, totals } = sideBySide(reply?.trainPersonTimes, reply?.graduatePersonTimes)
  const [trained, graduated] = totals.map((list) => points(times, list))
  // Both series share one `stack` and so form a single bar for each month. The radii round just
  // its outer ends: the bottom of the first series and the top of the second.
  const bar = (name: string, color: string, barBorderRadius: number[], data: unknown[]) => ({
    name,
    type: 'bar' as const,
    stack: 'one',
    itemStyle: { color, barBorderRadius },
    barWidth: 10,
    data,
  })
  return {
    legend: { data: [square('结业人次'), square('培训人次')] },
    xData: times,
    boundaryGap: true,
    xAxisName: '',
    series: [
      bar('结业人次', '#0CD1E4', [0, 0, 2, 2], graduated!),
      bar('培训人次', '#0A80E2', [2, 2, 0, 0], trained!),
    ],
  }
}

export function monthlyExam(reply: Lists<'examMember' | 'examPassRate'>): DashAxisOptions {
  const { times, totals } = sideBySide(reply?.examMember, reply?.examPassRate)
  // These go into the chart as bare figures. A rate loses its sign, '85%' becoming '85', because
  // the second axis writes the % itself; a null stays null and leaves a gap.
  const [members, rates] = totals
  return {
    legend: {
      data: [square('考试人次'), line('通过率')],
      right: '5%',
      top: '6%',
      itemWidth: 10,
      itemHeight: 10,
      textStyle: { color: '#fff' },
    },
    xData: times,
    boundaryGap: true,
    yAxis: { axisLine: { show: false } },
    y2: {
      splitLine: { show: false },
      axisLabel: { formatter: '{value}%', color: '#7A8FAC', fontSize: 10 },
    },
    series: [
      {
        name: '考试人次',
        type: 'bar',
        itemStyle: { color: '#0A80E2', barBorderRadius: 2 },
        barWidth: 10,
        data: members!,
      },
      {
        ...LINE,
        name: '通过率',
        color: '#24895B',
        yAxisIndex: 1,
        data: rates!.map((rate) => rate && (rate as string).replace('%', '')),
      },
    ],
  }
}

export type GenseeReply = Counted[] | Lists<'genseeNum' | 'genseeTime'>

/** Type 1 counts sessions, 2 their durations, 3 both. */
export function genseeing(reply: GenseeReply, type: unknown): DashAxisOptions {
  // Null, an empty list and an empty object all count as empty and pass for every type, which
  // gives a chart without months.
  const isEmpty = !reply || Object.keys(reply).length === 0
  const isBoth = type === 3
  // The two sides are equal exactly when the form is wrong: type 3 with a bare list, or another
  // type with an object.
  if (!isEmpty && isBoth === Array.isArray(reply)) throw new TypeError('another form of reply')

  const alone = Array.isArray(reply) ? reply : []
  const both = isBoth && !Array.isArray(reply) ? reply : null
  // A bare list takes the first place whatever it counts, so `totals[0]` holds sessions for type 1
  // but durations for type 2. There are two totals in any case, the second full of gaps if its
  // list is missing.
  const { times, totals } = sideBySide(both?.genseeNum ?? alone, both?.genseeTime)
  // The comparisons are strict: a type that is none of the numbers 1, 2 and 3 leaves both series
  // empty, though the months still show.
  const numbers = type === 1 || isBoth ? totals[0]! : []
  const durations = type === 2 ? totals[0]! : isBoth ? totals[1]! : []
  const nameTextStyle = { color: '#7A8FAC' }
  return {
    grid: { top: '33%', right: '10%' },
    legend: {
      data: [
        ...(type === 1 || isBoth ? [line('场数')] : []),
        ...(type === 2 || isBoth ? [square('总时长')] : []),
      ],
    },
    xData: times,
    xAxisName: '月',
    boundaryGap: true,
    yAxis: { name: '场数', nameTextStyle, minInterval: 1 },
    y2: { name: '总时长 (分)', nameTextStyle, splitLine: { show: false } },
    series: [
      { ...LINE, name: '场数', color: '#0CD1E4', yAxisIndex: 0, data: points(times, numbers) },
      {
        name: '总时长',
        type: 'bar',
        itemStyle: { color: '#46D9FF', barBorderRadius: 2 },
        barWidth: 10,
        yAxisIndex: 1,
        tooltip: { valueFormatter: (time) => (time == null ? '-' : `${time}分钟`) },
        data: points(times, durations.map(minutes)),
      },
    ],
  }
}

/**
 * Null has to be kept apart, since `Number(null)` is 0 and would draw a figure where there is a
 * gap. 125 gives the string '2.08'.
 */
const minutes = (seconds: Figure) => (seconds === null ? null : (Number(seconds) / 60).toFixed(2))

export interface DatedReply {
  type?: string
  data: ({ date: string } & Record<string, number | string>)[]
}

const unitOf = ({ type }: DatedReply) => (type === 'day' ? '日' : '月')

/** What is read of a reply goes into the tooltip as HTML. */
const escaped = (text: unknown) =>
  String(text ?? '').replace(/[&<>"']/g, (sign) => `&#${sign.codePointAt(0)};`)

/**
 * Takes the unit first and returns the formatter, which gets the points under the cursor, one for
 * each series.
 */
const datedTooltip = (unit: string) => (hovered: HoveredPoint[]) => {
  const category = String(hovered[0]?.axisValue ?? hovered[0]?.name ?? '')
  // Drops a leading zero by keeping the second character alone: '03' becomes '3', '11' stays.
  const heading = category.startsWith('0') ? category.charAt(1) : category
  const rows = hovered.map(
    ({ seriesName, value }) => `</br>${escaped(seriesName)}: ${escaped(value)}`,
  )
  // The unit and the line breaks are written here; heading, names and values come from data and
  // are escaped.
  return escaped(heading) + unit + rows.join('')
}

/**
 * The place in this list, counted from 1, is the value that `statIndex` choices hold. Moving a row
 * changes what stored choices mean.
 */
const TRENDS = [
  ['人数', '#44B0F8', 'totalMemberNum'],
  ['人次', '#F88D32', 'totalVisitors'],
  ['PC登录人次', '#05FFFF', 'pcVisitors'],
  ['APP登录人次', '#638EFF', 'appVisitors'],
  ['H5登录人次', '#F1B27F', 'h5Visitors'],
] as const

/**
 * Applies only without options; with options, their `statIndex` decides alone.
 */
const FIRST: Choices = { 'statIndex-1': 1 }

export function loginTrend(reply: DatedReply, options?: WidgetOptions | null): DashAxisOptions {
  const chosen = chosenOf(options ? options.statIndex : FIRST)
  const unit = unitOf(reply)
  const entries = listOf(reply.data)
  // The legend follows the order of the choices, the series that of `TRENDS`. Lines not chosen
  // stay as empty series, so the places of the others don't shift.
  return {
    legend: {
      data: chosen.flatMap((value) =>
        TRENDS.filter((_, place) => place + 1 === value).map(([name]) => line(name)),
      ),
    },
    xData: entries.map(({ date }) => date),
    xAxisName: unit,
    boundaryGap: false,
    yFormatter: '{value}',
    formatter: datedTooltip(unit),
    series: TRENDS.map(([name, color, field], place) => ({
      ...LINE,
      name,
      color,
      data: chosen.includes(place + 1) ? entries.map((entry) => entry[field]) : [],
    })),
  }
}

/** How often members signed in. */
export const LOGINS = ['1次', '2-3次', '4-10次', '10次以上'] as const

export function loginFrequency(reply: DatedReply): DashAxisOptions {
  const unit = unitOf(reply)
  const entries = listOf(reply.data)
  // Matched to `LOGINS` by place, from the bottom of the stacked bar to its top; hence the rounded
  // corners on the first and the last. The reply's fields run along in the same way, from
  // `part1MemberNum` to `part4MemberNum`.
  const styles = [
    { color: '#46D9FF', barBorderRadius: [0, 0, 2, 2] },
    { color: '#D3F6FF' },
    { color: '#0A80E2' },
    { color: '#3CFF9C', barBorderRadius: [2, 2, 0, 0] },
  ]
  return {
    legend: { data: [...LOGINS] },
    xData: entries.map(({ date }) => date),
    xAxisName: unit,
    boundaryGap: true,
    yFormatter: '{value}',
    formatter: datedTooltip(unit),
    series: LOGINS.map((name, place) => ({
      name,
      type: 'bar',
      stack: 'one',
      barMaxWidth: '10',
      itemStyle: styles[place]!,
      data: entries.map((entry) => entry[`part${place + 1}MemberNum`]),
    })),
  }
}

/**
 * Keys are the values that `loginType` choices hold. There is none for 4, so that choice adds no
 * bar, and the full set of seven draws six.
 */
const WAYS = new Map<number, [name: string, field: string]>([
  [1, ['账号', 'accountVisitors']],
  [2, ['手机', 'mobileVisitors']],
  [3, ['邮箱', 'emailVisitors']],
  [5, ['手机扫码', 'qrcodeVisitors']],
  [6, ['人脸识别', 'faceVisitors']],
  [7, ['其他', 'otherVisitors']],
])
const ALL_WAYS: Choices = Object.fromEntries(
  [1, 2, 3, 4, 5, 6, 7].map((way) => [`loginType-${way}`, way]),
)

export function loginWay(
  reply: Record<string, unknown>,
  options?: WidgetOptions | null,
): DashAxisOptions {
  const chosen = chosenOf(options ? options.loginType : ALL_WAYS)
  const bars = chosen.flatMap((way) => (WAYS.has(way) ? [WAYS.get(way)!] : []))
  // With bars to draw, a reply without fields is a failure and not a row of zeros. If nothing is
  // chosen, it passes as an empty chart.
  if (bars.length && !Object.keys(reply).length) throw new TypeError('no figures')

  // Adds up the whole reply, not just the chosen ways, so a share doesn't change when other bars
  // are hidden. Text that is no number counts as 0; a further numeric field would lower all
  // shares.
  const sum = Object.values(reply).reduce<number>((total, count) => total + (Number(count) || 0), 0)
  // Rounded down: together they may stay below 100.
  const share = (count: unknown) =>
    Number(count) && sum ? (Math.trunc((10_000 * Number(count)) / sum) / 100).toFixed(2) : 0
  return {
    grid: { top: '10%' },
    xData: bars.map(([name]) => name),
    boundaryGap: true,
    formatter: '{b}: {c}%',
    yFormatter: '{value}%',
    series: {
      type: 'bar',
      barWidth: '13',
      itemStyle: { color: '#9BF396', barBorderRadius: 2 },
      label: {
        show: true,
        position: 'top',
        color: '#fff',
        fontSize: 10,
        // Shares above 0 come as strings like '33.33' and get their sign; 0 is shown bare.
        formatter: ({ value }: { value: unknown }) => (Number(value) ? `${value}%` : value),
      },
      data: bars.map(([, field]) => share(reply[field])),
    },
  }
}
