import { type Router, useRouter } from 'vue-router'
import { stepBack } from './stepBack'

/** Leaves the screen: to where the member came from, or home from a screen that opened first. */
export function useGoBack(): () => void {
  const router = useRouter()
  return () => leave(router)
}

export function leave(router: Router): void {
  if (router.options.history.state.back) stepBack(router)
  else void router.replace('/home')
}
