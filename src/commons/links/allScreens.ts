/** Adds the routes of all screens that a start doesn't show; the router hands it in. */
let load: () => Promise<void>
let arriving: Promise<void> | undefined
let areThere = false

export function screensArrive(loader: () => Promise<void>): void {
  load = loader
}

export const hasAllScreens = (): boolean => areThere

/** Resolves once every screen has its route. */
export function allScreens(): Promise<void> {
  arriving ??= load().then(
    () => {
      areThere = true
    },
    (error: unknown) => {
      arriving = undefined
      throw error
    },
  )
  return arriving
}
