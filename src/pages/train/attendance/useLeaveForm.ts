/*
 * Keeps the leave form together with the sign-ins it can cover, and sends one request for those
 * that are ticked. `open` loads the list and gives the form up, calling `asked`, where a leave
 * already stands; `submit` checks the entries, has them confirmed and sends them. A change of
 * `form.endTime` restarts the list, and `signDataList` and `ticked` follow from its items and the
 * form.
 */
import { computed, watch } from 'vue'
import { messageBox, toast } from '@/commons/screen/feedback'
import { usePagedList } from '@/components/list/usePagedList'
import { useKeptForm } from '@/components/form/useKeptForm'
import { texts } from '@/i18n'
import { allPages } from '@/store/allPages'
import { masked } from '@/store/masked'
import { type Id, sameId } from '@/store/records'
import { settled } from '@/store/settled'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { ClassSign, ClassSignDetail } from '@/store/train/types'

interface Wanted {
  classId: Id
  /** The sign-in that the member came from. */
  signId: Id
  start: number
  /** The leave has been asked for already, perhaps just before the app was closed. */
  asked: (detail: ClassSignDetail) => unknown
}

/** Asks for one leave from several sign-ins of a class. */
export function useLeaveForm({ classId, signId, start, asked }: Wanted) {
  const { form, status, isSending, discard, send } = useKeptForm(
    'class leave',
    () => [classId, signId],
    {
      endTime: 0,
      chosen: [String(signId)],
      reason: '',
    },
  )

  /** All that the leave may cover: what is ticked further down is asked for, too. */
  const list = usePagedList<ClassSign>({
    pageSize: Infinity,
    // An `endTime` of 0 means that none is chosen yet, and it is then left out of the request.
    ask: () =>
      allPages((wanted) =>
        store.dispatch('getSignListFn', {
          classId,
          ...wanted,
          startTime: start,
          ...(form.endTime && { endTime: form.endTime }),
        }),
      ),
  })

  // Status 1 is a leave asked for and 2 one that was granted; after a refusal, 3, the sign-in is
  // free again.
  const hasLeave = ({ leaveStatus }: ClassSignDetail) => [1, 2].includes(leaveStatus!)
  const isFree = ({ classSignDetail: own }: ClassSign) => !own || !(own.signTime || hasLeave(own))
  // Both ends count, and only the start of a sign-in is compared: with `start` 100 and `endTime`
  // 200, one that starts at 200 is within and one at 201 is not.
  const isWithin = ({ startTime }: ClassSign) =>
    startTime >= start && (!form.endTime || startTime <= form.endTime)
  const signDataList = computed(() =>
    list.items.value.filter((sign) => isWithin(sign) && isFree(sign)),
  )
  const isSelect = ({ id }: ClassSign) => form.chosen.some((one) => sameId(one, id))
  // A chosen id whose sign-in is not in `signDataList` stays in the form but is not sent; it
  // counts again once a later end time brings the sign-in back.
  const ticked = computed(() => signDataList.value.filter(isSelect))

  function toggleSelect({ id }: ClassSign): void {
    form.chosen = form.chosen.some((one) => sameId(one, id))
      ? form.chosen.filter((one) => !sameId(one, id))
      : [...form.chosen, String(id)]
  }

  watch(() => form.endTime, list.restart)
  async function open(): Promise<void> {
    await list.loadTop()
    const own = list.items.value.find(({ id }) => sameId(id, signId))?.classSignDetail
    if (!own || !hasLeave(own)) return
    discard()
    asked(own)
  }
  watch(status, (now) => !now && void open())

  /** What the leave covers is known once the list is there. */
  async function awaitList(): Promise<void> {
    // Tested again after each wait, since another load may have begun meanwhile.
    while (list.isLoading.value)
      await new Promise((arrived) => watch(list.isLoading, arrived, { once: true }))
  }

  async function mistake(): Promise<string | undefined> {
    const { chooseEndTime, noActivity, noChoose, getReason } = texts.trainStrings.askLeave.toasts
    if (!form.endTime) return chooseEndTime
    if (!list.isLoaded.value) await masked(store, awaitList)
    // Still not loaded after the wait, the list says nothing about what is free, so `noActivity`
    // would mislead.
    if (!list.isLoaded.value) return texts.componentsStrings.componentsStatusComponentsLoadError
    if (!signDataList.value.length) return noActivity
    if (!ticked.value.length) return noChoose
    return form.reason.trim() ? undefined : getReason
  }

  /** Resolves with whether the leave has been asked for. */
  async function submit(): Promise<boolean> {
    const isHere = staying()
    const found = await mistake()
    if (!isHere()) return false
    if (found) {
      await toast(found)
      return false
    }
    const { title, sureText, firstMsg, secondeMsg, thirdMsg } = texts.trainStrings.askLeave.message
    const answer = await messageBox({
      title,
      message: firstMsg,
      confirm: sureText,
      cancel: texts.trainStrings.cancelText,
    })
    if (answer !== 'confirm') return false
    // Both the ids and the sign-ins are fixed before sending, so that `isAsked` looks for the same
    // ones as were sent, even if the list changes meanwhile.
    const signIds = ticked.value.map(({ id }) => id).join(',')
    const wanted = [...ticked.value]
    // Reads the list afresh to learn whether the leave was counted. Each wanted sign-in must be
    // found and no longer be free: of 5 and 6, a free 6 makes it false.
    async function isAsked(): Promise<boolean> {
      const signs = await allPages<ClassSign>((page) =>
        store.dispatch('getSignListFn', { classId, ...page, startTime: start }),
      )
      return wanted.every((one) => signs.some((sign) => sameId(sign.id, one.id) && !isFree(sign)))
    }
    const isDone = await send(({ endTime, reason }) => {
      const leave = { classId, signIds, startTime: start, endTime, reason: reason.trim() }
      return settled(() => store.dispatch('postAskLeaves', leave), isAsked)
    }, thirdMsg)
    if (isDone) void toast(secondeMsg)
    return isDone
  }

  return { form, status, open, isSending, list, signDataList, isSelect, toggleSelect, submit }
}
