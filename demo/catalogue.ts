/*
 * Holds the fixed learning content as plain arrays, built once when the module loads and shared by
 * whoever imports them. Most lists go through one helper that turns titles into items with ids,
 * covers and falling visit counts. Knowledge files and questions have other fields and are mapped
 * on their own. In all of them the position of an entry decides its id, so the order of the lists
 * is part of the data.
 */
import { type Motif, cover } from './pictures'

/** Something to learn from or take part in, as lists and links name it. */
export interface Item {
  id: string
  name: string
  coverPath: string
  visits: number
}

/**
 * Ids count from 1, and visits fall with the place: with 5862 as the busiest, the second course
 * gets 5862 / 1.35 = 4342 and the third 5862 / 1.7 = 3448. A title put in the middle shifts the
 * ids and visits of those after it, so append new ones.
 */
const items = (kind: string, titles: [string, Motif][], busiest: number): Item[] =>
  titles.map(([name, motif], place) => ({
    id: `${kind}-${place + 1}`,
    name,
    coverPath: cover(name, motif),
    visits: Math.round(busiest / (1 + place * 0.35)),
  }))

export const courses = items(
  'course',
  [
    ['新员工入职第一课', 'leaf'],
    ['项目管理实战：从计划到复盘', 'chart'],
    ['高效沟通的五个习惯', 'talk'],
    ['Excel 数据分析进阶', 'chart'],
    ['安全生产警示教育', 'shield'],
    ['从业务骨干到团队管理者', 'people'],
    ['客户投诉处理七步法', 'talk'],
    ['人工智能办公应用入门', 'idea'],
    ['读懂三张财务报表', 'chart'],
    ['精益生产与现场改善', 'gear'],
    ['商务谈判技巧', 'people'],
    ['信息安全意识必修', 'shield'],
    ['结构化思维与表达', 'idea'],
    ['用户研究方法', 'people'],
    ['时间管理与自我效能', 'leaf'],
    ['设备点检标准作业', 'gear'],
    ['Design Thinking in Practice', 'idea'],
    ['合同法律风险防范', 'book'],
    ['大客户销售策略', 'trophy'],
    ['职场压力与情绪管理', 'leaf'],
    ['供应链管理基础', 'gear'],
    ['演讲与幻灯片设计', 'talk'],
    ['质量管理工具箱', 'shield'],
    ['团队复盘引导术', 'people'],
  ],
  5862,
)

export const subjects = items(
  'subject',
  [
    ['新任经理 90 天训练营', 'trophy'],
    ['数字化转型系列课', 'idea'],
    ['金牌客服成长之路', 'people'],
    ['安全月专题学习', 'shield'],
    ['产品经理能力地图', 'book'],
    ['智能制造技能提升', 'gear'],
    ['校招新人启航计划', 'leaf'],
    ['财务人员继续教育', 'chart'],
  ],
  3264,
)

export const lives = items(
  'live',
  [
    ['总裁面对面：2026 战略解读', 'talk'],
    ['直播课：大模型如何改变工作', 'play'],
    ['老客户经营经验分享', 'people'],
    ['年终述职怎么讲', 'talk'],
  ],
  1893,
)

export const exams = items(
  'exam',
  [
    ['2026 年信息安全知识考试', 'shield'],
    ['产品知识月度测验', 'book'],
    ['安全生产责任制考核', 'shield'],
    ['项目管理认证模拟考', 'trophy'],
  ],
  976,
)

export const surveys = items(
  'survey',
  [
    ['员工学习需求调研', 'chart'],
    ['食堂满意度问卷', 'leaf'],
    ['年度培训效果评估', 'chart'],
  ],
  742,
)

export const classes = items(
  'class',
  [
    ['青澜领航班 · 第六期', 'people'],
    ['内训师认证培训班', 'trophy'],
    ['班组长能力提升班', 'gear'],
  ],
  386,
)

/**
 * Goes through the same helper for its id, cover and visits, and then gains the address that the
 * other items lack.
 */
export const externals = items('external', [['城市读书节线上展', 'book']], 214).map((one) => ({
  ...one,
  url: 'https://reading.example.com/',
}))

/**
 * The number is passed on as `type` and goes with the file's extension: each .pdf has 3, each
 * .docx 2 and each .xlsx 4.
 */
const files: [string, number][] = [
  ['新员工手册（2026 版）.pdf', 3],
  ['项目周报模板.xlsx', 4],
  ['客户拜访流程图解.pptx', 5],
  ['设备维护保养规范.docx', 2],
  ['品牌视觉使用指南.pdf', 3],
  ['安全操作规程演示.mp4', 0],
  ['差旅报销常见问题.docx', 2],
  ['销售话术精选音频.mp3', 1],
  ['年度预算编制模板.xlsx', 4],
  ['会议引导工具卡.pdf', 3],
]

/**
 * Both counts fall by a fixed step, down to 117 downloads and 627 views for the tenth file. A
 * thirteenth would have 486 - 12 * 41 = -6 downloads.
 */
export const knowledge = files.map(([name, type], place) => ({
  id: `knowledge-${place + 1}`,
  name,
  type,
  downloadMemberCount: 486 - place * 41,
  browseCount: 2310 - place * 187,
}))

/**
 * The same text is given as title and as name, so a question can also be read by code that expects
 * the `name` of an item.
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
