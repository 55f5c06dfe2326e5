/*
 * Lets members turn credits and class hours into points, and shows their points ledger, exchange
 * rates, earning rules and grades. Type 0 stands for credits and 1 for class hours throughout, and
 * serves as the index into both the rates and a member's units. An exchange lowers the units
 * first, then adds the points to the ledger.
 */
import { changeBalance } from '../engagement'
import { type MemberAsk, type Route, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { GRADES } from '../profile'
import { aspects } from './rules'
import { changeUnits, unitsOf } from './units'

/** Points for one credit and for one class hour. */
const RATES = [2.5, 1]

/** Newcomers can exchange credits alone. */
const rateOf = ({ member: who }: MemberAsk, type: number) =>
  who.name === 'newcomer' && type === 1 ? undefined : RATES[type]

function exchange(ask: MemberAsk) {
  const form = required(ask.body, 'type', 'number')
  const [type, number] = [Number(form.type), Number(form.number)]
  const rate = rateOf(ask, type)
  // A missing rate also rules out types other than 0 and 1, so the index into the units is valid.
  // NaN, zero and negative numbers fail the second test.
  if (!rate || !(number > 0) || number > unitsOf(ask)[type]!)
    throw new Refusal(90001, 'not to be exchanged')
  // Four credits call changeUnits with -4 and 0, then earn 4 * 2.5 = 10 points.
  changeUnits(ask, type ? 0 : -number, type ? -number : 0)
  changeBalance(ask, {
    score: number * rate,
    ruleName: type ? '课时兑换积分' : '学分兑换积分',
    typeStr: '积分兑换',
  })
  return {}
}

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
    result: unitsOf(ask)[Number(required(ask.query, 'type').type)] ?? 0,
  })),
  member('POST', `${api}/integral-exchange`, exchange),
  member('GET', `${api}/integral`, () => aspects),
  member('GET', `${api}/integral/grade-list`, () =>
    GRADES.map(([gradeScore, gradeName]) => ({ gradeScore, gradeName, cover: '' })),
  ),
]
