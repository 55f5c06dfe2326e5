/** Leaves a line about a failed request in the log. What the member hears of it is the caller's business. */
export async function logged<T>(what: string, ask: Promise<T>): Promise<T> {
  try {
    return await ask
  } catch (failure) {
    console.warn(`${what}:`, (failure as Error).message)
    throw failure
  }
}
