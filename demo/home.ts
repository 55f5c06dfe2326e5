/*
 * Puts together the home pages of the group, its east branch and the sales school: modules, tabs,
 * colours, banners, recommended content, news and follows. A client first asks for the
 * configuration, whose id is that of the organization, and sends this id along to get the parts
 * that belong to the page. Banners, lecturers and the mixed list of courses and subjects are built
 * once on loading. Articles, follows, feedback and the choice of language live in the shared state
 * and change with requests.
 */
import { type Article, categories, createArticles } from './company/articles'
import { type Colours, companyNamed } from './companies'
import * as catalogue from './company/catalogue'
import type { Item } from './company/catalogue'
import {
  type Ask,
  type Fields,
  type Route,
  Refusal,
  member,
  open,
  paged,
  without,
} from './kernel/kernel'
import { knowledge } from './knowledge/items'
import { type Member, createMembers, eastBranch, group, salesSchool } from './company/members'
import { banner } from './company/pictures'
import { required } from './kernel/refusals'
import { english, say } from './english'
import { subjects } from './study/subjects'
import { examBriefs } from './study/exams'

/**
 * Ties a member to one thing they follow. There is at most one for each pair of member and
 * business id, which follow sees to.
 */
export interface Follow {
  id: string
  memberId: string
  businessId: string
  businessType: string
}

export interface HomeState {
  /** Tokens of those who read English. */
  readers: Set<string>
  /**
   * These objects change while the program runs, as opening an article raises its visitor count.
   */
  articles: Article[]
  follows: Follow[]
  feedback: ({ memberId: string } & Fields)[]
}

export const createState = (): HomeState => ({
  readers: new Set(),
  articles: createArticles(),
  follows: [
    {
      id: 'follow-member-1-topic-2',
      memberId: 'member-1',
      businessId: 'topic-2',
      businessType: '3',
    },
    ...['question-13', 'article-3', 'share-2', 'expert-20', 'expert-6'].map((businessId) => ({
      id: `follow-member-1-${businessId}`,
      memberId: 'member-1',
      businessId,
      businessType: businessId.startsWith('expert') ? '2' : '1',
    })),
  ],
  feedback: [],
})

type Module = { id: string; moduleCode: string; name: string } & Record<string, unknown>

const navigation: [string, string][] = [
  ['course', '课程'],
  ['subject', '专题'],
  ['knowledge', '知识'],
  ['news', '资讯'],
  ['ask', '问答'],
  ['ranking', '排行榜'],
  ['activity', '活动'],
  ['shop', '积分商城'],
]

/**
 * A regionCode given here replaces the default that homeModules sets, because the module is spread
 * last.
 */
const groupModules: Module[] = [
  { id: 'm-banner', moduleCode: 'big-banner', name: '轮播图' },
  { id: 'm-nav', moduleCode: 'quick-nav', name: '快捷导航' },
  { id: 'm-picks', moduleCode: 'layout', name: '推荐学习', appStyle: 'layout-2' },
  { id: 'm-newest', moduleCode: 'newest', name: '最新上线', style: '1', type: '0' },
  { id: 'm-knowledge', moduleCode: 'rank', name: '热门知识', regionCode: 'rank-knowledge' },
  { id: 'm-topics', moduleCode: 'rank', name: '热门话题', regionCode: 'rank-topic' },
  { id: 'm-small', moduleCode: 'small-banner', name: '活动' },
  { id: 'm-lecturers', moduleCode: 'lecturer', name: '讲师榜' },
  { id: 'm-news', moduleCode: 'news', name: '企业资讯', style: '2' },
  { id: 'm-hottest', moduleCode: 'hottest', name: '最热课程', style: 1, type: '0' },
]

/**
 * Serves every home page other than the group's, the sales school included.
 */
const branchModules: Module[] = [
  { id: 'm-east', moduleCode: 'layout', name: '分公司必修', appStyle: 'layout-1' },
  { id: 'm-east-questions', moduleCode: 'rank', name: '同事都在问', regionCode: 'rank-question' },
  { id: 'm-east-news', moduleCode: 'news', name: '华东动态', style: '1' },
]

/** In which language someone reads is told here alone. */
function homeConfig({ query: { configId, orgId, language }, state, token }: Ask) {
  const { readers } = state.home
  // Runs before the refusals below, so the choice of language holds even when the request itself
  // is refused. Every value but "2" takes the token out again.
  readers[language === '2' ? 'add' : 'delete'](token)
  const { languageGroup } = state.system.rules.get('SETTING_LANGUAGE') as Fields
  // With this setting at "2", a page is given only to those who ask for language "2".
  if (languageGroup === '2' && language !== '2') throw new Refusal(90114, 'no Chinese home page')
  // An empty configId counts as missing and falls back to orgId.
  const owner = configId || orgId
  const organization = [group, eastBranch, salesSchool].find(({ id }) => id === owner)
  if (!organization) throw new Refusal(90114, `no home page of "${owner}"`)
  // Both ids are the organization's. The modules, the footer and the skin tell the pages apart by
  // comparing homeConfigId with it.
  return { id: organization.id, organizationId: organization.id }
}

/**
 * The entries of the quick navigation travel as JSON text in regionCode. Other modules get an
 * empty one unless they bring their own.
 */
function homeModules(query: Fields) {
  const { homeConfigId } = required(query, 'homeConfigId')
  const entries = navigation.map(([code, name]) => ({ code, name }))
  return (homeConfigId === group.id ? groupModules : branchModules).map((module) => ({
    dataRange: 0,
    dataSource: 0,
    companyType: 0,
    regionCode: module.moduleCode === 'quick-nav' ? JSON.stringify(entries) : '',
    ...module,
  }))
}

const tabs: [string, string, string][] = [
  ['home', '首页', '/home'],
  ['course', '课程', '/home/course'],
  ['knowledge', '知识', '/home/knowledge'],
  ['exam', '考试', '/home/exam'],
  ['profile', '我的', '/home/profile'],
]

/**
 * Filtered before homeFooter numbers the tabs, so the branch counts from 1 to 4 without a gap.
 */
const branchTabs = tabs.filter(([id]) => id !== 'knowledge')

function homeFooter({ homeConfigId = '' }: Fields) {
  const shown = homeConfigId === group.id ? tabs : branchTabs
  const bottom = shown.map(([id, name, url], place) => ({
    id: `tab-${id}`,
    name,
    url,
    img: `tab-${id}`,
    show: 1,
    sort: place + 1,
  }))
  // The client gets text, not an object: a JSON list with a single entry that holds the tabs.
  return { content: JSON.stringify([{ bottom }]) }
}

/** Without a colour for them, headers are light. */
const skin = ({ theme, header, tab = theme }: Colours) => ({
  themeColor: theme,
  navBg: header ?? '#ffffff',
  navIcon: header ? '#ffffff' : '#1d2129',
  navSearch: header ? '#000000' : '#646e7b',
  navSearchFont: header ? '#fff3e8' : '#4e5969',
  navFont: header ? '#ffffff' : '#1d2129',
  newsBg: header ? '#ffd400' : '#ff4d4f',
  FooterNavBg: '#ffffff',
  FooterNavBtnBg: '#646e7b',
  FooterNavBtnOnBg: tab,
  FooterNavFont: '#646e7b',
  FooterNavOnFont: tab,
  channelColor: theme,
})

/** The branch has no skin of its own: an empty answer. The business home has coloured headers. */
function skinConfig({ query: { homeConfigId = '' }, state }: Ask) {
  // Answered before any colours are looked up, or the branch would get those of the business home.
  if (homeConfigId === eastBranch.id) return undefined
  // A company without colours of its own gets the blue theme and, as that names no header colour,
  // light headers.
  const colours =
    homeConfigId === group.id
      ? (companyNamed(state.company).colours ?? { theme: '#0b63e5' })
      : { theme: '#a4520a', header: '#a4520a' }
  return { styles: JSON.stringify(skin(colours)) }
}

/** The first is the name of the picture. */
const drafts: [name: string, module: string, title: string, note: string, text: string][] = [
  [
    'digital',
    'm-banner',
    '数字化技能提升季',
    '百门精品课，1 月 5 日开启',
    '三条学习路线，四场专家直播。完成任意一条路线，即可获得电子证书。',
  ],
  [
    'leaders',
    'm-banner',
    '青澜领航班招募',
    '给新任经理的九十天训练',
    '第七期领航班面向任职一年以内的经理开放报名，名额 36 人。',
  ],
  [
    'safety',
    'm-banner',
    '安全月 · 学起来',
    '八节短课，守住每一道防线',
    '八节短课，覆盖用电、消防、设备操作和应急处置。',
  ],
  [
    'report',
    'm-small',
    '年度学习报告',
    '看看这一年你走了多远',
    '年度学习报告将在 12 月 31 日生成，届时可以在个人中心查看。',
  ],
  ['practice', 'm-small', '每日一练', '十分钟，巩固学过的内容', ''],
]

/** Where a banner leads that has no article of its own. */
const leadsTo: Record<string, string> = { 'ad-practice': '/app/wechat/#/exam/practice/index' }

/**
 * Built once on loading. Every title and note in drafts needs its entry in english, since the
 * lookup below takes it for granted.
 */
const advertisements = drafts.map(([name, module, title, note, text]) => {
  // The practice banner has no scene of its own and borrows the one of digital.
  const scene = name === 'practice' ? 'digital' : name
  const draw = (...words: [string, string]) => banner(scene, ...words, module === 'm-small')
  const appImagePath = draw(title, note)
  // The words stand in the picture.
  say(appImagePath, draw(english[title]!, english[note]!))
  return { id: `ad-${name}`, module, title, text, appImagePath }
})

function advertisement({ params, now }: Ask) {
  const found = advertisements.find(({ id }) => id === params.id)
  if (!found) throw new Refusal(404, 'no such advertisement', 404)
  const { id, title, appImagePath, text } = found
  // The slash makes the path start at the root of the site, wherever the text is shown.
  const content = `<p><img src="/${appImagePath}"></p><p>${text}</p>`
  // Worked out from the current time, so an advertisement is three days old whenever it is opened.
  return { id, title, content, createTime: now - 3 * 86_400_000 }
}

/**
 * The order here is the order in which the kinds follow one another in each round of mixture.
 */
const kinds: [number, Item[]][] = [
  [9, catalogue.courses],
  [10, catalogue.subjects],
  [3, catalogue.exams],
  [2, catalogue.lives],
  [1, catalogue.classes],
  [4, catalogue.surveys],
]

/** One of each kind in turn, from a given place on. */
function mixture(from: number) {
  return [0, 1, 2].flatMap((round) =>
    kinds.flatMap(([dataType, list]) => {
      const item = list[from + round]
      // A list that is too short is passed over, and the next kind moves up.
      return item ? content(dataType, item) : []
    }),
  )
}

const content = (dataType: number, { id }: Item) => ({
  id: `content-${id}`,
  dataId: id,
  dataType,
  imagePath: '',
})

/**
 * The picks start with the first item of each kind and other modules with the second, so that the
 * two do not open with the same content. A size that is missing, 0 or no number gives six.
 */
function homeContent({ moduleHomeConfigId = '', size }: Fields) {
  return mixture(moduleHomeConfigId === 'm-picks' ? 0 : 1).slice(0, Number(size) || 6)
}

/**
 * The result keeps the order of the list, not that of the ids asked for. Unknown ids are dropped
 * without an error.
 */
const withIds = (list: Item[], ids = '') => {
  const wanted = ids.split(',')
  return list.filter(({ id }) => wanted.includes(id))
}

const isCourse = ({ id }: Item) => id.startsWith('course')

/** Subjects of other systems have an address. */
function typeOf(id: string) {
  // An id that is not among the subjects, such as a course's, gets type 0 and no address.
  const { subjectType = 0, url } = subjects.find((one) => one.id === id) ?? {}
  // Spreading an undefined url adds nothing, so the field is absent rather than empty.
  return { subjectType, ...(url && { url }) }
}

const study = (item: Item) => ({
  ...item,
  organization: { name: '学习发展部' },
  businessType: isCourse(item) ? 0 : 2,
  ...typeOf(item.id),
})

/**
 * Puts a subject after every third course: the course at place 2 is followed by subject 0, the one
 * at place 5 by subject 1. When the subjects run out, the courses go on alone.
 */
const studies = catalogue.courses
  .flatMap((course, place) => {
    const subject = place % 3 === 2 && catalogue.subjects[(place - 2) / 3]
    return subject ? [course, subject] : [course]
  })
  .map(study)

/** The newest stand at the end of the catalogue. */
function studyRanking({ orderBy, page, pageSize, organizationId }: Fields) {
  // Organizations other than the group see every second entry, so their ranking differs from the
  // group's.
  const list = studies.filter((_, place) => organizationId === group.id || place % 2 === 0)
  // Both ways make a new list. Sorting studies in place would upset the other routes that read it
  // by position.
  const sorted = orderBy === '1' ? list.toSorted((a, b) => b.visits - a.visits) : list.toReversed()
  return paged(sorted, { page: page ?? '', pageSize: pageSize ?? '' }).items
}

/**
 * Repeats over the lecturers by remainder, so every fifth has an empty level name.
 */
const levels = ['金牌讲师', '高级讲师', '高级讲师', '中级讲师', '']

/**
 * Takes up to 14 members, from the fourth to the seventeenth.
 */
const lecturers = createMembers()
  .slice(3, 17)
  .map((who, place) => ({
    id: `lecturer-${place + 1}`,
    lecturerName: who.fullName,
    lecturer: {
      headPortraitPath: who.headPortraitPath,
      organizationName: who.organization.name,
      levelName: levels[place % levels.length],
      rootOrgShortName: group.shortName,
      rootOrgName: group.name,
    },
  }))

/**
 * A size that is missing, 0 or no number gives ten entries.
 */
const first = <T>(list: T[], { size }: Fields) => list.slice(0, Number(size) || 10)

/**
 * Lists articles without their content, which only the detail route sends.
 */
function articlesOf({ state }: Ask, { organizationId, homeConfigId, categoryId }: Fields) {
  const isSmall = [eastBranch.id, salesSchool.id].includes(organizationId || homeConfigId || '')
  return state.home.articles
    .filter((article) => !categoryId || article.categoryId === categoryId)
    .filter((_, place) => !isSmall || place % 2 === 0)
    .map((one) => without(one, 'content'))
}

function article({ state, query }: Ask) {
  const found = state.home.articles.find(({ id }) => id === query.id)
  if (!found) throw new Refusal(404, 'no such article', 404)
  // Changes the article in the state, so the count in the answer already includes this visit and
  // the lists show it too.
  found.visitors++
  return found
}

/**
 * May be repeated without harm, as a second call gives back the first record and adds nothing.
 */
function follow({ state }: Ask, who: Member, businessId: string, businessType: string): Follow {
  const { follows } = state.home
  const known = follows.find((one) => one.memberId === who.id && one.businessId === businessId)
  // The known record keeps its businessType, even if this call brings another.
  if (known) return known
  // Built from the same pair that was searched for above, so two records cannot share an id.
  const id = `follow-${who.id}-${businessId}`
  const created = { id, memberId: who.id, businessId, businessType }
  follows.push(created)
  return created
}

const api = '/api/v1'

export const routes: Route[] = [
  open('GET', `${api}/system/home-config/organization`, () => [group, eastBranch]),
  open('GET', `${api}/system/business-home-config/organization`, () => [salesSchool]),
  open('GET', `${api}/system/home-config/config`, homeConfig),
  open('GET', `${api}/system/home-module`, ({ query }) => homeModules(query)),
  open('GET', `${api}/system/home-footer`, ({ query }) => homeFooter(query)),
  open('GET', `${api}/system/skin-config`, skinConfig),
  open('GET', `${api}/system/business-home-config`, () => [
    {
      name: 'customCom',
      title: '销售必修课',
      extraParam: { appStyle: '1', moduleUniqeId: 'm-sales' },
      arrList: mixture(1).slice(0, 6),
      secondCode: '',
    },
    {
      name: 'customCom',
      title: '标杆案例',
      extraParam: { appStyle: '3', moduleUniqeId: 'm-sales-cases' },
      arrList: mixture(0).slice(0, 4),
      secondCode: '',
    },
  ]),

  open('GET', `${api}/system/home-advertisement`, ({ query, origin }) =>
    advertisements
      .filter(({ module }) => module === query.moduleHomeConfigId)
      .map((one) => ({ ...one, url: leadsTo[one.id] && origin + leadsTo[one.id] })),
  ),
  open('GET', `${api}/system/home-advertisement/:id`, advertisement),
  open('GET', `${api}/system/home-content`, ({ query }) => homeContent(query)),
  open('GET', `${api}/training/home-lecturer`, ({ query }) => first(lecturers, query)),

  open('GET', `${api}/course-study/course-info/front/find-by-ids`, ({ query }) =>
    withIds(studies, query.ids),
  ),
  open('GET', `${api}/exam/exam/front/find-by-ids`, examBriefs),
  open('GET', `${api}/course-study/rank-study/cached`, ({ query }) => studyRanking(query)),
  open('GET', `${api}/course-study/knowledge/rank-browse-count`, ({ query }) =>
    first(knowledge, query),
  ),
  open('GET', `${api}/ask-bar/question/home-hot`, ({ query }) => first(catalogue.questions, query)),
  open('GET', `${api}/system/topic/rank-watch`, ({ query, state }) =>
    first(state.system.topics, query),
  ),
  open('GET', `${api}/course-study/course-info/front/recommend`, () =>
    studies.filter((_, place) => place % 3 === 1).slice(0, 8),
  ),
  open('GET', `${api}/course-study/course-info/topic/:id`, ({ params }) => {
    // The number at the end of the id picks four neighbours: topic-23 leaves 3 and gives places 3
    // to 6. An id without a number starts at 0.
    const start = Number(params.id!.split('-').pop()) || 0
    return studies.slice(start % 20, (start % 20) + 4)
  }),

  open('GET', `${api}/system/home-news`, (ask) => first(articlesOf(ask, ask.query), ask.query)),
  open('GET', `${api}/system/home-news/homePages`, (ask) =>
    paged(articlesOf(ask, ask.query), ask.query),
  ),
  open('GET', `${api}/system/home-news/business-home-homePages`, (ask) =>
    paged(articlesOf(ask, ask.query), ask.query),
  ),
  open('GET', `${api}/system/home-news/categoryList`, () => categories),
  open('GET', `${api}/system/home-news/detail`, article),

  member('GET', `${api}/ask-bar/attention/is-attention-by-topics`, (ask) => {
    const topics = (ask.query.hotTopics ?? '').split(',')
    // Only the member's own follows are given, and topics not followed are simply missing from the
    // answer.
    return ask.state.home.follows.filter(
      ({ memberId, businessId }) => memberId === ask.member.id && topics.includes(businessId),
    )
  }),
  member('POST', `${api}/ask-bar/attention`, (ask) => {
    const { businessId } = required(ask.body, 'businessId')
    return follow(ask, ask.member, businessId, ask.body.businessType ?? '')
  }),
  member('DELETE', `${api}/ask-bar/attention/:id`, ({ member: who, params, state }) => {
    const { follows } = state.home
    // The member is part of the search, so someone else's record is refused just like one that
    // does not exist.
    const place = follows.findIndex(({ id, memberId }) => id === params.id && memberId === who.id)
    if (place < 0) throw new Refusal(2, 'no such follow record')
    follows.splice(place, 1)
    return {}
  }),

  member('GET', `${api}/system/topic/select/pages`, ({ query, state }) =>
    paged(state.system.topics, query),
  ),
  member('POST', `${api}/human/member/topic`, (ask) => {
    const { memberId, topicIds } = required(ask.query, 'memberId', 'topicIds')
    // The member is named in the query although the session knows them, and the two must agree.
    if (memberId !== ask.member.id) throw new Refusal(1, 'another member')
    // Only adds: topics followed before and missing from this list stay followed. They are stored
    // with an empty businessType.
    for (const id of topicIds.split(',')) follow(ask, ask.member, id, '')
    return {}
  }),
  member('POST', `${api}/human/member/init-setting`, ({ member: who, query }) => {
    if (query.memberId !== who.id) throw new Refusal(1, 'another member')
    // Set on the member's own record, so it holds for later requests too.
    who.initSetting = 1
    return {}
  }),
  member('POST', `${api}/system/feedback`, ({ body, member: who, state }) => {
    required(body, 'content')
    // The member's id comes last, so a memberId sent in the body cannot replace it.
    state.home.feedback.push({ ...body, memberId: who.id })
    return {}
  }),
]
