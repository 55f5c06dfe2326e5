import { store } from '@/store/store'
import { useAside } from '../status/useAside'
import { keepRule } from './lastRule'

/** When an item counts as done, and whether videos play at other speeds. */
export function useCourseRule(): void {
  useAside(async () => {
    if (store.state.study.course.courseRule) return
    await store.dispatch('getCourseRule')
    keepRule(store.state.study.course.courseRule!)
  })
}
