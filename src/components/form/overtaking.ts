import { overtaken, stepsTaken } from '@/commons/screen/visits'

/** What is being brought up to date, by how to ask for it once more. */
const renewals = new Set<() => unknown>()

/** For an answer that takes the place of what is shown. What the member does meanwhile isn't in it: `again` asks anew. */
export function renewing<T>(answer: Promise<T>, again: () => unknown): Promise<T> {
  renewals.add(again)
  return answer.finally(() => renewals.delete(again))
}

/** Does something that changes what screens show. One that was opened meanwhile may show the old state: it asks anew. */
export async function overtaking<T>(work: () => Promise<T>): Promise<T> {
  const askedBefore = [...renewals]
  const begun = stepsTaken()
  try {
    return await work()
  } finally {
    // Many a screen asks by itself after a change: it comes first, and nothing is asked for twice.
    for (const again of askedBefore) if (renewals.has(again)) setTimeout(again)
    if (stepsTaken() !== begun) overtaken.value++
  }
}

const busy = new Set<string>()

/** For what is sent without a form. Resolves with nothing where it is being done already, by an earlier tap. */
export async function oneAtATime<T>(key: string, work: () => Promise<T>): Promise<T | undefined> {
  if (busy.has(key)) return undefined
  busy.add(key)
  return overtaking(work).finally(() => busy.delete(key))
}
