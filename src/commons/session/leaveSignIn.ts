import { rootVm } from './setVm'

const SIGN_IN = /^\/(?:login|register|getpass|recognition|recognitionLogin|wechatLogin)\/?(?:\?|$)/i

export const isSignIn = (path: string): boolean => SIGN_IN.test(path)

const beneath = () => String(rootVm.$router.options?.history.state.back ?? '')

/** Some web views swallow a step back; nobody may wait for it for ever. */
const stepBack = (): Promise<boolean> =>
  new Promise((resolve) => {
    const { $router } = rootVm
    const stop = $router.afterEach(() => end(true))
    const timer = setTimeout(() => end(false), 1000)
    function end(isBack: boolean) {
      stop()
      clearTimeout(timer)
      resolve(isBack)
    }
    $router.back()
  })

/** Back to the personal centre, where a visitor's tap led to the sign-in. Tells whether it did. */
export async function returnToProfile(): Promise<boolean> {
  while (isSignIn(beneath())) if (!(await stepBack())) return false
  return /^\/home\/profile(?:\?|$)/.test(beneath()) && stepBack()
}

/** Goes on from a screen of the sign-in, so that Back leads to none of them again. */
export async function leaveSignIn(path: '/home' | '/login'): Promise<void> {
  while (isSignIn(beneath())) {
    const isThere = path === '/login' && beneath().startsWith(path)
    if (!(await stepBack())) break
    if (isThere) return
  }
  const { $router } = rootVm
  // Another one on top of it would take a Back that shows nothing. An address that was opened once more has
  // left a copy of its entry on the way.
  while (beneath() === path && (await stepBack()))
    if ($router.currentRoute.value.path === path) return
  await $router.replace(path)
}
