/*
 * Turns a nested table of categories into a flat list and answers questions about the tree. The
 * table is walked once, on loading; the same pass registers the English names and notes which
 * category each document number belongs to. The functions at the end only read the results.
 */
import { say } from '../english'

/** A category: its name, its English name, the numbers of its documents, then its categories. */
type Branch = [string, string, number[], ...Branch[]]

/**
 * Ids come from positions, so a new branch in the middle renumbers those after it; items.ts names
 * 'library-3' outright. A number listed twice keeps its later place: 18 ends in 'library-1-1-3'.
 */
const branches: Branch[] = [
  [
    '岗位知识',
    'On the Job',
    [],
    [
      '制造现场',
      'Shop Floor',
      [],
      [
        '精益工具',
        'Lean Tools',
        [],
        ['快速换型', 'Quick Changeover', [19]],
        ['标准作业', 'Standard Work', [20, 42]],
        ['问题解决', 'Problem Solving', [18]],
      ],
      ['设备维护', 'Maintenance', [4]],
      ['质量管理', 'Quality', [18]],
      ['供应链', 'Supply Chain', [21]],
      ['班组管理', 'Shift Teams', [24]],
    ],
    [
      '市场与客户',
      'Market and Customers',
      [],
      ['大客户销售', 'Key Accounts', [17]],
      ['客户拜访', 'Customer Visits', [3]],
      ['商务谈判', 'Negotiation', [30]],
      ['品牌传播', 'Brand', [5, 16]],
      ['渠道管理', 'Channels', [31]],
      ['售后支持', 'After-Sales', [12, 32]],
    ],
    ['财务与法务', 'Finance and Law', [7, 9, 28, 29]],
  ],
  [
    '管理与领导力',
    'Management and Leadership',
    [],
    ['项目管理', 'Project Management', [2, 40]],
    ['带好团队', 'Leading a Team', [25, 26, 27, 43]],
  ],
  ['通用能力', 'General Skills', [10, 11, 33, 34, 39]],
  ['安全与合规', 'Safety and Compliance', [6, 13, 35, 36, 37, 38]],
  ['即将上线', 'Coming Soon', []],
]

export interface Category {
  id: string
  parentId: string
  name: string
  /**
   * The ids from the top category down to this one, each followed by a comma, as in
   * 'library-1,library-1-2,'. The root 'library' is not among them.
   */
  path: string
}

/**
 * Must stand before categories, whose creation fills it.
 */
const homes = new Map<number, string>()

const flat = (list: Branch[], parent: string, path: string): Category[] =>
  list.flatMap(([name, foreign, documents, ...below], place) => {
    const id = `${parent}-${place + 1}`
    const own = `${path}${id},`
    say(name, foreign)
    for (const number of documents) homes.set(number, id)
    return [{ id, parentId: parent, name, path: own }, ...flat(below, id, own)]
  })

export const categories = flat(branches, 'library', '')

export const categoryOf = (number: number): string | undefined => homes.get(number)

export const childrenOf = (parent: string) =>
  categories.filter(({ parentId }) => parentId === parent)

/**
 * Whole ids are compared, so 'library-1' does not match 'library-10'. A category is within itself;
 * an unknown one is within nothing.
 */
export const isWithin = (categoryId: string, outer: string): boolean =>
  categories
    .find(({ id }) => id === categoryId)
    ?.path.split(',')
    .includes(outer) ?? false
