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
