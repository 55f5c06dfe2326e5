import { type Id, type Listed, listOf } from './records'

/** So many ids fit into an address, which every server cuts somewhere. */
const MOST = 100

/** Asks about many records a part at a time. Parts before one that fails are done. */
export async function inParts<T>(
  ids: readonly Id[] | string,
  ask: (ids: string) => Promise<T>,
): Promise<T[]> {
  const all = typeof ids === 'string' ? ids.split(',') : ids
  const answers: T[] = []
  for (let from = 0; from < all.length; from += MOST) {
    answers.push(await ask(all.slice(from, from + MOST).join(',')))
  }
  return answers
}

/** The same for records: those of all parts in one list. */
export const listInParts = async <T>(
  ids: readonly Id[],
  ask: (ids: string) => Promise<Listed<T>>,
): Promise<T[]> => (await inParts(ids, ask)).flatMap(listOf<T>)
