/** By what competitions, their stages, entries and score sheets are told apart. */
const CODES = new Set(
  `currentStatus fileType haveClick isFinish isLast isShowScore jurySys publishClient required requireAudience
  requireRegist result review reviewStatus scoreLimit status type uploadWorksLimit`.split(/\s+/),
)

/** The reply with its codes as numbers, at any depth: as a text, even a 0 would count as set. */
export function coded<T>(reply: T): T {
  if (typeof reply !== 'object' || reply === null) return reply
  if (Array.isArray(reply)) return reply.map(coded) as T
  const fields = Object.entries(reply).map(([name, value]) => {
    const isCode = CODES.has(name) && typeof value === 'string' && value !== ''
    return [name, isCode ? Number(value) : coded<unknown>(value)]
  })
  return Object.fromEntries(fields) as T
}
