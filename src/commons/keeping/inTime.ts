/** A database that doesn't answer in this time is done without, until it does. */
export const DATABASE_PATIENCE = 1000
export const OPENING_PATIENCE = 3000

/** Who has waited for it in vain once doesn't wait as long again, until it answers. */
const SHORT = 100
let isSilent = false

export const patienceNow = (usual: number): number => (isSilent ? SHORT : usual)
export const isDatabaseSilent = (): boolean => isSilent
export const noteSilence = (isNow: boolean): void => void (isSilent = isNow)

/** Resolves when the work is done, has failed, or takes longer than that. */
export function inTime(work: Promise<unknown>, patience: number): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, patience)
    const finish = () => (clearTimeout(timer), resolve())
    work.then(finish, finish)
  })
}
