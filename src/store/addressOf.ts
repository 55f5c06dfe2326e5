import type { Id } from './records'

/** The address of one record among those that stand at `url`, which ends with a slash or without one. */
export const addressOf = (url: string, id: Id): string =>
  `${url.replace(/\/$/, '')}/${encodeURIComponent(id)}`
