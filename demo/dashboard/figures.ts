/*
 * Makes up the numbers behind each dashboard widget. `figures` maps the end of an address to a
 * reader, which gets the board and the option and builds its answer from `count`, directly or
 * through helpers for trends, rates, parts and rankings. Nothing is stored or drawn at random: a
 * value follows from the board's id, a subject, a place in the series and a rough size, so using
 * the same four again gives the same number elsewhere. Boards marked `isYoung` get zeros, empty
 * lists or small fixed values instead.
 */
import type { Board } from './boards'

/**
 * `option` is NaN for addresses that carry none, so only readers whose address has `:option` may
 * use it.
 */
type Read = (board: Board, option: number) => unknown

/** Figures that look grown, are the same each time, and differ from one dashboard and option to the next. */
function count({ id, isYoung }: Board, subject: string, place = 0, around = 400): number {
  // A young board has zero of everything, which also covers callers that don't ask about `isYoung`
  // themselves.
  if (isYoung) return 0
  // Turns board and subject into one number, so two subjects on a board get different curves. For
  // board 1 and 'pc', '1/pc' gives 214, 7109, 234709 and then 7745496. Long subjects go beyond
  // exact integers, but the rounding is the same each time.
  const seed = [...`${id}/${subject}`].reduce((sum, sign) => sum * 33 + sign.codePointAt(0)!, 5)
  // Two sines of different pace over `place`: the first starts where the seed puts it, the second
  // where the board's id does. Together they stay within 0.55 either way, so the factor `1 + wave`
  // lies between 0.45 and 1.55 and a count can't turn negative.
  const wave =
    Math.sin((seed % 1000) + place * 1.3) * 0.35 + Math.sin(place * 0.5 + Number(id)) * 0.2
  // The last factor makes boards differ in size: 0.8 for id 1, 2 for id 7. For board 1, 'pc',
  // place 0 and 500 around, the seed leaves 496, the wave is about 0.041, and 500 × 1.041 × 0.8
  // rounds to 416.
  return Math.round(around * (1 + wave) * (0.6 + Number(id) * 0.2))
}

/**
 * Pads to two digits, 3 to '03', so that the texts also sort in the order of time.
 */
const two = (number: number) => String(number).padStart(2, '0')
/**
 * The labels '01' to '24' for a board by days and '01' to '12' for one by months. Callers use the
 * index as the `place` of their counts, so it starts at 0 while the label starts at 1.
 */
const timesOf = ({ isDaily }: Board) =>
  Array.from({ length: isDaily ? 24 : 12 }, (_, place) => two(place + 1))

/**
 * One point for each place, labelled from '01'. `without` takes a label out only after the totals
 * are made, so the rest keep their values and a gap is left: with '05' there are eleven points and
 * '06' follows '04'. An `around` left undefined falls back to the default of `count`.
 */
const trend = (board: Board, subject: string, around?: number, without?: string, length = 12) =>
  board.isYoung
    ? []
    : Array.from({ length }, (_, place) => two(place + 1))
        .map((time, place) => ({ time, total: count(board, subject, place, around) }))
        .filter(({ time }) => time !== without)

/**
 * Turns the totals of a trend into percentages from 55 to 94: a total of 415 leaves 15 and becomes
 * 70. The size 400 only feeds the remainder. A young board gets an empty list, as `trend` returns
 * one.
 */
const rates = (board: Board, subject: string, length = 12) =>
  trend(board, subject, 400, undefined, length).map(({ time, total }) => ({
    time,
    total: 55 + (total % 40),
  }))

/**
 * Returns one object per name, each with that name as its only key, in the order given. Unlike
 * `trend`, it keeps the names for a young board and gives them zeros.
 */
const parts = (board: Board, subject: string, names: string[], around = 300) =>
  names.map((name, place) => ({ [name]: count(board, subject, place * 2, around) }))

/**
 * Split at the ASCII comma. The position of a name is also its `place` in the count, so putting
 * one in the middle changes the totals of those after it.
 */
const TOPICS =
  '数据安全,大模型应用,项目管理,新员工入职,客户服务,精益生产,领导力,合规经营,销售技巧,财务基础,沟通表达,产品设计,设备维护,职业健康'
/**
 * Only the ASCII comma separates titles. The full-width colon and the '、' in the fourth belong to
 * the title; a plain comma inside one would cut it in two. The order decides the rank in the list
 * of popular courses.
 */
const COURSES =
  '数据安全从我做起,大模型如何改变工作,高效沟通的七个习惯,新员工入职指南：制度、福利与办公系统使用说明,精益生产入门,项目管理实战,客户投诉处理,财务报表怎么读,商务谈判,反舞弊与合规,时间管理,演讲与表达,设备点检标准,碳中和与企业责任,用户研究方法,团队激励,Excel 数据分析,安全用电,招投标实务,职业压力管理,销售漏斗管理,渠道建设,知识产权保护,结构化思维,应急预案演练'
const ORGANISATIONS =
  '产品研发中心,华东分公司市场部,人力资源部,客户服务中心,财务管理部,智能制造基地,销售学院'
const PEOPLE = '林晓,赵一帆,孙婉清,刘浩然,黄思远,徐静怡,郑凯,吴雨桐'

/**
 * Counts once for the whole list, always at place 0, and divides by a growing number, so the
 * totals never rise from one row to the next: 900 gives 900, 769 and 672. Using the row's place in
 * the count would let the wave break the ranking. `fields` names the two keys, since the addresses
 * differ in what they call them.
 */
const ranked = (board: Board, subject: string, names: string, fields: [string, string]) =>
  board.isYoung
    ? []
    : names.split(',').map((name, place) => ({
        id: `${subject}-${place + 1}`,
        [fields[0]]: name,
        [fields[1]]: Math.round(count(board, subject, 0, 900) / (1 + place * 0.17)),
      }))

/**
 * The order has two effects: visitors are divided by `1 + place / 3`, so later cities tend to have
 * fewer, and a young board shows only the first row, with 3 visitors.
 */
const CITIES: [province: string, city: string][] = [
  ['浙江省', '杭州'],
  ['上海市', '上海'],
  ['北京市', '北京'],
  ['广东省', '深圳'],
  ['广东省', '广州'],
  ['山东省', '济南市'],
  ['江苏省', '南京'],
  ['四川省', '成都'],
  ['湖北省', '武汉'],
  ['陕西省', '西安'],
  ['辽宁省', '沈阳'],
  ['新疆维吾尔自治区', '乌鲁木齐'],
]

/** What each address answers; `:option` is what the widget's designer chose. */
export const figures: Record<string, Read> = {
  'content/topicPersonTime/:id': (board) =>
    board.isYoung
      ? []
      : TOPICS.split(',').map((name, place) => ({ name, total: count(board, 'topic', place) })),
  'content/studyPersonTime/:id': (board) => ({
    total: board.id === '1' ? 12_345_678 : count(board, 'study', 0, 4000),
  }),
  'content/courseTotalCount/:id': (board) => ({ total: count(board, 'courses', 0, 1500) }),
  'content/studyTrend/:id/:option': (board, type) =>
    trend(board, `study ${type}`, type === 2 ? 120 : 800),
  'content/courseTimeRangeComplete/:id/:option': (board) =>
    ['0-5', '5-10', '10-20', '20-30', '30-60', '60+'].map((range, place) => ({
      [range]: board.isYoung ? 0 : 92 - place * 9 - Number(board.id),
    })),
  'content/courseSatisfaction/:id': (board) =>
    parts(board, 'satisfied', ['非常满意', '满意', '一般', '不满意']).map((part, place) =>
      Object.fromEntries(
        Object.entries(part).map(([name, total]) => [name, Math.round(total / (1 + place ** 2))]),
      ),
    ),
  'content/courseDateRangeCompleteRate/:id': (board) => rates(board, 'complete', 31),
  'content/courseDownloadCount/:id': (board) => ({ total: count(board, 'download', 0, 52_000) }),
  'content/courseCollectionCount/:id': (board) => ({ total: count(board, 'collect', 0, 3200) }),
  'content/courseShareCount/:id': (board) => ({ total: count(board, 'share', 0, 900) }),
  'content/courseStudyMatrix/:id': (board) =>
    board.isYoung
      ? []
      : COURSES.split(',').map((name, place) => ({
          name,
          clickCount: count(board, 'clicks', place * 3, 1200),
          completeRate: 30 + ((place * 37) % 68),
        })),
  'content/courseChapterSectionTypeCount/:id': (board) =>
    parts(board, 'forms', ['视频', '音频', '文档', '图文', 'H5', '电子书', '链接']),
  'content/courseChapterSectionTimeRangeCount/:id': (board) =>
    parts(board, 'lengths', ['10分钟以内', '10-30分钟', '30-60分钟', '60分钟以上']),
  'content/courseTotalCountRank/:id': (board) =>
    ranked(board, 'courses', ORGANISATIONS, ['orgName', 'total']),
  'activity/courseHotRank/:id/:option': (board, index) =>
    ranked(board, `hot ${index}`, COURSES, ['name', 'total']),
  'activity/activityHotRank/:id': (board) =>
    ranked(board, 'activities', '年度知识竞赛,安全生产直播课,新员工训练营,读书会,内训师大赛', [
      'name',
      'total',
    ]),
  'activity/courseStudyData/:id': (board) => ({
    studyMember: count(board, 'learners', 0, 2300),
    personTimes: count(board, 'visits', 0, 18_400),
    totalTime: count(board, 'time', 0, 9_200_000),
    averageTime: count(board, 'average', 0, 4000),
    data: trend(board, 'learning'),
  }),
  'activity/courseStudy/:id': (board) => ({
    studyMember: count(board, 'learners', 0, 2300),
    personTimes: count(board, 'visits', 0, 18_400),
  }),
  'activity/courseStudyTrend/:id': (board) => ({
    studyMember: trend(board, 'members', 300),
    personTimes: trend(board, 'times', 700, '05'),
  }),
  'activity/trainStudy/:id': (board) => ({
    graduatePersonTimes: count(board, 'graduates', 0, 640),
    trainPersonTimes: count(board, 'trained', 0, 980),
  }),
  'activity/trainStudyTrend/:id': (board) => ({
    graduatePersonTimes: trend(board, 'graduates', 60),
    trainPersonTimes: trend(board, 'trained', 90),
  }),
  'activity/genseeStudy/:id': (board) => ({
    genseeNum: count(board, 'sessions', 0, 86),
    genseePersonTimes: count(board, 'audience', 0, 7300),
    averageTime: count(board, 'session', 0, 4100),
  }),
  'activity/genseeStudyTrend/:id/:option': (board, index) => {
    // Both series use the same twelve labels, so their points can be matched by `time`. The second
    // is around 26,000 where the first is around 9.
    const genseeNum = trend(board, 'sessions', 9)
    const genseeTime = trend(board, 'durations', 26_000)
    // Option 3 wants both series in one object, 2 only the durations; anything else, NaN included,
    // gets the number of sessions. So the shape of the answer depends on the option: an object for
    // 3, otherwise a list.
    return index === 3 ? { genseeNum, genseeTime } : index === 2 ? genseeTime : genseeNum
  },
  'activity/examStudy/:id': (board) => ({
    examMember: count(board, 'examinees', 0, 1900),
    examPassRate: board.isYoung ? '0%' : '85%',
  }),
  'activity/examStudyTrend/:id': (board) => ({
    examMember: trend(board, 'examinees', 160),
    examPassRate: rates(board, 'passed').map(({ time, total }) => ({ time, total: `${total}%` })),
  }),
  // Here the option comes first.
  'login-info/orgLoginData/:option/:id': (board, index) =>
    ranked(board, `logins ${index}`, ORGANISATIONS, [
      'orgName',
      index === 1 ? 'totalMemberNum' : 'totalVisitors',
    ]),
  'login-info/personLoginVisitors/:id': (board) =>
    ranked(board, 'people', PEOPLE, ['memberName', 'totalVisitors']),
  'login-info/terminalInfo/:id': (board) => ({
    pcVisitors: count(board, 'pc', 0, 500),
    appVisitors: count(board, 'app', 0, 1400),
    h5Visitors: count(board, 'h5', 0, 300),
    appIosVisitors: count(board, 'ios', 0, 600),
    appAndroidVisitors: count(board, 'android', 0, 800),
  }),
  'login-info/loginType/:id': (board) => ({
    accountVisitors: count(board, 'account', 0, 900),
    mobileVisitors: count(board, 'mobile', 0, 700),
    emailVisitors: count(board, 'email', 0, 60),
    wechatVisitors: count(board, 'wechat', 0, 240),
    qrcodeVisitors: count(board, 'qrcode', 0, 300),
    faceVisitors: count(board, 'face', 0, 120),
    otherVisitors: count(board, 'other', 0, 40),
  }),
  'login-info/regionLoginVisitors/:id': (board) =>
    (board.isYoung ? CITIES.slice(0, 1) : CITIES).map(([province, city], place) => ({
      province,
      city,
      totalVisitors: board.isYoung
        ? 3
        : Math.round(count(board, 'cities', place, 2400) / (1 + place / 3)),
    })),
  'login-info/loginTimeBucket/:id': (board) =>
    Array.from({ length: 24 }, (_, hour) => {
      // Half a sine from 6 to 23 o'clock, highest between 14 and 15. At 12 it is about 0.9. Before
      // 6 the sine is negative, so the lower limit of 0.04 keeps the nights small instead of
      // letting visitors drop below zero.
      const busy = Math.max(0.04, Math.sin(((hour - 6) / 17) * Math.PI))
      // The hour serves as the place, so the wave of `count` varies the curve from terminal to
      // terminal, while `busy` gives all three the same rhythm of the day.
      const visitors = (terminal: string, around: number) =>
        Math.round(count(board, terminal, hour, around) * busy)
      // Hours run from '00:00' to '23:00', so here the label equals the place instead of being one
      // ahead.
      return {
        time: `${two(hour)}:00`,
        pcVisitors: visitors('pc', 180),
        appVisitors: visitors('app', 260),
        h5Visitors: visitors('h5', 70),
      }
    }),
  'login-info/loginRate/:id': (board) => ({ activeRate: board.isYoung ? '0%' : '63.5%' }),
  'login-info/loginTrend/:id': (board) => ({
    type: board.isDaily ? 'day' : 'month',
    data: timesOf(board).map((date, place) => {
      // `map` gives an array of unknown length, so the cast tells the compiler that there are
      // exactly three numbers, in the order of the names before it.
      const [pc, app, h5] = ['pc', 'app', 'h5'].map((way) => count(board, way, place, 300)) as [
        number,
        number,
        number,
      ]
      // The total is the sum of the three terminals and has to stay so for the figures to add up.
      // Members are put at 40% of the visits: 300 for each terminal make 900 visits by 360
      // members.
      return {
        date,
        totalMemberNum: Math.round((pc + app + h5) * 0.4),
        totalVisitors: pc + app + h5,
        pcVisitors: pc,
        appVisitors: app,
        h5Visitors: h5,
      }
    }),
  }),
  'login-info/loginDistribution/:id': (board) => loginsOf(board, 0, 700),
  'login-info/loginFrequency/:id': (board) => ({
    type: board.isDaily ? 'day' : 'month',
    data: timesOf(board).map((date, place) => ({ date, ...loginsOf(board, place, 120) })),
  }),
}

/**
 * Four groups under the keys 'part1MemberNum' to 'part4MemberNum'. The size is divided by the
 * group's number, so 700 becomes 700, 350, about 233 and 175 before the wave, which differs for
 * each group. The result is a plain object, so it can be spread next to a `date`.
 */
const loginsOf = (board: Board, place: number, around: number) =>
  Object.fromEntries(
    [1, 2, 3, 4].map((part) => [
      `part${part}MemberNum`,
      count(board, `part ${part}`, place, around / part),
    ]),
  )
