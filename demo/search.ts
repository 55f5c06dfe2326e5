import * as activity from './activity'
import { questions } from './company/catalogue'
import * as courseList from './courseList'
import { type Ask, type Route, Fault, Refusal, open, paged } from './kernel/kernel'
import * as knowledgeLists from './knowledge'
import { knowledge } from './knowledge/items'
import * as live from './live'
import { cover } from './company/pictures'
import { required } from './kernel/refusals'
import * as research from './research'
import { questionnaires } from './research/questionnaires'
import * as study from './study'
import { courses } from './study/courses'
import { subjects } from './study/subjects'

export const createState = () => ({})

interface Entry {
  name?: string
  /** Ids of hot topics. */
  topics?: string[]
  [field: string]: unknown
}

const DAY = 24 * 3_600_000

interface Card {
  id: string
  name: string
  coverPath?: string
  avgScore: number
  publishClient: number
  topicIds: string[]
  description?: string
}

const cardsOf = (all: Card[]): Entry[] =>
  all
    .filter(({ publishClient }) => publishClient !== 1)
    .map(({ id, name, coverPath, avgScore, description, topicIds: topics }, place) => ({
      id,
      name,
      coverPath,
      avgScore,
      description,
      topics,
      visits: 2400 - place * 83,
    }))

const discussions = [
  ['安全交底怎么讲大家才听得进去？', '班前会只有十分钟，念文件没有人听。你们都怎么做？'],
  ['项目复盘总是变成批斗会，怎么破？', ''],
  ['项目周报写给谁看？', '领导想看风险，同事想看进度，一份周报怎么兼顾？'],
  ['一个人同时跟三个项目，先做哪个？', '都说自己的最急。'],
  ['项目验收标准谁来定？', '客户说满意才算，合同里写的又是另一回事。'],
  ['小项目也需要立项吗？', '两个人、两周的活，走流程要一周。'],
  ['项目延期了，第一句话怎么跟客户说？', '先道歉，还是先给新的日期？'],
]

const topicIds = (value: unknown): string[] =>
  Array.isArray(value) ? (value as string[]) : String(value ?? '').split(',')

const found = {
  courses: (): Entry[] => cardsOf(courses),
  subjects: (): Entry[] => cardsOf(subjects),
  exams: ({ state }: Ask): Entry[] =>
    state.exam.plans
      .filter(({ sourceType, status }) => sourceType === 1 && status !== 1)
      .map(({ id, name, startTime, endTime, topicIds: topics }, place) => ({
        id,
        name,
        startTime,
        endTime,
        joinNumber: 320 - place * 6,
        topics: topicIds(topics),
      })),
  surveys: (): Entry[] =>
    questionnaires.map(({ id, name, startTime, endTime, topicIds: topics }, place) => ({
      id,
      name,
      startTime,
      endTime,
      joinNumber: 210 - place * 5,
      topics: topicIds(topics),
    })),
  lives: ({ state, now }: Ask): Entry[] =>
    state.live.sessions
      .filter(({ fixedStatus }) => fixedStatus !== 0)
      .map((one) => {
        const { id, subject, coverPath, startTime, estimateDuration, topics } = one
        const isOver = now > startTime + estimateDuration * 60_000
        const status = one.fixedStatus ?? (now < startTime ? 1 : isOver ? 3 : 2)
        return {
          id,
          subject,
          coverPath,
          startTime,
          estimateDuration,
          status,
          courseNumber: one.recordings.length,
          topics: topicIds(topics),
        }
      }),
  classes: ({ state }: Ask): Entry[] =>
    state.activity.classes
      .filter(({ status }) => status !== 1 && status !== 8)
      .map(({ id, className, startTime, endTime, topics }) => ({
        id,
        className,
        startTime,
        endTime,
        topics: topics.map(({ topicId }) => topicId),
      })),
  knowledge: (): Entry[] =>
    knowledge
      .filter(({ auditStatus }) => auditStatus === 1)
      .map((one, place) => ({ ...one, topics: [`topic-${(place % 12) + 1}`] })),
  questions: (): Entry[] => [
    ...questions.map(({ id, title }, place) => ({
      id,
      title,
      contentTxt: '想听听大家的经验，欢迎补充具体做法。',
      topics: [`topic-${(place % 12) + 1}`],
    })),
    ...discussions.map(([title, contentTxt], place) => ({
      id: `question-${questions.length + place + 1}`,
      title,
      contentTxt,
      topics: [place ? 'topic-1' : 'topic-6'],
    })),
  ],
  topics: ({ state }: Ask): Entry[] =>
    state.system.topics.map(({ id, name }) => ({ id, name, topics: [id] })),
  experts: ({ state }: Ask): Entry[] =>
    [
      [20, '安全生产'],
      [6, '领导力 项目管理'],
      [13, '项目管理'],
      [15, '安全生产 精益生产'],
      [21, '数据分析'],
      [8, '项目管理'],
      [10, '项目管理'],
      [12, '项目管理'],
      [16, '项目管理'],
    ].flatMap(([number, field]) => {
      const member = state.account.members.find(({ id }) => id === `member-${number}`)
      if (!member) return []
      const { fullName, headPortraitPath } = member
      const known = state.system.topics.filter(({ name }) => String(field).includes(name))
      return {
        id: `expert-${number}`,
        member: { fullName, headPortraitPath },
        field,
        topics: known.map(({ id }) => id),
      }
    }),
  matches: ({ now }: Ask): Entry[] =>
    (
      [
        ['安全生产金点子大赛', 'shield', 2, -10, 20, 'topic-6'],
        ['优秀项目案例评选', 'trophy', 1, 6, 40, 'topic-1'],
        ['微课制作大赛', 'player', 3, -60, -20, 'topic-8'],
      ] as const
    ).map(([name, scene, currentStatus, from, to, topic], place) => ({
      id: `match-${place + 1}`,
      name,
      currentStatus,
      holdName: '学习发展部',
      coverPath: cover(scene),
      scjoinMemberCount: 186 - place * 41,
      browseTotal: 1320 - place * 270,
      competitionBegin: now + from * DAY,
      competitionEnd: now + to * DAY,
      topics: [topic],
    })),
} satisfies Record<string, (ask: Ask) => Entry[]>

export type Resource = keyof typeof found

/** Records in which one of the names, titles or fields holds the text. */
export function search(ask: Ask, resource: Resource, text: string): Entry[] {
  const names = ['name', 'title', 'subject', 'className', 'field']
  const fields = (one: Entry) => names.map((name) => String(one[name] ?? '')).join('\n')
  const wanted = text.toLowerCase()
  return found[resource](ask).filter((one) => fields(one).toLowerCase().includes(wanted))
}

function answer(ask: Ask, resource: Resource, text: string) {
  required(ask.query, 'page', 'pageSize')
  const { topicId } = ask.query
  if (/%[0-9A-F]{2}/.test(text)) throw new Fault(`the text "${text}" was encoded twice`)
  const all = topicId
    ? found[resource](ask).filter(({ topics = [] }) => topics.includes(topicId))
    : search(ask, resource, text)
  return paged(all, ask.query)
}

const api = '/api/v1'

/** Last: the tab's own list finds by topic as well. */
type Search = [path: string, resource: Resource, text: string, knowsTopics?: true]

/** Some are also the lists of a tab, which want a session. */
const searches: Search[] = [
  [`${api}/course-study/course-front`, 'courses', 'searchContent', true],
  [`${api}/course-study/subject/front`, 'subjects', 'searchContent', true],
  [`${api}/exam/exam/activity-list`, 'exams', 'name'],
  [`${api}/exam/research-activity/activity-list`, 'surveys', 'name'],
  [`${api}/course-study/gensee/activity-list`, 'lives', 'subject'],
  [`${api}/training/student/class-info/activity-list`, 'classes', 'name'],
  [`${api}/ask-bar/question/find-search-content`, 'questions', 'name'],
  [`${api}/ask-bar/expert/findExpert`, 'experts', 'name'],
  [`${api}/ask-bar/topic/name`, 'topics', 'name'],
  [`${api}/course-study/knowledge/front`, 'knowledge', 'name'],
  [`${api}/microclass/competition/front`, 'matches', 'name'],
]

const lists = [activity, courseList, knowledgeLists, live, research, study].flatMap(
  ({ routes: own }) => own as Route[],
)

const routeOf = ([path, resource, text, knowsTopics]: Search): Route => {
  const list = lists.find((one) => one.path === path && one.method === 'GET')
  return open('GET', path, (ask) => {
    const { query } = ask
    const isByTopic = query.topicId && !(knowsTopics && ask.member)
    if (query[text] || isByTopic || !list) return answer(ask, resource, query[text] ?? '')
    if (!ask.member) throw new Refusal(90130, 'no session', 401)
    return list.handler({ ...ask, member: ask.member })
  })
}

const ids = (...numbers: number[]) => numbers.map((number) => ({ id: `topic-${number}` }))

export const routes: Route[] = [
  ...searches.map(routeOf),
  open('GET', `${api}/system/topic/hot-all`, ({ query, state }) => {
    const { limit } = required(query, 'limit')
    return state.system.topics.slice(0, Number(limit)).map(({ id, name }) => ({ id, name }))
  }),
  open('GET', `${api}/course-study/course-front/hotTopicIds`, () => ids(1, 4, 6, 8)),
  open('GET', `${api}/course-study/subject/hotTopicIds`, () => ids(5, 6, 10)),
  open('GET', `${api}/course-study/knowledge/topics`, () => ids(1, 2, 3)),
]
