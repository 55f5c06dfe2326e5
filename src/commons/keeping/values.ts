import type { Row } from './rows'

/** An empty text is as good as none. */
const written = (value: unknown): string => JSON.stringify(value === '' ? null : (value ?? null))

export const isSame = (one: unknown, other: unknown): boolean => written(one) === written(other)

export const includes = (values: unknown[], value: unknown): boolean =>
  values.some((one) => isSame(one, value))

export const joined = (one: unknown[], other: unknown[]): unknown[] => [
  ...one,
  ...other.filter((value) => !includes(one, value)),
]

/** As it comes back from the device. */
export const plain = (value: unknown): unknown => JSON.parse(JSON.stringify(value ?? null))

/** The server hasn't confirmed what the member has here. */
export const isWaiting = ({ there, mine }: Row): boolean =>
  there.length !== 1 || !isSame(there[0], mine)
