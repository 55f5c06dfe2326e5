/*
 * Serves the course list and the category menus to phones. At load, the nested branches are
 * flattened into categories that carry the path from their top one, and the catalogue is joined
 * with the course records into `cards`; both stay unchanged afterwards. A request for courses is
 * narrowed by category, company and topic, then sorted, cut to a page and completed with the
 * member's own progress. The menu routes read the same flat categories, choosing levels by their
 * paths.
 */
import { courses as catalogue } from './company/catalogue'
import { type Fields, type MemberAsk, type Route, Fault, member, paged } from './kernel/kernel'
import { eastBranch, group } from './company/members'
import { required } from './kernel/refusals'
import { courses } from './study/courses'
import { courseStatus } from './study/standing'

/**
 * Menus and cards are constants, so there is nothing to keep for a run.
 */
export const createState = () => ({})

/** A category: its name, then its categories. A number is the place of a course in the catalogue. */
type Branch = [string, ...(Branch | number)[]]

const groupBranches: Branch[] = [
  [
    '专业技能',
    [
      '研发与制造',
      ['精益生产', ['现场改善', 10], ['快速换型', 16], ['标准作业', 16]],
      ['质量管理', 23],
      ['设备维护', 16],
      ['供应链', 21],
      ['用户研究', 14],
      ['设计思维', 17],
      ['数据分析', 4],
    ],
    [
      '市场与客户',
      ['大客户销售', 19],
      ['商务谈判', 11],
      ['客户服务', 7],
      ['品牌传播'],
      ['渠道管理'],
      ['售后支持'],
    ],
    ['财务与法务', 9, 18],
  ],
  ['管理与领导力', ['项目管理', 2], ['带好团队', ['新任经理', 6], ['团队复盘', 24]]],
  ['通用能力', ['沟通表达', 3, 13], ['自我管理', 15], ['办公软件', 8]],
  ['安全与合规', ['安全生产', 5], ['信息安全', 12]],
]

const eastBranches: Branch[] = [
  ['区域销售', 11, 19],
  ['客户拜访', 7],
  ['新人带教', 1],
]

interface Category {
  id: string
  parentId: string
  name: string
  path: string
  courses: string[]
}

/**
 * Parents come before their children. Each id extends the parent's, and the path lists all ids
 * down to the category itself, with a comma after each: the second child of the first category is
 * "category-1-2" with the path "category-1,category-1-2,".
 */
const flat = (branches: (Branch | number)[], parent: string, path: string): Category[] =>
  branches
    .filter((one) => typeof one !== 'number')
    .flatMap(([name, ...below], place) => {
      // Course numbers are filtered out before this, so they do not count towards the place.
      // Moving a branch changes its id and those below it.
      const id = `${parent}-${place + 1}`
      const own = `${path}${id},`
      const inIt = below
        .filter((one) => typeof one === 'number')
        .map((number) => `course-${number}`)
      const category = { id, parentId: parent, name, path: own, courses: inIt }
      return [category, ...flat(below, id, own)]
    })

/**
 * The hierarchy is the depth of the branches and is written by hand: the group's deepest run has
 * four levels, such as 专业技能, 研发与制造, 精益生产, 现场改善. It has to follow when a level is added.
 */
const menus: Record<string, { hierarchy: number; categories: Category[] }> = {
  [group.id]: { hierarchy: 4, categories: flat(groupBranches, 'category', '') },
  [eastBranch.id]: { hierarchy: 1, categories: flat(eastBranches, 'east', '') },
}

function menuOf({ organizationId = '' }: Fields) {
  const menu = menus[organizationId]
  if (!menu) throw new Fault(`no courses of the organisation "${organizationId}"`)
  return menu
}

const shown = (categories: Category[]) =>
  categories.map(({ id, parentId, name, path }) => ({ id, parentId, name, path }))

/** The catalogue's courses as lists show them. */
const cards = catalogue.map(({ id, visits }, place) => {
  // Every course of the catalogue must be among the study courses, or loading this module fails
  // here.
  const { name, coverPath, courseHour, credit, avgScore, publishClient, topicIds } = courses.find(
    (one) => one.id === id,
  )!
  return {
    id,
    name,
    coverPath,
    courseHour,
    credit,
    avgScore,
    visits: place === 4 ? 0 : visits,
    publishClient,
    topicIds,
    companyId: place % 5 === 2 ? eastBranch.id : group.id,
  }
})

/**
 * Chosen by the number in `orderBy`: 0 keeps the order of the catalogue, 1 puts the most visited
 * first, 2 the best rated. Sorting is stable, so equals keep the catalogue's order too.
 */
const orders = [
  () => 0,
  (one: (typeof cards)[0], other: (typeof cards)[0]) => other.visits - one.visits,
  (one: (typeof cards)[0], other: (typeof cards)[0]) => other.avgScore - one.avgScore,
]

function categorised(query: Fields): (id: string) => boolean {
  const all = Object.values(menus).flatMap(({ categories }) => categories)
  // Courses that stand in no category of any organisation. This wins over the other fields, and
  // without an organisation the category is ignored as well.
  if (query.isOther) return (id) => !all.some((one) => one.courses.includes(id))
  if (!query.organizationId) return () => true
  // A category brings those below it, since their paths contain its id. Whole ids are compared, so
  // "category-1" does not match "category-10".
  const within = menuOf(query).categories.filter(
    ({ path }) => !query.categoryId || path.split(',').includes(query.categoryId),
  )
  // Only an unknown category gets here; a known one without courses, such as 品牌传播, gives an empty
  // list.
  if (!within.length) throw new Fault(`no category "${query.categoryId}"`)
  return (id) => within.some((one) => one.courses.includes(id))
}

function list(ask: MemberAsk) {
  const { query, state } = ask
  required(query, 'page', 'pageSize')
  if (query.publishClient !== '2') throw new Fault('a phone asked for the courses of desktops')
  const isInCategory = categorised(query)
  const topicIds = state.system.topics
    .filter(({ id, typeId }) =>
      query.topicId ? id === query.topicId : typeId === query.topicTypeId,
    )
    .map(({ id }) => id)
  // Without a topic or a type, `topicIds` says nothing about the request and must not filter, or
  // the list could come out empty.
  const isTopical = Boolean(query.topicId || query.topicTypeId)
  const found = cards.filter(
    (one) =>
      one.publishClient !== 1 &&
      isInCategory(one.id) &&
      (!query.companyId || one.companyId === query.companyId) &&
      (!isTopical || one.topicIds.some((id) => topicIds.includes(id))),
  )
  const sorted = found.toSorted(orders[Number(query.orderBy ?? 0)])
  const { items, recordCount } = paged(sorted, query)
  // Progress belongs to the member, so it is added to copies; the cards are shared by all
  // requests. Doing it after paging limits it to the courses shown.
  return {
    items: items.map((one) => ({ ...one, finishStatus: courseStatus(ask, one.id) })),
    recordCount,
  }
}

const api = '/api/v1/course-study'

export const routes: Route[] = [
  member('GET', `${api}/course-front`, list),
  member('GET', `${api}/course-front/member-company`, () =>
    [group, eastBranch].map(({ id, name }) => ({ id, name })),
  ),
  member('GET', `${api}/course-category/front`, () => shown(menus[group.id]!.categories)),
  member('GET', `${api}/course-category/front-organization`, ({ query }) => ({
    organizationId: query.organizationId,
    hierarchy: menuOf(query).hierarchy,
  })),
  member('GET', `${api}/course-category/front/first`, ({ query }) =>
    shown(menuOf(query).categories.filter(({ path }) => path.split(',').length === 2)),
  ),
  member('GET', `${api}/course-category/front/children`, ({ query }) => {
    const { parentId } = required(query, 'parentId')
    // Gives all levels below the parent and not just the next: "category-2" brings 项目管理, 带好团队 and
    // the two categories within the latter. An unknown parent gives an empty list.
    return shown(
      menuOf(query).categories.filter(
        ({ id, path }) => id !== parentId && path.split(',').includes(parentId),
      ),
    )
  }),
]
