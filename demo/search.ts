/*
 * Answers the searches of all kinds of resources and the lists of hot topics. `found` turns the
 * records of each kind into entries with their topics, `search` filters these by text, and
 * `answer` picks text or topic and cuts out the page. Some of the addresses are also the list of a
 * tab in another module. `routeOf` therefore decides on each request whether to search or to hand
 * over to that list, which needs a member.
 */
import * as activity from './activity'
import { shownExpert, shownPost, shownTopic } from './ask/shown'
import * as courseList from './courseList'
import { type Ask, type Route, Fault, Refusal, open, paged } from './kernel/kernel'
import * as knowledgeLists from './knowledge'
import { knowledge } from './knowledge/items'
import * as live from './live'
import * as match from './match'
import { required } from './kernel/refusals'
import * as research from './research'
import { questionnaires } from './research/questionnaires'
import * as study from './study'
import { courses } from './study/courses'
import { subjects } from './study/subjects'

export const createState = () => ({})

/**
 * Kinds call their name differently, so apart from these two any field may occur; `search` tries
 * the possible ones.
 */
interface Entry {
  name?: string
  /** Ids of hot topics. */
  topics?: string[]
  [field: string]: unknown
}

interface Card {
  id: string
  name: string
  coverPath?: string
  avgScore: number
  publishClient: number
  topicIds: string[]
  description?: string
}

/**
 * The visits fall by 83 from one card to the next, counted after the filter: 2400, 2317, 2234.
 */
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

/**
 * Takes a list as it is and splits a text: "topic-1,topic-10" gives two ids. Nothing at all gives
 * one empty id, which matches no topic, since `answer` filters only by a topic that isn't empty.
 */
const topicIds = (value: unknown): string[] =>
  Array.isArray(value) ? (value as string[]) : String(value ?? '').split(',')

/**
 * Functions rather than lists, so that each request sees the state as it is then, such as a post
 * written a moment ago.
 */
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
        // A fixed status wins over the clock. Otherwise a session of 90 minutes that starts at
        // 10:00 is 1 before that, 2 up to and including 11:30, and 3 afterwards.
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
  // Topics are dealt out in turn by the place after the filter; the thirteenth item gets "topic-1"
  // again.
  knowledge: (): Entry[] =>
    knowledge
      .filter(({ auditStatus }) => auditStatus === 1)
      .map((one, place) => ({ ...one, topics: [`topic-${(place % 12) + 1}`] })),
  questions: (ask: Ask): Entry[] =>
    ask.state.ask.posts
      .filter(({ type, auditStatus }) => type === 1 && auditStatus === 1)
      .map((one) => ({ ...shownPost(ask, one), topics: one.topics })),
  // Each topic carries its own id as its topic, so a search by topic finds the topic itself.
  topics: (ask: Ask): Entry[] =>
    ask.state.system.topics.map(({ id }) => ({ ...shownTopic(ask, id), topics: [id] })),
  experts: (ask: Ask): Entry[] =>
    ask.state.ask.experts.map((one) => {
      const { topics } = ask.state.system
      const known = topics.filter(({ id }) => one.topics.includes(id))
      // Joined into one text so that typing the name of a topic finds the experts in it; `search`
      // looks into this field too.
      const field = known.map(({ name }) => name).join(' ')
      return { ...shownExpert(ask, one), field, topics: one.topics }
    }),
  matches: (ask: Ask): Entry[] => match.competitionCards(ask),
} satisfies Record<string, (ask: Ask) => Entry[]>

export type Resource = keyof typeof found

/** Records in which one of the names, titles or fields holds the text. */
export function search(ask: Ask, resource: Resource, text: string): Entry[] {
  const names = ['name', 'title', 'subject', 'className', 'field']
  // The line break keeps a text from matching across the end of one field and the start of the
  // next.
  const fields = (one: Entry) => names.map((name) => String(one[name] ?? '')).join('\n')
  const wanted = text.toLowerCase()
  // Case doesn't matter, and an empty text is part of everything, so it returns all entries.
  return found[resource](ask).filter((one) => fields(one).toLowerCase().includes(wanted))
}

function answer(ask: Ask, resource: Resource, text: string) {
  required(ask.query, 'page', 'pageSize')
  const { topicId } = ask.query
  // The query is already decoded here. What still looks like "%E4" has been through the encoding
  // twice; a lone "50%" passes.
  if (/%[0-9A-F]{2}/.test(text)) throw new Fault(`the text "${text}" was encoded twice`)
  // A topic takes the place of the text: where both are sent, the text has no effect.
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

/**
 * Read once at loading. The search looks here for a tab's list of the same address, so those
 * modules have to be loaded first.
 */
const lists = [activity, courseList, knowledgeLists, live, match, research, study].flatMap(
  ({ routes: own }) => own as Route[],
)

const routeOf = ([path, resource, text, knowsTopics]: Search): Route => {
  const list = lists.find((one) => one.path === path && one.method === 'GET')
  return open('GET', path, (ask) => {
    const { query } = ask
    // With `knowsTopics` and a member, the topic is left to the tab's own list. A guest asking for
    // the same topic gets the search.
    const isByTopic = query.topicId && !(knowsTopics && ask.member)
    // An address without a list of its own is searched even without a text, and then gives
    // everything.
    if (query[text] || isByTopic || !list) return answer(ask, resource, query[text] ?? '')
    // The route is open, so nothing before this has asked for a member. The list's handler is
    // called directly, past the test in the server, and the same refusal has to be made here.
    if (!ask.member) {
      // An ended session stays in the map with the code of its end, which tells the client more
      // than that there is none.
      const endedBy = ask.state.account.sessions.get(ask.token)?.endedBy
      throw new Refusal(endedBy ?? 90130, 'no session', 401)
    }
    return list.handler({ ...ask, member: ask.member })
  })
}

const ids = (...numbers: number[]) => numbers.map((number) => ({ id: `topic-${number}` }))

export const routes: Route[] = [
  ...searches.map(routeOf),
  open('GET', `${api}/system/topic/hot-all`, ({ query, state }) => {
    // Comes as text from the query, hence the `Number` below.
    const { limit } = required(query, 'limit')
    return state.system.topics.slice(0, Number(limit)).map(({ id, name }) => ({ id, name }))
  }),
  open('GET', `${api}/course-study/course-front/hotTopicIds`, () => ids(1, 4, 6, 8)),
  open('GET', `${api}/course-study/subject/hotTopicIds`, () => ids(5, 6, 10)),
  open('GET', `${api}/course-study/knowledge/topics`, () => ids(1, 2, 3)),
]
