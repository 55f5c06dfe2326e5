import { overtaken, stepsTaken } from '@/commons/screen/visits'

/** Does something after which a screen that was opened meanwhile reads its state anew: it knew the old one. */
export async function overtaking<T>(work: () => Promise<T>): Promise<T> {
  const begun = stepsTaken()
  try {
    return await work()
  } finally {
    if (stepsTaken() !== begun) overtaken.value++
  }
}
