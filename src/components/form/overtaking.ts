import { overtaken, stepsTaken } from '@/commons/screen/visits'

/** Does something that changes what screens show. One that was opened meanwhile may show the old state: it asks anew. */
export async function overtaking<T>(work: () => Promise<T>): Promise<T> {
  const begun = stepsTaken()
  try {
    return await work()
  } finally {
    if (stepsTaken() !== begun) overtaken.value++
  }
}

const busy = new Set<string>()

/** For what is sent without a form. Resolves with nothing where it is being done already, by an earlier tap. */
export async function oneAtATime<T>(key: string, work: () => Promise<T>): Promise<T | undefined> {
  if (busy.has(key)) return undefined
  busy.add(key)
  try {
    return await overtaking(work)
  } finally {
    busy.delete(key)
  }
}
