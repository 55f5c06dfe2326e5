import { useRouter } from 'vue-router'

/** Leaves the screen: to where the member came from, or home from a screen that opened first. */
export function useGoBack(): () => void {
  const router = useRouter()
  return () => {
    if (router.options.history.state.back) router.back()
    else void router.replace('/home')
  }
}
