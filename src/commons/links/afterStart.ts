import { rootVm } from '../session/setVm'

const START_SCREENS = new Set(['/', '/prestart', '/startAD', '/guide'])

/**
 * Waits for the first screen behind the start screens. These lead on by themselves, and would take
 * away whatever opened over them.
 */
export function afterStart(): Promise<void> {
  const { $router } = rootVm
  return new Promise((resolve) => {
    if (!START_SCREENS.has($router.currentRoute.value.path)) return resolve()
    const stop = $router.afterEach((to, _from, failure) => {
      if (failure || START_SCREENS.has(to.path)) return
      stop()
      resolve()
    })
  })
}
