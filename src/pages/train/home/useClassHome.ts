import { computed, ref, shallowRef } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import type { HttpFailure } from '@/commons/network/http'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { onReturn } from '@/components/view/onReturn'
import { latest } from '@/store/latest'
import { type Id, listOf } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import { rolesIn } from '@/store/train/class'
import type {
  ClassActivityItem,
  ClassNoticeRecord,
  ClassSign,
  ClassTodoItem,
} from '@/store/train/types'
import { useClass } from '../class/useClass'

/** Somebody who isn't in the class, or may not be. */
const STRANGERS = ['60110', '60111']
const isStranger = (failure: unknown) =>
  STRANGERS.includes(String((failure as HttpFailure).body?.errorCode))

type Hints = Record<number, unknown>

/** All that the page of a class shows. Each part stands by itself: one that fails leaves the others. */
export function useClassHome(classId: Id) {
  const { data, isClosed, load: loadClass } = useClass(() => classId)
  const status = ref<LoadStatus>('loading')
  const isLoading = ref(false)
  const said = rolesIn(store.state.class_store, classId)
  /** Nothing until it is known: a trainee can sign in at once. */
  const isStudent = ref(said.is_c_teacher || said.is_lecturer ? false : undefined)
  const redPointHint = shallowRef<Hints>({})
  const activityNoticeHint = shallowRef<Hints>({})
  const signing = shallowRef<ClassSign>()
  const soonSign = shallowRef<ClassSign>()
  const noFinishTask = ref<number>()
  const todoList = shallowRef<ClassTodoItem[]>([])
  const today = shallowRef<ClassActivityItem[]>()
  const forecast = shallowRef<ClassActivityItem[]>([])
  const noticeItems = shallowRef<ClassNoticeRecord[]>([])
  const uid = () => rootVm.global.currentUser?.id

  const isyugao = computed(() => today.value?.length === 0 && forecast.value.length > 0)
  const calendarList = computed(() => (isyugao.value ? forecast.value : (today.value ?? [])))

  const { dispatch } = store

  async function loadToday(): Promise<void> {
    // Around midnight an answer about the day before may come last.
    const isWanted = latest(today)
    const day = { id: classId, uid: uid(), time: Date.now() }
    const list = await dispatch('classSignupBusinessListAction', day)
    if (isWanted()) today.value = listOf(list)
  }

  const parts = (): Promise<void>[] => [
    loadClass().then(() => {}),
    dispatch('readClassRoles', classId).then((is) => void (isStudent.value = is)),
    dispatch('getRedPointHintAction', classId).then((hints) => {
      redPointHint.value = hints ?? {}
    }),
    dispatch('activityNoticeHintAction', classId).then((hints) => {
      activityNoticeHint.value = hints ?? {}
    }),
    dispatch('getProcessingSign', classId).then((page) => void (signing.value = listOf(page)[0])),
    dispatch('getSoonSign', classId).then((page) => void (soonSign.value = listOf(page)[0])),
    dispatch('getNotFinishNum', classId).then((count) => {
      noFinishTask.value = Number(count) || 0
    }),
    dispatch('getMyTasks', { id: classId, status: 2, page: 1, pageSize: 3 }).then((page) => {
      todoList.value = listOf(page)
    }),
    loadToday(),
    dispatch('activityForecast', { id: classId, uid: uid() }).then((list) => {
      forecast.value = listOf(list)
    }),
    dispatch('getNoticeAction', classId).then((page) => void (noticeItems.value = listOf(page))),
  ]

  async function init(isSilent = false): Promise<void> {
    const isLatest = latest(data)
    const isHere = staying()
    isLoading.value = true
    const results = await Promise.allSettled(parts())
    const { is_c_teacher, is_lecturer } = rolesIn(store.state.class_store, classId)
    // Whoever heads the class or teaches in it is no trainee, and has nothing to enrol for.
    const isStaff = is_c_teacher || is_lecturer
    const failures = results
      .flatMap((part) => (part.status === 'rejected' ? [part.reason as unknown] : []))
      .filter((failure) => !isStaff || !isStranger(failure))
    if (!isLatest()) return
    isLoading.value = false
    const [record] = results
    // Deleted while it was open: nothing of it can be done any more.
    if (record?.status === 'rejected' && statusAfter(record.reason) === 'gone') data.value = {}
    const isOutside = failures.some(isStranger)
    // Whoever comes too early to enrol stays here.
    if (isOutside && isHere()) {
      await dispatch('before_goto_class', { key: { id: classId, isReplace: true } })
    }
    if (!data.value.id) status.value = statusAfter(failures[0])
    // Ten requests that fail have one reason.
    else if (failures.length && !isOutside && !isSilent) await toastFailure(failures[0])
  }

  async function afterRead(): Promise<void> {
    const noticeIds = noticeItems.value.map(({ id }) => id).join(',')
    if (!noticeIds) return
    await dispatch('afterReadAction', { classId, noticeIds }).then(() => {
      activityNoticeHint.value = { ...activityNoticeHint.value, 8: undefined }
    }, toastFailure)
  }

  void init()
  onReturn(() => init(true))
  return {
    data,
    isClosed,
    status,
    isLoading,
    isStudent,
    redPointHint,
    activityNoticeHint,
    signing,
    soonSign,
    noFinishTask,
    todoList,
    today,
    isyugao,
    calendarList,
    noticeItems,
    init,
    afterRead,
  }
}
