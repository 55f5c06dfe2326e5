/*
 * Serves the one lecturer, who is `member-1`: profile, description, and the lessons to come and
 * past. The lessons are not stored but worked out on each request from the table `lessons`, the
 * classes in the state and the current time. Only the description can be changed; `describe`
 * replaces it in `state.staff` and `mine` reads it from there.
 */
import { say } from '../english'
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'

const DAY = 86_400_000
/**
 * Own title, foreign title, class id, cost and satisfaction; `taught` unpacks them by position.
 * Each class id must exist in `state.activity.classes`.
 */
const lessons = [
  ['结构化思维与表达', 'Structured Thinking', 'class-2', 125_000, 9650],
  ['需求访谈怎么问', 'How to ask in an interview', 'class-1', 80_000, 9180],
  ['从数据里读出用户', 'Reading users from data', 'class-6', 1250, 0],
  ['产品路线图工作坊：把季度目标拆成可交付的版本', 'Roadmap workshop', 'class-13', 0, 8750],
  ['原型评审的十个问题', 'Ten questions for a prototype', 'class-8', 100_000, 9325],
] as const

export const createDescription = () =>
  `<p><b>${say('十年产品经验', 'Ten years of product work')}</b>${say('，专注用户研究与需求分析。', ', with a love for user research.')}</p>`

/** What the learner teaches; old lessons come again each term. */
const taught = ({ member: who, state, now }: MemberAsk, isPast: boolean) => {
  // Other members get an empty list here, whereas `mine` refuses them with a 404.
  if (who.id !== 'member-1') return []
  const today = new Date(now).setHours(9, 0, 0, 0)
  return Array.from({ length: isPast ? 13 : 12 }, (_, place) => {
    // Starts over after the fifth lesson, so place 5 repeats place 0 under an id of its own.
    const [own, foreign, classId, cost, satisfaction] = lessons[place % lessons.length]!
    const info = state.activity.classes.find(({ id }) => id === classId)!
    // Both lists begin with the lesson nearest to today: the past ones lie 30, 42, 54 days back,
    // the coming ones 2, 5, 8 days ahead. Past lessons have a fixed status instead of that of
    // their class.
    return {
      id: `lecture-${isPast ? 'past' : 'now'}-${place}`,
      cost,
      classActivity: {
        businessName: say(own, foreign),
        satisfaction: isPast ? satisfaction : 0,
        startTime: today + (isPast ? -30 - place * 12 : 2 + place * 3) * DAY,
      },
      classInfo: {
        id: classId,
        className: info.className,
        status: isPast ? 7 : info.status,
        organization: info.organization,
        implementOrganization: { name: '学习发展部' },
      },
      classRoomInfo: { classroomAddress: place % 4 === 3 ? '' : '青澜学院 3 号楼 302 教室' },
    }
  })
}

function mine({ member: who, state }: MemberAsk) {
  if (who.id !== 'member-1') throw new Refusal(404, 'no lecturer', 404)
  const { lecturerText } = state.staff
  return {
    id: 'lecturer-1',
    headPortraitPath: who.headPortraitPath,
    member: { fullName: who.fullName },
    lectureLevel: { name: '高级讲师' },
    ...lecturerText,
    totalCourseTime: 4650,
    averSatisfaction: 9280,
  }
}

function describe(ask: MemberAsk) {
  const { id, content, contentRich } = required(ask.body, 'id', 'content', 'contentRich')
  if (id !== 'lecturer-1' || ask.member.id !== 'member-1') throw new Fault('another lecturer')
  // Spreading counts whole code points, so an emoji that `length` would count as two counts as
  // one.
  if ([...content].length > 1000) throw new Fault('a description of more than 1000 characters')
  ask.state.staff.lecturerText = { content, contentRich }
  return {}
}

const api = '/api/v1/training'

export const lecturerRoutes: Route[] = [
  member('GET', `${api}/lecturer/mine`, mine),
  member('POST', `${api}/lecturer/remark-update`, describe),
  member('GET', `${api}/student/lecture-activity`, (ask) => paged(taught(ask, false), ask.query)),
  member('GET', `${api}/student/lecture-activity/history`, (ask) =>
    paged(taught(ask, true), ask.query),
  ),
]
