/*
 * Loads the groups of a class and the people without one, then the members of a group when its
 * section is opened. One section is open at a time, by number, and the members are kept by group
 * id, so opening a section again shows the known ones while they are fetched anew. A search by
 * name runs beside this with its own paged list.
 */
import { computed, onBeforeUnmount, reactive, ref, shallowRef } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { usePagedList } from '@/components/list/usePagedList'
import { ifAny } from '@/store/existing'
import { allPages } from '@/store/allPages'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { ClassGroup, Classmate } from '@/store/train/types'

/**
 * Neither field set means that the members are still on their way.
 */
type Members = { people?: Classmate[]; failed?: boolean }

/** Who is in the class, by group. */
export function useRoster(classId: Id) {
  const status = ref<LoadStatus>('loading')
  const traineeGroup = shallowRef<ClassGroup[]>([])
  const otherGroup = shallowRef<Classmate[]>([])
  /** By group: a reply that comes late fills its own one. */
  const members = reactive(new Map<string, Members>())
  /** The number of the open section; 0 is the one without a group. */
  const isItemActive = ref<number>()
  const isLoading = ref(false)

  const isEmpty = computed(() => !traineeGroup.value.length && !otherGroup.value.length)

  async function load(): Promise<void> {
    isLoading.value = true
    status.value = 'loading'
    try {
      // The two requests run side by side, and a failure that reaches Promise.all leaves both
      // earlier lists as they were.
      const [groups, others] = await Promise.all([
        ifAny(allPages((wanted) => store.dispatch('getClassBookGroup', { classId, ...wanted }))),
        allPages((wanted) => store.dispatch('getClassBookUngroup', { classId, ...wanted })),
      ])
      traineeGroup.value = groups ?? []
      otherGroup.value = others
      status.value = 'notDatas'
      // Sections count groups from 1, so number 3 is index 2. Both 0 and no open section give
      // index -1, which finds no group.
      const open = traineeGroup.value[(isItemActive.value ?? 0) - 1]
      if (open) void loadGroup(open.id)
    } catch (failure) {
      status.value = statusAfter(failure)
      if (!isEmpty.value) void toastFailure(failure)
    } finally {
      isLoading.value = false
    }
  }

  async function loadGroup(groupId: Id): Promise<void> {
    const known = members.get(String(groupId))
    // Known people stay in place during a new request, and also after it fails; a group is marked
    // failed only if it had none.
    if (!known?.people) members.set(String(groupId), {})
    const people = await allPages((wanted) =>
      store.dispatch('getClassBook', { classId, groupId, ...wanted }),
    ).catch(() => undefined)
    if (people) members.set(String(groupId), { people })
    else if (!known?.people) members.set(String(groupId), { failed: true })
  }

  function toggleBox(number: number, groupId?: Id): void {
    const isOpening = isItemActive.value !== number
    // Pressing the open section closes it, and nothing is loaded then.
    isItemActive.value = isOpening ? number : undefined
    if (isOpening && groupId !== undefined) void loadGroup(groupId)
  }

  const name = ref('')
  const found = usePagedList<Classmate>({
    pageSize: 20,
    // The name is read when a page is asked for, so restart searches for the latest text.
    ask: (wanted) => store.dispatch('getClassBook', { classId, fullName: name.value, ...wanted }),
  })
  let waiting: ReturnType<typeof setTimeout> | undefined
  onBeforeUnmount(() => clearTimeout(waiting))

  /** Each letter asks anew, once the finger rests. */
  function searchEthnicity(text: string): void {
    name.value = text.trim()
    clearTimeout(waiting)
    // Clearing the text cancels the pending search and starts no new one.
    if (name.value) waiting = setTimeout(found.restart, 250)
  }

  void load()
  return {
    status,
    isLoading,
    isEmpty,
    traineeGroup,
    otherGroup,
    members,
    isItemActive,
    name,
    found,
    load,
    loadGroup,
    toggleBox,
    searchEthnicity,
  }
}
