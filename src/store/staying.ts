import { rootVm } from '@/commons/setVm'

/** The returned test is true as long as the member stays on the present screen. */
export function staying(): () => boolean {
  const path = () => rootVm.$router.currentRoute.value.fullPath
  const here = path()
  return () => path() === here
}
