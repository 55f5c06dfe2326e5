/** A widget: its kind, its title, and what its designer chose. */
type Widget = [kind: string, name: string | null, options?: Record<string, unknown>]

/**
 * What is known of one dashboard. The optional fields switch on special cases: without `time` or
 * `organization` the replies leave the matching field out, and the flags change what the figures
 * or the layout return.
 */
export interface Board {
  /**
   * Has to read as a number: the figures compute with `Number(id)` to scale and shift their
   * values, and any other text would turn them into NaN.
   */
  id: string
  /**
   * Compared with a member's name, not with their id.
   */
  owner: string
  name: string
  time?: string
  organization?: string
  /** Days since it was published. */
  releasedAgo: number
  /**
   * The order counts: a widget's place gives its `appSort` and becomes part of its key in the
   * layout.
   */
  widgets: Widget[]
  /** Its figures come by days, not by months. */
  isDaily?: boolean
  /** Nobody has learnt anything there yet. */
  isYoung?: boolean
  /**
   * The layout is sent as a text cut off in the middle, on which `JSON.parse` throws.
   */
  isBroken?: boolean
}

/**
 * Builds the form in which a choice of several is kept: a key for each of 1 to 7, holding the
 * number when chosen and an empty text when not. `chosen('terminal', 1, 2)` gives `{ terminal: {
 * 'terminal-1': 1, 'terminal-2': 2, 'terminal-3': '', … 'terminal-7': '' } }`.
 */
const chosen = (option: string, ...numbers: number[]) => ({
  [option]: Object.fromEntries(
    [1, 2, 3, 4, 5, 6, 7].map((number) => [
      `${option}-${number}`,
      numbers.includes(number) ? number : '',
    ]),
  ),
})

/**
 * Boards 1 and 6 hold this very array, not a copy, and `only` hands out its rows. Changing it or a
 * row in place would change several boards at once.
 */
const all: Widget[] = [
  ['LearningCount', '累计学习人次'],
  ['CourseGross', '课程总数'],
  ['Course', '课程学习'],
  ['Class', '培训班'],
  ['Gensee', '直播'],
  ['Exam', '考试'],
  ['MonthlyLearning', '每月学习人次', { type: 1 }],
  ['CourseLearning', '课程学习概况'],
  ['CourseJoin', '课程参与趋势'],
  ['MonthlyClass', '每月培训人次'],
  ['MonthlyExam', '考试人次与通过率'],
  ['Genseeing', '直播场数与时长', { genseeIndex: 3 }],
  ['HotTopics', '热门话题'],
  ['Share', '课程离线、收藏与分享'],
  ['TimeFrameRate', '各时长课程完成率', { type: 1 }],
  ['CourseComplete', '课程完成率'],
  ['CoursewareForms', '课件形式分布'],
  ['CourseTime', '课程时长分布'],
  ['CourseSatisfaction', '课程满意度'],
  ['CourseQuality', '课程质量矩阵'],
  ['OrgResourceRank', '各单位课程数量排行'],
  ['FansCourse', '最受欢迎的课程', { studyIndex: 1 }],
  ['FansActivity', '最受欢迎的活动'],
  ['OrgLoginRank', '各单位登录排行', { index: 0 }],
  ['PersonLoginRank', '个人登录排行'],
  ['PlatformLoginRates', '平台活跃率'],
  ['LoginCase', '登录地区分布'],
  ['LoginTime', '登录时段分布', chosen('terminal', 1, 2, 3)],
  ['MonthlySumLogin', '每月登录趋势', chosen('statIndex', 1, 2, 4)],
  ['LoginFrequency', '登录频次', {}],
  ['LoginNumber', '登录次数分布'],
  ['LoginTerminals', '登录终端', chosen('terminal', 1, 2, 3, 4, 5)],
  ['LoginWay', '登录方式', chosen('loginType', 1, 2, 3, 4, 5, 6, 7)],
]
/**
 * The result follows the order of `all`, not that of the arguments: board 5 names 'Exam' last but
 * gets it second, right after 'LearningCount'. A kind that isn't in `all` drops out without an
 * error.
 */
const only = (...kinds: string[]) => all.filter(([kind]) => kinds.includes(kind))

/**
 * The rows cover the odd cases as well as the plain ones: no widgets, widgets without a title, a
 * kind that `all` doesn't have, a broken layout, a board where nobody has learnt, and one that
 * belongs to another owner. Ids must differ, since a lookup takes the first match.
 */
export const boards: Board[] = [
  {
    id: '1',
    owner: 'learner',
    name: '青澜集团 2026 年度学习运营数据总览',
    time: '2026-01-01 至 2026-12-31',
    organization: '青澜集团',
    releasedAgo: 1,
    widgets: all,
  },
  {
    id: '2',
    owner: 'learner',
    name: '课程与直播学习情况看板',
    time: '2026-12',
    organization: '产品研发中心',
    releasedAgo: 4,
    isDaily: true,
    widgets: [
      ['MonthlyLearning', '学习人次', { type: 1 }],
      ['MonthlyLearning', '学习人数', { type: 2 }],
      ['FansCourse', '课程热度（人次）', { studyIndex: 1 }],
      ['FansCourse', '课程热度（人数）', { studyIndex: 2 }],
      ['WeatherReport', '天气'],
      ['MonthlySumLogin', null],
      ['CoursewareForms', ''],
    ],
  },
  {
    id: '3',
    owner: 'learner',
    name: '安全生产月专项',
    organization: '智能制造基地',
    releasedAgo: 12,
    widgets: [],
  },
  {
    id: '4',
    owner: 'learner',
    name: '旧版培训报表',
    releasedAgo: 400,
    widgets: [],
    isBroken: true,
  },
  {
    id: '5',
    owner: 'learner',
    name: '华东分公司学习',
    time: '2026-12-24',
    organization: '华东分公司市场部与区域渠道发展中心',
    releasedAgo: 20,
    widgets: only(
      'LearningCount',
      'MonthlyLearning',
      'OrgLoginRank',
      'LoginCase',
      'CourseSatisfaction',
      'Exam',
    ),
  },
  {
    id: '6',
    owner: 'learner',
    name: '新公司试运行',
    time: '2026-12-20',
    organization: '销售学院',
    releasedAgo: 5,
    isYoung: true,
    widgets: all,
  },
  {
    id: '7',
    owner: 'emma',
    name: '设计团队学习看板',
    time: '2026-12-24',
    organization: '产品研发中心',
    releasedAgo: 2,
    widgets: only('LearningCount', 'MonthlyLearning', 'HotTopics', 'CourseTime'),
  },
]

/** The layout editor's record: a text within the reply, the widgets in the order in which they were added. */
export function layoutOf({ id, name, time, widgets, isBroken }: Board) {
  // Each widget becomes an object with a single key. A title of null and an empty one get the same
  // fallback alias, but differ below: null leaves `extraParam` out altogether, together with any
  // options, while '' keeps it with an empty name.
  const entries = widgets.map(([kind, title, options], place) => ({
    [`cube-${id}-${place}`]: {
      name: kind,
      alias: title || '未命名图表',
      appSort: place + 1,
      newID: `widget-${id}-${place}`,
      ...(title !== null && { extraParam: { name: title, ...options } }),
    },
  }))
  // Sorts a copy by the hash of the keys, so the list needn't follow the widgets' places;
  // `appSort` still tells them. On board 6, 'cube-6-0' hashes to 903 and 'cube-6-10' to 156, so
  // widgets 10 to 32 come before 0 to 9. Equal hashes would keep their order, as the sort is
  // stable.
  const added = entries.toSorted((one, other) => hash(one) - hash(other))
  // The title is put in after the sorting, so it stays in front whatever the hashes are.
  const renderList = [{ 'cube-title': { name: 'Title', text: name } }, ...added]
  // `containers` is JSON inside a JSON reply, so whoever reads it has to parse it a second time.
  // For a broken board the outer reply stays valid and only this second parse fails.
  const containers = isBroken ? '[{"cubeLayout":' : JSON.stringify([{ cubeLayout: { renderList } }])
  return { id, dashboard: { id, name }, ...(time && { time }), canvas: { containers } }
}

/**
 * Hashes the first key of an entry to a number from 0 to 996, the same on each run. The remainder
 * is taken at each sign, which keeps the sum small. An entry without keys would throw, but
 * `layoutOf` gives each of them exactly one.
 */
const hash = (entry: object) =>
  [...Object.keys(entry)[0]!].reduce((sum, sign) => (sum * 31 + sign.codePointAt(0)!) % 997, 7)
