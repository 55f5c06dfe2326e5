/*
 * Joins the catalogue's subjects and some further ones into one list, whose order matters because
 * subjects and cards are matched to it by place.
 */
import * as catalogue from '../company/catalogue'
import { type Scene, cover } from '../company/pictures'

/** Subjects that only their own list names. */
const more: [string, Scene, 2?][] = [
  ['内训师养成记', 'microphone'],
  ['项目经理进阶之路', 'target', 2],
  ['客户成功方法论', 'talk', 2],
  ['数据分析师的第一年', 'chart', 2],
  ['合规与风控必修', 'padlock', 2],
  ['供应链精英计划', 'parcels', 2],
  ['写作与表达训练营', 'books'],
  ['健康职场 21 天', 'plant', 2],
  ['大客户经理实战', 'contract', 2],
  ['班组长每日一课', 'checklist', 2],
  ['海外业务启程', 'rocket', 2],
  ['设计思维工作坊', 'research'],
  ['采购人员能力提升', 'coins'],
  ['行政服务之星', 'clock', 2],
  ['人工智能通识', 'player', 2],
  ['企业文化与价值观', 'team', 2],
]

/**
 * Among the added ones, places 3, 8 and 13 have no visits; place 2 has 760 - 2 * 37 = 686.
 */
export const titles = [
  ...catalogue.subjects,
  ...more.map(([name, ...picture], place) => ({
    id: `subject-${place + 9}`,
    name,
    coverPath: cover(...picture),
    visits: place % 5 === 3 ? 0 : 760 - place * 37,
  })),
]
