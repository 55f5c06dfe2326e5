/**
 * Back ends differ in how they write the same answer. This is the other way: lists stand by themselves
 * instead of in a page, `null` stands for what is empty, and some fields have their second name.
 */
export function inSecondForm(path: string, answer: unknown): unknown {
  const [, rename] = renamed.find(([end]) => path.includes(end)) ?? []
  const named = rename && answer ? rename(answer as Fields) : answer
  const plain = isPage(named) ? named.items : named
  return isEmpty(plain) ? null : plain
}

type Fields = Record<string, unknown>

const isPage = (answer: unknown): answer is { items: unknown[] } =>
  Array.isArray((answer as { items?: unknown } | undefined)?.items) &&
  Object.keys(answer as object).every((name) => name === 'items' || name === 'recordCount')

const isEmpty = (answer: unknown) =>
  answer === undefined || (typeof answer === 'object' && !Object.keys(answer ?? {}).length)

const renamed: [path: string, rename: (answer: Fields) => unknown][] = [
  ['/class-student/getAuditInfo', (classStudent) => ({ classStudent })],
  [
    '/game-section/front/enter',
    ({ questions, ...play }) => ({ ...play, questionsList: questions }),
  ],
  ['/course-total/finish-count-my', (own) => [own]],
]
