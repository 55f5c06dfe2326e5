const KEY = 'startTarget'

/** Where a run was sent before the start screens came between; a reload among them doesn't lose it. */
export function rememberTarget(path: string): void {
  if (path !== '/' && path !== '/home') sessionStorage.setItem(KEY, path)
}

export const startTarget = (): string => sessionStorage.getItem(KEY) ?? '/home'

export const forgetTarget = (): void => sessionStorage.removeItem(KEY)
