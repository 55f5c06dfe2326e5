/*
 * Holds the company's learning content as arrays built once at load and shared by their importers.
 * One helper gives each title its id, cover and visit count from its place in the list, and the
 * questions are numbered in the same way. Other modules refer to entries by these ids and by
 * order, so moving an entry changes more than how a list looks.
 */
import { type Scene, cover } from './pictures'

/** Something to learn from or take part in, as lists and links name it. */
export interface Item {
  id: string
  name: string
  coverPath: string
  visits: number
}

/**
 * What follows the name is handed to `cover` as it stands: 'rocket' alone, or 'contract' with 2.
 * Visits shrink with the place: for subjects 3264, then 3264 / 1.35 = 2418, then 3264 / 1.7 =
 * 1920.
 */
const items = (kind: string, titles: [string, Scene, 2?][], busiest: number): Item[] =>
  titles.map(([name, ...picture], place) => ({
    id: `${kind}-${place + 1}`,
    name,
    coverPath: cover(...picture),
    visits: Math.round(busiest / (1 + place * 0.35)),
  }))

/**
 * The order matters to the comments: the first course gets the long discussion of 40, and the
 * others get a number that depends on their index.
 */
export const courses = items(
  'course',
  [
    ['新员工入职第一课', 'rocket'],
    ['项目管理实战：从计划到复盘', 'target'],
    ['高效沟通的五个习惯', 'talk'],
    ['Excel 数据分析进阶', 'chart'],
    ['安全生产警示教育', 'shield'],
    ['从业务骨干到团队管理者', 'team'],
    ['客户投诉处理七步法', 'microphone'],
    ['人工智能办公应用入门', 'laptop'],
    ['读懂三张财务报表', 'coins'],
    ['精益生产与现场改善', 'gears'],
    ['商务谈判技巧', 'contract'],
    ['信息安全意识必修', 'padlock'],
    ['结构化思维与表达', 'blocks'],
    ['用户研究方法', 'research'],
    ['时间管理与自我效能', 'clock'],
    ['设备点检标准作业', 'checklist'],
    ['Design Thinking in Practice', 'bulb'],
    ['合同法律风险防范', 'contract', 2],
    ['大客户销售策略', 'trophy'],
    ['职场压力与情绪管理', 'plant'],
    ['供应链管理基础', 'parcels'],
    ['演讲与幻灯片设计', 'player'],
    ['质量管理工具箱', 'checklist', 2],
    ['团队复盘引导术', 'talk', 2],
  ],
  5862,
)

export const subjects = items(
  'subject',
  [
    ['新任经理 90 天训练营', 'mountain'],
    ['数字化转型系列课', 'laptop', 2],
    ['金牌客服成长之路', 'trophy', 2],
    ['安全月专题学习', 'shield', 2],
    ['产品经理能力地图', 'bulb', 2],
    ['智能制造技能提升', 'gears', 2],
    ['校招新人启航计划', 'diploma'],
    ['财务人员继续教育', 'coins', 2],
  ],
  3264,
)

export const lives = items(
  'live',
  [
    ['总裁面对面：2026 战略解读', 'microphone', 2],
    ['直播课：大模型如何改变工作', 'player', 2],
    ['老客户经营经验分享', 'team', 2],
    ['年终述职怎么讲', 'chart', 2],
  ],
  1893,
)

export const exams = items(
  'exam',
  [
    ['2026 年信息安全知识考试', 'padlock', 2],
    ['产品知识月度测验', 'books'],
    ['安全生产责任制考核', 'target', 2],
    ['项目管理认证模拟考', 'clock', 2],
  ],
  976,
)

export const surveys = items(
  'survey',
  [
    ['员工学习需求调研', 'research', 2],
    ['食堂满意度问卷', 'plant', 2],
    ['年度培训效果评估', 'chart', 2],
  ],
  742,
)

/**
 * The demo's comments name class-2 outright, so the second entry is the class that has a
 * discussion.
 */
export const classes = items(
  'class',
  [
    ['青澜领航班 · 第六期', 'mountain', 2],
    ['内训师认证培训班', 'diploma', 2],
    ['班组长能力提升班', 'blocks', 2],
  ],
  386,
)

/**
 * Items like the others, with the address of the outside page added.
 */
export const externals = items('external', [['城市读书节线上展', 'books', 2]], 214).map((one) => ({
  ...one,
  url: 'https://reading.example.com/',
}))

/**
 * Ids run from question-1 to question-10 by place, and the text serves as both title and name.
 */
export const questions = [
  '跨部门项目推进不动，怎么破局？',
  '新人如何快速熟悉公司的产品线？',
  '有没有好用的周报写作框架？',
  '客户反复修改需求时如何守住边界？',
  '生产线换型时间还能怎么压缩？',
  '第一次带团队，最该避开哪些坑？',
  '大家平时怎么安排线上课程的学习时间？',
  '数据看板里的环比和同比该看哪个？',
  '内训师认证需要准备哪些材料？',
  '远程会议怎样让每个人都开口？',
].map((title, place) => ({ id: `question-${place + 1}`, title, name: title }))
