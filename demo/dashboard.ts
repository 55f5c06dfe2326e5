/*
 * Answers what a member asks about their learning dashboards and keeps the feedback they send. The
 * list of boards checks that the member asks about themselves. The layout, feedback and figure
 * routes go through `boardOf`, which yields a board only to its owner. The board then goes to
 * `layoutOf` for its arrangement or to a reader in `figures` for its numbers. The only thing that
 * changes here is the feedback list in the state.
 */
import { type MemberAsk, Refusal, type Route, member } from './kernel/kernel'
import { type Board, boards, layoutOf } from './dashboard/boards'
import { figures } from './dashboard/figures'

/** Learning dashboards. */
export const createState = () => ({
  feedbacks: [] as { memberId: string; dashboardId: string; type: number; content: string }[],
})

const api = '/api/v1/dashboard'

/**
 * Looks the board up by id and owner together, so an id that doesn't exist and a board of somebody
 * else end in the same 403. An undefined id matches nothing and is refused too.
 */
function boardOf({ member: who }: MemberAsk, id: string | undefined): Board {
  const board = boards.find((one) => one.id === id && one.owner === who.name)
  if (!board) throw new Refusal(403, '您没有查看该看板的权限', 403)
  return board
}

/** What no screen shows yet sends back what it was asked with. */
const reports: [method: string, path: string][] = [
  ['POST', 'data/engine/position/city'],
  ['POST', 'data/engine/site/visitHour'],
  ['POST', 'data/engine/site/visitDay'],
  ['POST', 'dashboard/orgstudy/org-study'],
  ['POST', 'dashboard/content/course-study-time'],
  ['POST', 'dashboard/content/course-study-update'],
  ['GET', 'dashboard/visit/module'],
  ['POST', 'data/engine/terminal/list'],
  ['GET', 'dashboard/userstat/online'],
]

/**
 * The `:id` in the first route is a member's id; in the template and figure routes it is a
 * board's. For the figures, an address without `:option` turns into `Number(undefined)`, which is
 * NaN, so a reader there mustn't count on its second argument.
 */
export const routes: Route[] = [
  member('GET', `${api}/info/member/:id`, ({ member: who, now, params }) => {
    // A member may list only their own boards; the id in the address has to be that of whoever
    // asks.
    if (params.id !== who.id) throw new Refusal(403, '您没有查看该看板的权限', 403)
    // `setHours` returns milliseconds, not a Date, so the subtraction below works on plain
    // numbers. A board with `releasedAgo` 1 shows 08:00 of the day before, in the time zone of the
    // runtime, and 4 shows four times 24 hours before today's 08:00.
    const today = new Date(now).setHours(8, 0, 0, 0)
    return boards
      .filter(({ owner }) => owner === who.name)
      .map(({ id, name, organization, releasedAgo }) => ({
        id,
        name,
        ...(organization && { ownerOrganization: { name: organization } }),
        releaseTime: today - releasedAgo * 86_400_000,
      }))
  }),
  member('GET', `${api}/info/template/:id`, (ask) => layoutOf(boardOf(ask, ask.params.id))),
  member('POST', `${api}/info/feedback`, (ask) => {
    // The defaults stand in for fields left out: without a `dashboardId` the board check refuses,
    // and without `content` an empty description is stored.
    const { dashboardId = '', type, content = '' } = ask.body
    const number = Number(type)
    // Called for its refusal alone; the board itself isn't needed. It comes first, so somebody
    // else's board is refused before the type or the length is looked at.
    boardOf(ask, dashboardId)
    // A missing or unreadable type has become NaN by now, which isn't in the list, so it is
    // refused just like 0 or 6. The text '3' passes, as it was turned into a number above.
    if (![1, 2, 3, 4, 5].includes(number)) throw new Refusal(90001, '请选择问题类型')
    // Exactly 100 passes and 101 is refused. `length` counts UTF-16 units, so an emoji may take
    // two or more of them.
    if (content.length > 100) throw new Refusal(90001, '描述不能超过100字')
    ask.state.dashboard.feedbacks.push({
      memberId: ask.member.id,
      dashboardId,
      type: number,
      content,
    })
    return {}
  }),
  ...Object.entries(figures).map(([path, read]) =>
    member('GET', `${api}/${path}`, (ask) =>
      read(boardOf(ask, ask.params.id), Number(ask.params.option)),
    ),
  ),
  ...reports.map(([method, path]) =>
    member(method, `/api/v1/quick-report/reportInfo/${path}`, ({ json, query }) => json ?? query),
  ),
]
