const PATIENCE = 10_000

/** Resolves once the phone's own room has taken a line. Most of its failures stay unheard. */
export const taken = (
  say: (said: () => void, refused: (reason?: unknown) => void) => void,
): Promise<void> =>
  new Promise((resolve, reject) => {
    const late = setTimeout(() => reject(new Error('no answer')), PATIENCE)
    const said = () => {
      clearTimeout(late)
      resolve()
    }
    say(said, reject)
  })
