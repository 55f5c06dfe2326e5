import type { Id } from './records'

/** When the member has finished something here, such as a course or an exam, in ms. */
const times = new Map<string, number>()

export const noteFinished = (id: Id): void => void times.set(String(id), Date.now())
export const finishedAt = (id: Id): number | undefined => times.get(String(id))
