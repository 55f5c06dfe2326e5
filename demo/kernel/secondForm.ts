import { type Ask, Refusal } from './kernel'

/**
 * Back ends differ in how they write the same answer. This is the other way: lists stand by themselves
 * instead of in a page, and end after the first one where nobody asked for a size; filters are exact; `null`
 * stands for what is empty or gone, and no record has a field without a value; figures are texts, codes that
 * were texts are numbers; what has two names or places stands under its second one, and what another request
 * tells stands there alone.
 */
export function inSecondForm({ method, path, query }: Ask, answer: unknown): unknown {
  const address = `${method} ${path}`
  const rewrite = others.find(([wanted]) => wanted.test(address))?.[1]
  const asked = method === 'GET' ? onlyAsked(bare(answer), address, query) : bare(answer)
  const plain = otherwise(asked)
  if (!plain && NEVER_EMPTY.test(address)) throw new Refusal(NO_SUCH_THING, 'there is none')
  return rewrite && plain ? bare(rewrite(plain as Fields)) : plain
}

/** Refused where there is none, though one may just as well answer nothing. */
const NEVER_EMPTY = /\/integral-exchange-rule$/
const NO_SUCH_THING = 33012

const PAGE = 10
const SIZES = ['pageSize', 'size', 'limit', 'limitCount', 'start', 'ids']
/** Lists for which nobody can ask by pages. */
const WHOLE =
  /\/(home-module|course-category\/.*|competition-banner\/find|topic\/select|new-get-activity-business-list|weekall\/.*|dashboard\/.*)$/

/** Only what was asked for, and no more than a page of it. */
function onlyAsked(answer: unknown, address: string, query: Ask['query']): unknown {
  if (!Array.isArray(answer)) return answer
  const filters = Object.entries(query).filter(
    ([name, value]) => /([sS]tatus|^is[A-Z]\w*|required)$/.test(name) && /^\d$/.test(value),
  )
  const found = answer.filter((row) =>
    filters.every(([name, value]) => !isRecord(row) || `${row[name] ?? value}` === value),
  )
  const isWhole = WHOLE.test(address) || SIZES.some((name) => name in query)
  return isWhole ? found : found.slice(0, PAGE)
}

const isCode = (name: string) => /([sS]tatus|[tT]ype|^is[A-Z]\w*|required)$/.test(name)

const otherwise = (answer: unknown): unknown =>
  JSON.parse(JSON.stringify(answer ?? null), (name, value: unknown) => {
    if (typeof value === 'number') return `${value}`
    if (typeof value === 'string' && isCode(name) && /^\d$/.test(value)) return Number(value)
    const isInList = /^\d*$/.test(name)
    return value === null && !isInList ? undefined : value
  })

/** What is gone is told by its code alone, and where it has none by an empty answer. Files are just missing. */
export function refusedOtherwise({ path }: Ask, error: unknown): unknown {
  if (!(error instanceof Refusal) || error.status !== 404 || /\/files?\//.test(path)) return error
  return error.errorCode === 404 ? null : new Refusal(error.errorCode, error.message)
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
  isRight === undefined ? one : { ...one, type: Number(isRight) ? '0' : '1' },
)

const namedByMember = eachRecord(({ memberId, ...one }) =>
  isRecord(one.member) ? { ...one, member: { ...one.member, id: memberId } } : { ...one, memberId },
)

/** Told by their own request. */
const without = (...names: string[]): Rewrite =>
  eachRecord((one) =>
    Object.fromEntries(Object.entries(one).filter(([name]) => !names.includes(name))),
  )

const SINGLE_CHOICE = 1
const withNumberedChoices = eachRecord((one) =>
  Number((one.questionCopy as Fields | undefined)?.type) === SINGLE_CHOICE && one.answer !== ''
    ? { ...one, answer: Number(one.answer) }
    : one,
)

/** The time is left to the client's own clock. */
const withoutClock: Rewrite = ({ examRecord, ...exam }) => ({
  ...exam,
  examRecord: { ...(examRecord as Fields), currentTime: undefined },
})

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
  [
    /\/practice\/front\/enter-error$/,
    (paper) => without('isFavorite')(markedByType(paper) as Fields),
  ],
  [/\/practice\/front\/enter/, markedByType],
  [/\/exam\/front\/answer-record$/, withNumberedChoices],
  [/\/exam\/front\/user-record\//, withoutClock],
  [/\/exam\/front\/over-exam-time$/, nothing],
  [/\/aggregate-list$/, without('inventory')],
  [/^GET .*\/course-front$/, without('finishStatus')],
  [/\/ask-bar\/(expert|attention|topic)\//, expertAlone],
  [/\/ask-bar\/question\/new\//, ({ expert: _, ...post }) => post],
  [/^GET .*\/student\/class-student$/, namedByMember],
]
