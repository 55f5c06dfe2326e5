import { rootVm } from '@/commons/session/setVm'

/**
 * The returned test is true as long as the member stays on the present screen, whatever it notes in the query
 * of its address meanwhile.
 */
export function staying(): () => boolean {
  const path = () => rootVm.$router.currentRoute.value.path
  const here = path()
  return () => path() === here
}

/** To where the member came from, or home from a screen that opened first. */
export function leaveScreen(): void {
  const { $router } = rootVm
  if ($router.options.history.state.back) $router.back()
  else void $router.replace('/home')
}
