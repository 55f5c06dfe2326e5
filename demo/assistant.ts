/*
 * Plays a scripted learning assistant and a search across eight kinds of resource. The token
 * handed out by one route has to come back with each chat query. The chat handler then records the
 * query in the shared state and answers with an action: say a text, offer choices or search for a
 * phrase. The aggregate route takes a phrase on its own and returns a short list for each kind.
 */
import { type Ask, type Route, Fault, Refusal, open } from './kernel/kernel'
import { required } from './kernel/refusals'
import { type Resource, search } from './search'

export const createState = () => ({
  /** What was said in each dialogue. */
  said: [] as { sessionId: string; query: string }[],
})

const TOKEN = 'dialogue-token'

const answers: [asked: RegExp, text: string][] = [
  [/任务|tasks/i, '今天有两项任务：一场考试和一份作业，都在“待办”里。'],
  [/你好|hello/i, '你好！想学点什么？'],
]

/** Polite words around what is looked for. */
const AROUND = /^(请|帮我|我想)?(打开|搜索|查找|找|看下|学)?(一下)?|(的?课程)?[。？！]*$/g

function chat({ body, state }: Ask) {
  const { query, sessionId, accessToken } = required(body, 'query', 'sessionId', 'accessToken')
  if (accessToken !== TOKEN) throw new Refusal(90001, 'unknown token')
  // Recorded after the token check, so a refused query leaves no trace.
  state.assistant.said.push({ sessionId, query })
  const known = answers.find(([asked]) => asked.test(query))
  if (known) return { action: 'say', text: known[1] }
  if (query === '安全')
    return { action: 'choose', options: ['安全生产', '信息安全', '安全的全部内容'] }
  // Has to come before the general case: AROUND leaves 的全部内容 in place, so this choice would be
  // searched for by its whole label.
  if (query === '安全的全部内容') return { action: 'search', query: '安全' }
  // 帮我搜索项目管理课程 becomes 项目管理. A bare 搜索 would be stripped to nothing, so the query is then kept as
  // it was.
  return { action: 'search', query: query.replace(AROUND, '') || query }
}

/** Lists of every length that a section treats in its own way. */
const lists: [name: string, resource: Resource, most: number][] = [
  ['courses', 'courses', 5],
  ['subjects', 'subjects', 4],
  ['exams', 'exams', 5],
  ['surveys', 'surveys', 4],
  ['lives', 'lives', 4],
  ['classes', 'classes', 4],
  ['knowledge', 'knowledge', 5],
  ['matches', 'matches', 4],
]

function resources(ask: Ask) {
  const { query } = required(ask.query, 'query')
  if (/%[0-9A-F]{2}/.test(query)) throw new Fault('the text was encoded twice')
  const isHot = /热门|popular/i.test(query)
  // A wish for popular things is no search term: the text is dropped and the answer is tagged 1
  // instead of 2.
  const text = isHot ? '' : query
  const found = lists.map(([name, resource, most]) => [
    name,
    search(ask, resource, text).slice(0, most),
  ])
  return { tag: isHot ? 1 : 2, ...(Object.fromEntries(found) as object) }
}

const api = '/api/v1/assistant'

export const routes: Route[] = [
  open('GET', `${api}/unit20/token`, () => ({ accessToken: TOKEN })),
  open('GET', `${api}/unit20/config`, () => ({ botId: 'learning' })),
  open('GET', `${api}/unit20/bot-category`, () => [{ id: 'learning', name: '学习助手' }]),
  open('POST', `${api}/unit20/chat`, chat),
  open('GET', `${api}/aggregate/resource`, resources),
]
