import { useRoute, useRouter } from 'vue-router'
import { store } from '@/store/store'
import { type Id, sameId } from '@/store/records'

/** Who teaches and who heads the class, in its own discussion; elsewhere nobody does. */
export function useClassRoles() {
  const router = useRouter()
  const { back } = router.options.history.state
  const isClass =
    useRoute().name === 'classDiscuss' ||
    (typeof back === 'string' && router.resolve(back).name === 'classDiscuss')
  const isIn = (list: 'teacherList' | 'banzhurenList') => (id: Id | undefined) =>
    isClass && store.state.train[list].some((one) => sameId(one, id))

  return { isTeacher: isIn('teacherList'), isBanzhuren: isIn('banzhurenList') }
}
