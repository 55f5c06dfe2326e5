import { type Ref, computed, onActivated, onBeforeUnmount, onDeactivated, ref } from 'vue'
import { keepOpenClass } from './openClass'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import type { ClassRecord } from '@/store/train/types'

/** Nothing can be changed or taken part in any more. */
export const isClosedClass = ({ status }: ClassRecord): boolean => status === 7

/** The class that a screen is about: its record, and whether it is closed. */
export function useClass(id: () => Id) {
  const data: Ref<ClassRecord> = ref({})
  const isClosed = computed(() => isClosedClass(data.value))

  // A record that comes late must not open the class again that the member has left.
  let isShown = true
  const show = () => {
    if (!isShown) return
    store.commit('SET_OPEN_CLASS', id())
    if (sameId(data.value.id, id())) keepOpenClass(id(), data.value)
  }

  async function load(): Promise<ClassRecord> {
    const wanted = id()
    const found = await store.dispatch('classDetailsInitAction', wanted)
    if (sameId(wanted, id())) {
      data.value = { ...found, id: wanted }
      show()
    }
    return found
  }

  show()
  onActivated(() => {
    isShown = true
    show()
  })
  const hide = () => (isShown = false)
  onDeactivated(hide)
  onBeforeUnmount(hide)
  return { data, isClosed, load }
}
