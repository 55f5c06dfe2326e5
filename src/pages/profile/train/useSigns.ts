/*
 * Loads a class's report and its sign-ins, and adds, edits or removes a sign-in. The report comes
 * with the first page and carries the class's period, against which `save` checks a form before
 * anything is sent. An edit is merged with what the back end holds by then and checked a second
 * time. All three changes run through `change`, which refreshes the list afterwards, while edits
 * are also noted in `changes` and laid over the rows read later.
 */
import { computed, shallowRef } from 'vue'
import { HeldBack, messageBox, toast } from '@/commons/screen/feedback'
import { useDetails } from '@/components/list/useDetails'
import { usePagedList } from '@/components/list/usePagedList'
import { texts } from '@/i18n'
import type { ClassSignItem, LedClass, SignCount, SignFields } from '@/store/profile/trainTypes'
import { listInParts } from '@/store/inParts'
import { allPages } from '@/store/allPages'
import { createOwnDeeds } from '@/store/own/ownDeeds'
import { type Id, pageOfRows, sameId } from '@/store/records'
import { newIn, sentOnce } from '@/store/sentOnce'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { useChange } from './useChange'

/** Why a sign-in can't be like this; nothing where all is well. */
function mistakeIn(
  { name, place, startTime, endTime }: SignFields,
  period: Pick<LedClass, 'startTime' | 'endTime'>,
): string | undefined {
  const { msg15, msg17, msg18, msg19, msg20 } = texts.profileStrings.train.toast
  if (!name.trim() || name.length > 100) return msg15
  if (place.length > 100) return msg17
  // Equal times are refused too: a sign-in must last for some time.
  if (endTime <= startTime) return msg18
  // The end must lie before the class's end: with a class that ends at 200, 200 gives `msg19` and
  // 199 passes. A missing or zero bound switches its check off.
  if (period.endTime && endTime >= period.endTime) return msg19
  return period.startTime && startTime <= period.startTime ? msg20 : undefined
}

/**
 * A missing place becomes an empty string, so that an empty field in the form doesn't count as a
 * change in `withNews`.
 */
const fieldsOf = ({ name, place, startTime, endTime }: ClassSignItem): SignFields => ({
  name,
  place: place ?? '',
  startTime,
  endTime,
})

/** What the form left as it was `opened` stays as it is `stored`: another head teacher may have changed it. */
function withNews(form: SignFields, opened: ClassSignItem, stored: ClassSignItem): SignFields {
  const before = fieldsOf(opened)
  // Opened as name A and place X, sent as name B and place X, stored by now with place Y: only the
  // name differs from `before`, so the result is B with Y.
  const changed = Object.entries(form).filter(([name, value]) => before[name as 'name'] !== value)
  return { ...fieldsOf(stored), ...Object.fromEntries(changed) }
}

/** As the member has changed them: the next change begins with that. */
const changes = createOwnDeeds<SignFields>('class sign')
const upToDate = (sign: ClassSignItem) => changes.laid(sign.id, sign)

/** A class's report-in and sign-ins, with their counts. */
export function useSigns(classId: Id) {
  const report = shallowRef<LedClass>()

  const list = usePagedList<ClassSignItem>({
    pageSize: 10,
    async ask(wanted) {
      // Only page 1 asks for the report. It has to be awaited before the rows, because the next
      // step reads its `signType`.
      if (wanted.page === 1) report.value = await store.dispatch('getProfileSignsReport', classId)
      if (report.value?.signType === 4) return []
      const page = await store.dispatch('getProfileSignList', { ...wanted, classId })
      return pageOfRows(page, upToDate)
    },
  })
  void list.loadTop()
  const { isSending, change } = useChange(list.refresh)

  /** How many have signed in; nothing as long as nobody knows. */
  const countOf = useDetails<ClassSignItem, Partial<SignCount>>(
    () => list.items.value,
    ({ id }) => String(id),
    async (ids) => {
      // Ids without a count get an empty object below, so the answer keeps one entry for each id,
      // in the order of `ids`.
      const ask = (some: string) => store.dispatch('getProfileSignCount', { ids: some })
      const found = await listInParts(ids, ask)
      return ids.map((id) => found.find(({ signId }) => sameId(signId, id)) ?? {})
    },
  )

  // Goes through the pages of the back end's list, since the rows loaded for the screen may be
  // only some of them.
  const signs = () =>
    allPages<ClassSignItem>((wanted) =>
      store.dispatch('getProfileSignList', { ...wanted, classId }),
    )
  // The place isn't compared here; `edit` does that itself where it looks whether its change has
  // arrived.
  const isLike = (sign: ClassSignItem, { name, startTime, endTime }: SignFields) =>
    sign.name === name && sign.startTime === startTime && sign.endTime === endTime

  const add = (fields: SignFields) =>
    sentOnce({
      about: ['class sign', classId],
      content: fields,
      ...newIn(signs, isLike),
      async post(requestId) {
        await store.dispatch('addProfileSign', { ...fields, classId, requestId })
        return {}
      },
    })

  async function edit(form: SignFields, opened: ClassSignItem): Promise<void> {
    const { id } = opened
    // Read again just before sending, as the merge needs the present state. If the sign-in isn't
    // found, the form goes out as it is.
    const stored = (await signs()).find((one) => sameId(one.id, id))
    const fields = stored ? withNews(form, opened, upToDate(stored)) : form
    // A form that was fine by itself may clash with the news: its end of 150 and a stored start of
    // 190 give `msg18`. The throw comes before the request, so nothing is sent.
    const mistake = mistakeIn(fields, report.value!)
    if (mistake) throw new HeldBack(mistake)
    await settled(
      () => store.dispatch('editProfileSign', { ...fields, classId, id }),
      async () =>
        (await signs()).some(
          (one) => sameId(one.id, id) && isLike(one, fields) && (one.place ?? '') === fields.place,
        ),
    )
    // Reached only when `settled` resolves, so a rejected edit leaves no note to be laid over the
    // rows.
    changes.note(id, fields)
  }

  /** `opened`: the sign-in that is changed, as the form was opened with it. */
  async function save(fields: SignFields, opened?: ClassSignItem): Promise<boolean> {
    const { toast: said } = texts.profileStrings.train
    // The report must be loaded by now, as its period bounds the times. A mistake ends here with a
    // message and false, before `change` is called.
    const mistake = mistakeIn(fields, report.value!)
    if (mistake) {
      void toast(mistake)
      return false
    }
    return opened
      ? change(() => edit(fields, opened), said.msg9)
      : change(() => add(fields), said.msg8)
  }

  // Builds the removal as a function, so that nothing is sent unless the member confirms. Its
  // check looks whether no stored sign-in has the id any more.
  async function remove({ id }: ClassSignItem): Promise<void> {
    const { msgTitle, msg1, confirm, cancel, toast: said } = texts.profileStrings.train
    const answer = await messageBox({ title: msgTitle, message: msg1, confirm, cancel })
    const removal = () =>
      settled(
        () => store.dispatch('delProfileSign', { id }),
        async () => (await signs()).every((one) => !sameId(one.id, id)),
      )
    if (answer === 'confirm') await change(removal, said.msg10)
  }

  return {
    report,
    hasReport: computed(() => report.value?.isReport === 2),
    list,
    countOf,
    isSending,
    save,
    remove,
  }
}
