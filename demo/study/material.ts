/*
 * Delivers what a section shows: files with their renditions, package trees, related courses,
 * topics and a small web page. It also keeps the open sockets of each member in
 * state.study.channels. A socket joins its member's set when it connects and leaves it on closing,
 * and a post to the study address sends a message to every socket in that set.
 */
import {
  type MemberAsk,
  type Route,
  type SocketRoute,
  Refusal,
  Reply,
  member,
  open,
  paged,
} from '../kernel/kernel'
import { mediaFile } from '../company/media'
import { signed } from '../kernel/delivery'
import { required } from '../kernel/refusals'
import { courses } from './courses'
import { subjects } from './subjects'

/**
 * The name has to be one that mediaFile knows, since the size is read without a check; recording
 * looks its file up first.
 */
const fileOf = (ask: MemberAsk, name: string) => ({
  path: signed(ask, `files/${name}`),
  size: mediaFile(name)!.content.length,
})

/** A video's renditions, and its sound track where it has one. */
function recording(ask: MemberAsk) {
  const { id } = ask.params
  const file = mediaFile(id!)
  if (!file) throw new Refusal(404, 'no such file', 404)
  const { name } = file
  // Goes by the name of the file found, not by the id asked for. Only this file gets a second
  // rendition and a sound track; any other is offered alone, as def 1.
  const hasMore = name === 'lesson-hd.mp4'
  const own = { def: hasMore ? 3 : 1, name: hasMore ? '高清' : '流畅', ...fileOf(ask, name) }
  const low = { def: 1, name: '流畅', ...fileOf(ask, 'lesson-sd.mp4') }
  return {
    id,
    files: hasMore ? [own, low] : [own],
    audio: hasMore ? fileOf(ask, 'podcast.mp3') : null,
  }
}

/**
 * The entry in the address makes the lesson page say that the package is open.
 */
const entry = (id: string, name: string, children: object[] = []) => ({
  id,
  name,
  url: `/demo/lesson?entry=${id}`,
  children,
})

/** Package 7 has a tree, every other one a single entry. */
const packageTree = ({ params: { id } }: MemberAsk) => ({
  items:
    id === 'package-7'
      ? [
          entry('listen', '第一步　倾听', [
            entry('listen-1', '让客户把话说完'),
            entry('listen-2', '复述确认'),
          ]),
          entry('solve', '第二步　解决'),
          entry('follow', '第三步　回访'),
        ]
      : [entry(id!, '全部内容')],
})

function related({ query }: MemberAsk) {
  const { businessType, courseId } = required(query, 'businessType', 'courseId', 'page', 'pageSize')
  const topics = (query.topicIds ?? '').split(',')
  const all = businessType === '2' ? subjects : courses
  const others = all.filter(({ id }) => id !== courseId)
  // Those sharing a topic come first and the others fill up behind them. The cut to 12 comes
  // before paging, so 3 close ones are followed by at most 9 others, and no page reaches beyond
  // the twelfth.
  const close = others.filter(({ topicIds }) => topicIds.some((id) => topics.includes(id)))
  const rest = others.filter((one) => !close.includes(one))
  const cards = [...close, ...rest].slice(0, 12).map((one) => ({
    id: one.id,
    name: one.name,
    coverPath: one.coverPath,
    avgScore: one.avgScore,
    courseHour: one.courseHour,
    credit: one.credit,
  }))
  return paged(cards, query)
}

/**
 * An id that is neither course nor subject gives an empty list, not a failure.
 */
const topicsOf = ({ params: { id } }: MemberAsk) =>
  ([...courses, ...subjects].find((one) => one.id === id)?.topicIds ?? []).map((topicId) => ({
    topicId,
  }))

/** A page that tells whom it was opened for, as pages outside the client are. */
function lesson({ query, state }: { query: Record<string, string>; state: MemberAsk['state'] }) {
  // A missing or unknown token is no failure here: the page opens and greets a guest.
  const who = state.account.sessions.get(query.token ?? '')?.member
  const greeting = who ? `${who.fullName}，你好` : '游客，你好'
  const links = [1, 2].map((page) => `<a href="?page=${page}">第 ${page} 页</a>`).join(' ')
  return new Reply(
    'text/html; charset=utf-8',
    `<!doctype html><html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>网页课</title><style>body{font:17px/1.7 system-ui,sans-serif;margin:0;padding:24px;color:#1d2b3a}a{display:inline-block;padding:10px 16px;border-radius:8px;background:#e8f1ff;color:#0b63e5;text-decoration:none}</style><h1>网页课</h1><p>${greeting}</p><p>${query.entry ? '课件内容已打开。' : '安全没有小事。请阅读下面的案例。'}</p>${links}</html>`,
    { 'cache-control': 'no-store' },
  )
}

/** What the back end tells a phone by itself: "multipleClientStudy", "otherClientStudy", "timeExpand_10". */
function speak({ body, state }: { body: Record<string, string>; state: MemberAsk['state'] }) {
  const { username, message } = required(body, 'username', 'message')
  const who = state.account.members.find(({ name }) => name === username)
  // A member who is unknown or has no socket open gets an empty set, so the answer reports 0 lines
  // instead of failing.
  const lines = state.study.channels.get(who?.id ?? '') ?? new Set()
  for (const line of lines) line.send(message)
  return { lines: lines.size }
}

const api = '/api/v1'

export const materialRoutes: Route[] = [
  member('GET', `${api}/course-study/file/info-app/:id`, recording),
  member('GET', `${api}/course-study/course-file/scorm/tree/:id`, packageTree),
  member('GET', `${api}/course-study/course-file/start-progress`, () => ({})),
  member('GET', `${api}/course-study/course-info/related`, related),
  member('GET', `${api}/course-study/topic/:id`, topicsOf),
  open('GET', '/demo/lesson', lesson),
  open('POST', '/demo/study', speak),
]

export const studySockets: SocketRoute[] = [
  {
    path: `${api}/course-study/ws/course`,
    connected(socket, { query, state }) {
      // The token may come with the same prefix as in the authorization header, while sessions are
      // kept under the bare token.
      const token = (query.token ?? '').replace(/^Bearer__/, '')
      const session = state.account.sessions.get(token)
      // An ended session may still be in the map, so finding it is not enough. 1008 is the
      // WebSocket code for a policy violation.
      if (!session || session.endedBy) return socket.close(1008)
      const { channels } = state.study
      const { id } = session.member
      const lines = channels.get(id) ?? new Set()
      // A member may have several sockets open, for instance on two devices, so each is added to
      // the set and none replaces another. Set.add returns the set itself, which is what gets
      // stored.
      channels.set(id, lines.add(socket))
      socket.on('message', () => socket.send('PANG'))
      // Removes just this socket. The set stays in the map even when empty, and the next
      // connection uses it again.
      socket.on('close', () => lines.delete(socket))
    },
  },
]
