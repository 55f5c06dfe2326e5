import { changeBalance } from '../engagement'
import { type MemberAsk, type Route, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { GRADES } from '../profile'

/** Points for one credit and for one class hour. */
const RATES = [2.5, 1]

/** What members can still exchange: credits and class hours. */
const UNITS: Record<string, [number, number]> = { 'member-1': [12, 36], 'member-2': [3, 0] }

export const createUnits = () => new Map(Object.entries(UNITS).map(([id, own]) => [id, [...own]]))

const unitsOf = ({ member: who, state }: MemberAsk, type: number) =>
  state.mall.units.get(who.id)?.[type] ?? 0

/** Newcomers can exchange credits alone. */
const rateOf = ({ member: who }: MemberAsk, type: number) =>
  who.name === 'newcomer' && type === 1 ? undefined : RATES[type]

function exchange(ask: MemberAsk) {
  const form = required(ask.body, 'type', 'number')
  const [type, number] = [Number(form.type), Number(form.number)]
  const rate = rateOf(ask, type)
  const units = unitsOf(ask, type)
  if (!rate || !(number > 0) || number > units) throw new Refusal(90001, 'not to be exchanged')
  const { units: all } = ask.state.mall
  all.set(
    ask.member.id,
    [0, 1].map((one) => unitsOf(ask, one) - (one === type ? number : 0)),
  )
  changeBalance(ask, {
    score: number * rate,
    ruleName: type ? '课时兑换积分' : '学分兑换积分',
    typeStr: '积分兑换',
  })
  return {}
}

const rule = (ruleKey: string, ruleScore: number, ...rest: [string, string, string?, number?]) => {
  const [descFirst, descSecond, descThird = '', ruleNum = 0] = rest
  return { ruleKey, descFirst, descSecond, descThird, ruleScore, ruleNum }
}

const aspects = [
  {
    aspectDesc: '学习',
    ruleList: [
      rule('finish_course', 5, '学完一门课程，获得', '积分'),
      rule('finish_subject', 10, '学完一个专题，获得', '积分'),
      rule('study_time', 2, '每天学习满 30 分钟，获得', '积分，每天最多', '积分', 4),
    ],
  },
  {
    aspectDesc: '考试与调研',
    ruleList: [
      rule('pass_exam', 5, '通过一场考试，获得', '积分'),
      rule('answer_research', 1, '提交一份调研问卷，获得', '积分'),
    ],
  },
  {
    aspectDesc: '社区',
    ruleList: [
      rule('bar_view_num', 3, '文章浏览量每达到', '次，获得', '积分', 100),
      rule('bar_answer', 1, '回答一个问题，获得', '积分，每天最多', '积分', 5),
      rule('bar_essence', 8, '内容被设为精华，获得', '积分'),
    ],
  },
]

const api = '/api/v1/system'

export const pointsRoutes: Route[] = [
  member('GET', `${api}/integral-detail/person-list`, (ask) => {
    const own = ask.state.engagement.ledger.filter(({ memberId }) => memberId === ask.member.id)
    const rows = own.map(({ memberId: _, balance, ...row }) => ({
      ...row,
      availableScore: balance,
    }))
    return paged(rows, ask.query)
  }),
  member('GET', `${api}/integral-exchange-rule`, (ask) => {
    const integral = rateOf(ask, Number(required(ask.query, 'type').type))
    return integral ? { integral } : undefined
  }),
  member('GET', `${api}/integral-exchange/available`, (ask) => ({
    result: unitsOf(ask, Number(required(ask.query, 'type').type)),
  })),
  member('POST', `${api}/integral-exchange`, exchange),
  member('GET', `${api}/integral`, () => aspects),
  member('GET', `${api}/integral/grade-list`, () =>
    GRADES.map(([gradeScore, gradeName]) => ({ gradeScore, gradeName, cover: '' })),
  ),
]
