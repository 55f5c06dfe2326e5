const KEY = 'startTarget'

const START_SCREENS = new Set(['/', '/prestart', '/startAD', '/guide'])

/** Those screens lead on by themselves. */
export const isStartScreen = (path: string): boolean => START_SCREENS.has(path)

/** Where a run was sent before the start screens came between; a reload among them doesn't lose it. */
export function rememberTarget(path: string): void {
  if (path !== '/home' && !isStartScreen(path)) sessionStorage.setItem(KEY, path)
}

export function startTarget(isSignedIn: boolean): string {
  const target = sessionStorage.getItem(KEY) ?? '/home'
  return isSignedIn && target === '/login' ? '/home' : target
}

export const forgetTarget = (): void => sessionStorage.removeItem(KEY)
