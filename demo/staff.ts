/*
 * Gathers the routes for subordinates, posts and the yearly bill with those of the approvals and
 * the lecturer, and supplies the lecturer's description as starting state. The handlers here only
 * read: they pick rows from the members or the posts, and `member-1` is the one member for whom
 * subordinates and an own post exist. A post is put together on request from its entry in `posts`
 * and the model at the same place in `models`.
 */
import { say } from './english'
import { type MemberAsk, type Route, Refusal, member, paged } from './kernel/kernel'
import { required } from './kernel/refusals'
import { posts } from './map/people'
import { approvalRoutes } from './staff/approvals'
import { billOf } from './staff/bill'
import { createDescription, lecturerRoutes } from './staff/lecturer'

/** Subordinates, posts, lecturers and the bill of a year; approvals belong to the messages. */
export const createState = () => ({
  lecturerText: {
    content: '十年产品经验，专注用户研究与需求分析。',
    contentRich: createDescription(),
  },
})

const isLearner = ({ member: who }: MemberAsk) => who.id === 'member-1'

function subordinates(ask: MemberAsk) {
  const sought = ask.query.name ?? ''
  // Anybody but the learner gets an empty page, not an error. The filter runs before `paged`, so
  // pages are cut from the matches; an empty `sought` matches every row.
  const rows = (isLearner(ask) ? ask.state.account.members.slice(3) : [])
    .map(({ id, fullName, organization }) => ({
      memberId: id,
      memberName: fullName,
      organizationName: organization.name,
    }))
    .filter((one) => `${one.memberName} ${one.organizationName}`.includes(sought))
  return paged(rows, ask.query)
}

/** The models of competency by post: one just short enough to be shown whole, one a sign longer. */
const models = [
  say(
    '能独立负责一条产品线，从用户研究、需求分析到上线复盘形成闭环；善用数据说话，能协调设计、研发与市场共同达成目标。同时每季度至少分享一次经验。',
    'Runs a product line alone, from research to review; argues with data, brings design, development and marketing together, and shares what was learned each quarter.',
  ),
  say(
    '以结果为导向，带领小组完成跨部门项目；能识别关键风险并提前安排应对，也在需求评审中讲清取舍的理由，并帮助每位新人独当一面。',
    'Leads projects across departments to their result; sees risks early, explains each choice in reviews, and helps newcomers to stand on their own.',
  ),
  say(
    '以数据驱动增长，建立指标体系与实验机制；能把业务问题转成可验证的假设，用结论推动产品迭代，并让整个团队都读懂每一张图表。',
    'Grows the product by data and experiments; turns questions of the business into hypotheses that can be tested, and makes every chart clear to the whole team.',
  ),
]

/**
 * The two lists are joined by position, so their order matters: a post beyond the third gets an
 * empty `desc`. Only place 1 has no attachment.
 */
const postOf = (place: number) => ({
  ...posts[place]!,
  desc: models[place] ?? '',
  attachmentId: place === 1 ? '' : 'handbook.pdf',
})

const human = '/api/v1/human/position'

export const routes: Route[] = [
  ...approvalRoutes,
  ...lecturerRoutes,
  member('GET', '/api/v1/course-study/course-study-progress/find-my-subordinate', subordinates),
  member('GET', `${human}/my`, (ask) => (isLearner(ask) ? [postOf(0)] : [])),
  member('GET', `${human}/dev-position`, ({ query }) => {
    const place = posts.findIndex(({ id }) => id === required(query, 'id').id)
    // Without this check, place -1 would give an object with no fields of a post but still a
    // `handbook.pdf`, since spreading undefined adds nothing.
    if (place < 0) throw new Refusal(404, 'no such post', 404)
    return postOf(place)
  }),
  member('GET', '/api/v1/report/bill/get', billOf),
]
