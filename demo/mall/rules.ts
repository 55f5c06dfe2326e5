/*
 * Holds the table of what earns points and turns an event into a ledger entry. The same rules feed
 * the page members read and the scores booked, so text and amounts stay in step. An event's key
 * leads to its ledger wording and its score, and the daily cap is checked against the ledger
 * before anything is booked.
 */
import { type Purse, changeBalance } from '../engagement'
import { english, say } from '../english'

const rule = <Key extends string>(
  ruleKey: Key,
  ruleScore: number,
  ...rest: [string, string, string?, number?]
) => {
  // The texts stand around the numbers when shown. A rule without a second number gets 0 and an
  // empty third text.
  const [descFirst, descSecond, descThird = '', ruleNum = 0] = rest
  return { ruleKey, descFirst, descSecond, descThird, ruleScore, ruleNum }
}

const learning = [
  rule('finish_course', 5, '学完一门课程，获得', '积分'),
  rule('finish_subject', 10, '学完一个专题，获得', '积分'),
  rule('study_time', 2, '每天学习满 30 分钟，获得', '积分，每天最多', '积分', 4),
]
const testing = [
  rule('pass_exam', 5, '通过一场考试，获得', '积分'),
  rule('answer_research', 1, '提交一份调研问卷，获得', '积分'),
]
const community = [
  rule('bar_view_num', 3, '文章浏览量每达到', '次，获得', '积分', 100),
  rule('bar_answer', 1, '回答一个问题，获得', '积分，每天最多', '积分', 5),
  rule('bar_essence', 8, '内容被设为精华，获得', '积分'),
]

/** What the organisation gives points for, as members read it. */
export const aspects = [
  { aspectDesc: '学习', ruleList: learning },
  { aspectDesc: '考试与调研', ruleList: testing },
  { aspectDesc: '社区', ruleList: community },
]

/** How the ledger names what was earned. */
const lines = {
  finish_course: ['学完课程', 'Finished a course', '课程学习'],
  finish_subject: ['学完专题', 'Finished a subject', '专题学习'],
  pass_exam: ['通过考试', 'Passed an exam', '在线考试'],
  study_time: ['每日学习满 30 分钟', 'Studied for 30 minutes', '学习'],
  answer_research: ['提交调研问卷', 'Answered a survey', '调研问卷'],
  bar_answer: ['回答问题', 'Answered a question', '社区'],
  bar_essence: ['内容被设为精华', 'Wrote a featured post', '社区'],
} as const

/**
 * Only keys with ledger wording can be earned. bar_view_num has none, so its 100, a number of
 * views, can't be taken for a daily cap.
 */
export type Earning = keyof typeof lines

/**
 * Every key of lines has a rule in one of the three lists, which the non-null assertion relies on.
 */
const ruleOf = (key: Earning) =>
  [...learning, ...testing, ...community].find(({ ruleKey }) => ruleKey === key)!

/** The ledger's line for something that earned points; `name` says which course or exam. */
export function earned(key: Earning, name = '') {
  const [own, foreign, typeStr] = lines[key]
  const ruleName = name
    ? say(`${own}《${name}》`, `${foreign}: ${english[name] ?? name}`)
    : say(own, foreign)
  return { ruleName, score: ruleOf(key).ruleScore, typeStr }
}

/** Some rules give only so much a day. */
export function earn(purse: Purse, key: Earning, name?: string): void {
  const line = earned(key, name)
  // Local midnight in milliseconds, so the cap starts afresh with each local day.
  const today = new Date().setHours(0, 0, 0, 0)
  const had = purse.state.engagement.ledger
    .filter((one) => one.memberId === purse.member.id && one.createTime >= today)
    .filter(({ ruleName }) => ruleName === line.ruleName)
    .reduce((sum, { score }) => sum + score, 0)
  // 0 means no cap. study_time gives 2 with a cap of 4: the first two bookings pass, and the third
  // would make 6 and is silently dropped.
  const most = ruleOf(key).ruleNum || Infinity
  if (had + line.score <= most) changeBalance(purse, line)
}
