/** A database that doesn't answer in this time is done without, until it does. */
export const DATABASE_PATIENCE = 1000
export const OPENING_PATIENCE = 3000

/** Resolves when the work is done, has failed, or takes longer than that. */
export function inTime(work: Promise<unknown>, patience: number): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, patience)
    const finish = () => (clearTimeout(timer), resolve())
    work.then(finish, finish)
  })
}
