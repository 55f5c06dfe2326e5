import { rootVm } from '../session/setVm'
import { isStartScreen } from '../session/startTarget'

/**
 * Waits for the first screen behind the start screens. These lead on by themselves, and would take
 * away whatever opened over them.
 */
export function afterStart(): Promise<void> {
  const { $router } = rootVm
  return new Promise((resolve) => {
    if (!isStartScreen($router.currentRoute.value.path)) return resolve()
    const stop = $router.afterEach((to, _from, failure) => {
      if (failure || isStartScreen(to.path)) return
      stop()
      resolve()
    })
  })
}
