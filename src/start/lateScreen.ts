import { NavigationFailureType, type Router, isNavigationFailure } from 'vue-router'
import { toast } from '../commons/screen/feedback'
import { texts } from '../i18n'

const PATIENCE = 10_000

/** Says so when a screen keeps the member waiting: a dead line gives neither an answer nor an error. */
export function followLateScreens(router: Router): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  const say = () => void toast(texts.commonsStrings.wifiSlowSpeed).catch(() => {})
  const arrive = () => clearTimeout(timer)
  router.beforeEach(() => {
    arrive()
    timer = setTimeout(say, PATIENCE)
  })
  router.afterEach((_to, _from, failure) => {
    // Another screen has taken its place, and may keep them waiting.
    if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) arrive()
  })
  router.onError(arrive)
}
