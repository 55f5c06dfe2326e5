/**
 * Back ends differ in how they write the same answer. This is the other way: lists stand by themselves
 * instead of in a page, `null` stands for what is empty, figures are texts, and what has two names or places
 * stands under its second one.
 */
export function inSecondForm(method: string, path: string, answer: unknown): unknown {
  const address = `${method} ${path}`
  const rewrite = others.find(([wanted]) => wanted.test(address))?.[1]
  return rewrite && answer ? bare(rewrite(bare(answer) as Fields)) : bare(answer)
}

type Fields = Record<string, unknown>
type Rewrite = (answer: Fields) => unknown

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isPage = (answer: Fields): answer is { items: unknown[] } =>
  Array.isArray(answer.items) &&
  Object.keys(answer).every((name) => name === 'items' || name === 'recordCount')

const isEmpty = (answer: unknown) =>
  answer === undefined || (typeof answer === 'object' && !Object.keys(answer ?? {}).length)

function bare(answer: unknown): unknown {
  const plain = isRecord(answer) && isPage(answer) ? answer.items : answer
  return isEmpty(plain) ? null : plain
}

/** Each record within an answer, from the inside out. */
const eachRecord =
  (rewrite: Rewrite): Rewrite =>
  (answer) =>
    JSON.parse(JSON.stringify(answer), (_, value: unknown) =>
      isRecord(value) ? rewrite(value) : value,
    )

/** Told by its own id alone. */
const expertAlone = eachRecord((one) => {
  if (!('expertTopics' in one) || !isRecord(one.member)) return one
  const { id: _, ...member } = one.member
  return { ...one, member }
})

const markedByType = eachRecord(({ isRight, ...one }) =>
  isRight === undefined ? one : { ...one, type: isRight ? '0' : '1' },
)

const namedByMember = eachRecord(({ memberId, ...one }) =>
  isRecord(one.member) ? { ...one, member: { ...one.member, id: memberId } } : { ...one, memberId },
)

const SINGLE_CHOICE = 1
const withTextFigures = eachRecord((one) =>
  Object.fromEntries(
    Object.entries(one).map(([name, value]) => [
      name,
      typeof value === 'number' ? String(value) : value,
    ]),
  ),
)
const CODES = ['status', 'source', 'prizeType', 'sureflag', 'expressType']
const withTextCodes = eachRecord((one) =>
  Object.fromEntries(
    Object.entries(one).map(([name, value]) => [name, CODES.includes(name) ? `${value}` : value]),
  ),
)
const withNumberedChoices = eachRecord((one) =>
  (one.questionCopy as Fields | undefined)?.type === SINGLE_CHOICE && one.answer !== ''
    ? { ...one, answer: Number(one.answer) }
    : one,
)

/** The time is left to the client's own clock. */
const withoutClock: Rewrite = ({ examRecord, ...exam }) =>
  withTextFigures({ ...exam, examRecord: { ...(examRecord as Fields), currentTime: undefined } })

/** What was done can only be seen by asking. */
const nothing = () => null

const others: [address: RegExp, rewrite: Rewrite][] = [
  [/getAuditInfo$/, (classStudent) => ({ classStudent })],
  [/^POST .*\/class-student\/register$/, nothing],
  [/^POST .*\/mall\/order-front$/, nothing],
  [/\/lottery-activity\/lottery$/, nothing],
  [
    /\/game-section\/front\/enter$/,
    ({ questions, ...play }) => ({ ...play, questionsList: questions }),
  ],
  [/\/game-section\/front\/review$/, ({ questions }) => questions],
  [/\/(finish-count-my|study-time-my|getIntegralRank|my-rank)$/, (own) => [own]],
  [/\/practice\/front\/enter/, markedByType],
  [/\/exam\/front\/answer-record$/, withNumberedChoices],
  [/\/exam\/front\/user-record\//, withoutClock],
  [/\/exam\/front\/over-exam-time$/, nothing],
  [/^GET .*\/exam\/exam\/front\//, withTextFigures],
  [/^GET .*\/(order-front|lottery-record)\//, withTextCodes],
  [/\/ask-bar\/(expert|attention|topic)\//, expertAlone],
  [/^GET .*\/student\/class-student$/, namedByMember],
]
