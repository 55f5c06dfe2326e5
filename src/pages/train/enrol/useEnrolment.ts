import { computed, onBeforeUnmount, ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { HttpFailure } from '@/commons/network/http'
import { HeldBack, messageBox, toast } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useNow } from '@/commons/screen/useNow'
import { knownMemberId } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { useKeptForm } from '@/components/form/useKeptForm'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { type Id, listOf } from '@/store/records'
import { settled } from '@/store/settled'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { ClassActivityItem, ClassFront, ClassStudent } from '@/store/train/types'
import { useClass } from '../class/useClass'

const REASON_MISSING = '60106'

/** 0 may enrol, 1 waits for the head teacher, 3 refused, 5 too early. */
export type Enrolled = 0 | 1 | 3 | 5

/** A class that the member isn't in yet, and how their enrolment stands. */
export function useEnrolment(classId: Id) {
  const router = useRouter()
  const isHere = staying()
  const isByCode = useRoute().query.from === 'code'
  const now = useNow()
  const { data, load: loadClass } = useClass(() => classId)
  const status = ref<LoadStatus>('loadingDetail')
  const front = shallowRef<ClassFront>()
  const student = shallowRef<ClassStudent | null>()
  const { answer: classActivity } = useAside<ClassActivityItem[]>(async () => {
    const uid = await knownMemberId()
    return listOf(await store.dispatch('classSignupBusinessListAction', { id: classId, uid }))
  })
  const { form, isSending, send } = useKeptForm('class enrolment', () => [classId], {
    registerReason: '',
  })
  const asksReason = ref(false)

  /** The phone's clock may be wrong, and enrolment opens by the server's. */
  let clockError = 0
  const serverNow = () => now.value + clockError

  /** Nothing is offered before it is known: a second enrolment would push the first one back. */
  const isSiguped = computed<Enrolled | undefined>(() => {
    if (!front.value || student.value === undefined) return undefined
    const state = student.value?.status
    // The class itself is about to open.
    if (state === 2) return undefined
    if (state === 1 || state === 3) return state
    return serverNow() < (front.value.registerStartTime ?? 0) ? 5 : 0
  })
  const isSigupEnd = computed(
    () => Boolean(front.value?.registerEndTime) && serverNow() > front.value!.registerEndTime!,
  )

  /** Its gate may not know yet that the member is in, and would lead back here. */
  const toClass = () =>
    router.replace({
      name: 'classDetails',
      params: { id: String(classId) },
      state: { isEnrolled: true },
    })

  async function readOwn(): Promise<ClassStudent | undefined> {
    await knownMemberId()
    return store.dispatch('signStatus', { classId, value: rootVm.global })
  }
  async function readState(): Promise<void> {
    const isLatest = latest(student)
    const [found, own] = await Promise.all([
      store.dispatch('classSignupGetSignUpInfoAction', classId),
      readOwn(),
    ])
    // Whoever has enrolled meanwhile isn't shown how it stood before.
    if (!isLatest()) return
    clockError = found.currentTime ? found.currentTime - Date.now() : 0
    front.value = found
    student.value = own ?? null
    if (student.value?.status === 2 && isHere()) await toClass()
  }

  async function load(): Promise<void> {
    status.value = 'loadingDetail'
    try {
      await Promise.all([loadClass(), readState()])
    } catch (failure) {
      status.value = statusAfter(failure)
    }
  }

  /** Only some classes want to know why, and one that does may say so only now. */
  async function submitData(): Promise<void> {
    if (isSending.value) return
    if (front.value?.registerReasonRequired) asksReason.value = true
    else await enrol()
  }

  async function enrol(): Promise<void> {
    const { needExam, signSuc, notPassSign, needSignReason, notExceed200 } =
      texts.trainStrings.signup.msg
    const isSent = await send(async ({ registerReason }) => {
      if (asksReason.value && !registerReason.trim()) {
        throw new HeldBack(needSignReason + notExceed200)
      }
      const memberId = rootVm.global.currentUser?.id
      const unsaid = isByCode ? texts.trainStrings.reslist.qrcode : ''
      const enrolment = { memberId, classId, registerReason: registerReason.trim() || unsaid }
      const isEnrolled = async () => {
        await readState()
        return [1, 2].includes(student.value?.status ?? 0)
      }
      await settled(() => store.dispatch('classSignupPostDataAction', enrolment), isEnrolled).catch(
        (failure: HttpFailure) => {
          if (String(failure.body?.errorCode) === REASON_MISSING) asksReason.value = true
          throw failure
        },
      )
    }, texts.trainStrings.more.unsent)
    // It may wait for a review now; or it was taken although nobody heard of it, or the places have gone.
    if (isSent) {
      student.value = undefined
      status.value = 'loadingDetail'
    }
    await readState().catch((failure) => (status.value = statusAfter(failure)))
    const state = student.value?.status
    if (isSent || state === 1 || state === 2) asksReason.value = false
    if (isSent) void toast(state === 1 ? needExam : state === 3 ? notPassSign : signSuc)
  }

  function nopass(): void {
    const { refuseReason, msg } = texts.trainStrings.signup
    const reason = student.value?.auditReason
    const message = reason ? `${refuseReason}：${reason}` : msg.notPassSign
    void messageBox({ title: msg.title, message })
  }

  let asking: ReturnType<typeof setTimeout> | undefined
  /** The head teacher may have decided while the member did something else. */
  function askAgain(): void {
    // Several events tell of one return.
    clearTimeout(asking)
    asking = setTimeout(() => {
      if (!document.hidden && student.value?.status === 1) void readState().catch(() => {})
    })
  }
  document.addEventListener('visibilitychange', askAgain)
  // The network may come back after the member.
  onReturn(askAgain)
  onBeforeUnmount(() => document.removeEventListener('visibilitychange', askAgain))

  void load()
  return {
    data,
    status,
    front,
    classActivity,
    isSiguped,
    isSigupEnd,
    form,
    asksReason,
    isSending,
    load,
    submitData,
    enrol,
    nopass,
  }
}
