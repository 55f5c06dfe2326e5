import type { Id } from './records'

/** The address of one record among those that stand at `url`. */
export const addressOf = (url: string, id: Id): string => `${url}/${encodeURIComponent(id)}`
