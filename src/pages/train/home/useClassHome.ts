import { computed, ref } from 'vue'
import { useRouter } from 'vue-router'
import { toastFailure } from '@/commons/screen/feedback'
import { knownMemberId } from '@/commons/session/memberKnown'
import type { HttpFailure } from '@/commons/network/http'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { latest } from '@/store/latest'
import { type Id, type Listed, listOf } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import { isTraineeIn } from '@/store/train/classRoles'
import type { ClassActivityItem, ClassNoticeRecord, ClassTodoItem } from '@/store/train/types'
import { useClass } from '../class/useClass'
import { useSignings } from './useSignings'

/** Somebody who isn't in the class, or may not be. */
const STRANGERS = ['60110', '60111']
const isStranger = (failure: unknown) =>
  STRANGERS.includes(String((failure as HttpFailure).body?.errorCode))

type Hints = Record<number, unknown> | null

/** All that the page of a class shows. Each part stands by itself: one that is missing leaves the others. */
export function useClassHome(classId: Id) {
  const { dispatch } = store
  const { data, isClosed, load: loadClass } = useClass(() => classId)
  const status = ref<LoadStatus>('loading')
  const isLoading = ref(false)
  const asides: (() => Promise<void>)[] = []

  function part<T>(ask: () => Promise<T>) {
    const aside = useAside(ask, { afterBack: true })
    asides.push(aside.load)
    return aside
  }
  const own = async () => ({ id: classId, uid: await knownMemberId() })
  const list = <T>(ask: () => Promise<Listed<T>>) => part(async () => listOf(await ask())).answer

  const known = () => isTraineeIn(store.state.class_store, classId)
  /** Whoever heads the class or teaches in it is no trainee, and has nothing to enrol for. */
  const isStaff = () => known() === false
  const router = useRouter()
  const isHere = staying()
  /** Most of a class is kept from strangers. Whoever has just enrolled may still count as one. */
  function toEnrolment(): void {
    if (isHere() && !window.history.state?.isEnrolled)
      void router.replace({ name: 'signup', params: { id: String(classId) } })
  }
  const role = part(async () => {
    const isTrainee = await dispatch('readClassRoles', classId).catch((failure) => {
      if (isStranger(failure)) return false
      throw failure
    })
    if (!isTrainee && !isStaff()) toEnrolment()
    return isTrainee
  }).answer
  /** Nothing until it is known: a trainee can sign in at once. */
  const isStudent = computed(() => role.value ?? known())

  const hints = (name: 'getRedPointHintAction' | 'activityNoticeHintAction') =>
    part<Hints>(() => dispatch(name, classId)).answer
  const redPointHint = hints('getRedPointHintAction')
  const activityNoticeHint = hints('activityNoticeHintAction')
  const signings = useSignings(classId, part)
  const noFinishTask = part(
    async () => Number(await dispatch('getNotFinishNum', classId)) || 0,
  ).answer
  const todoList = list<ClassTodoItem>(() =>
    dispatch('getMyTasks', { id: classId, status: 2, page: 1, pageSize: 3 }),
  )
  const today = list<ClassActivityItem>(async () =>
    dispatch('classSignupBusinessListAction', { ...(await own()), time: signings.serverNow.value }),
  )
  const forecast = list<ClassActivityItem>(async () => dispatch('activityForecast', await own()))
  const noticeItems = list<ClassNoticeRecord>(() => dispatch('getNoticeAction', classId))

  const isyugao = computed(() => today.value?.length === 0 && Boolean(forecast.value?.length))
  const calendarList = computed(() => (isyugao.value ? forecast.value : today.value) ?? [])

  async function load(isSilent: boolean): Promise<void> {
    const isLatest = latest(data)
    isLoading.value = true
    try {
      await loadClass()
    } catch (failure) {
      if (!isLatest()) return
      status.value = statusAfter(failure)
      // Deleted while it was open: nothing of it can be done any more.
      if (status.value === 'gone') data.value = {}
      else if (data.value.id && !isSilent) void toastFailure(failure)
    } finally {
      if (isLatest()) isLoading.value = false
    }
  }

  /** Brings all of it up to date. */
  async function init(isSilent = false): Promise<void> {
    await Promise.all([load(isSilent), ...asides.map((ask) => ask())])
  }

  async function afterRead(): Promise<void> {
    const noticeIds = noticeItems.value?.map(({ id }) => id).join(',')
    if (!noticeIds) return
    await dispatch('afterReadAction', { classId, noticeIds }).then(() => {
      activityNoticeHint.value = { ...activityNoticeHint.value, 8: undefined }
    }, toastFailure)
  }

  void load(true)
  onReturn(() => load(true))
  return {
    data,
    isClosed,
    status,
    isLoading,
    isStudent,
    redPointHint,
    activityNoticeHint,
    ...signings,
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
