/*
 * Holds the ids picked from a list of notices and marks those read or deletes them.
 * `deleteDatasFunc` hands a copy of the selection to `markRead` or `remove` through `send`, and
 * both post by way of `change`, whose check can tell from the full list whether the change was
 * made. The store's rows are altered and the selection is cleared only after that, so a failure
 * leaves the picked ids in place for another try.
 */
import { type Ref, ref } from 'vue'
import { messageBox } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useBackCloses } from '@/components/view/useBackCloses'
import { texts } from '@/i18n'
import type { NoticeRecord } from '@/store/home/messageTypes'
import { masked } from '@/store/masked'
import { allPages } from '@/store/allPages'
import type { Id } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

/**
 * Strictly 0: a notice without a `readStatus` counts as read.
 */
export const isUnread = ({ readStatus }: NoticeRecord): boolean => readStatus === 0

/** Selects notices, and marks them read or deletes them. */
export function useNoticeSelection(
  notices: Readonly<Ref<NoticeRecord[]>>,
  { refresh, removed }: { refresh: () => Promise<unknown>; removed: () => void },
) {
  const deleteBool = ref(false)
  const deleteIitems = ref<Id[]>([])
  const { send } = useSending()

  const allNotSelect = () => (deleteIitems.value = [])
  const allSelect = () => (deleteIitems.value = notices.value.map(({ id }) => id))

  function deleteButtonShowHide() {
    deleteBool.value = !deleteBool.value
    allNotSelect()
  }
  useBackCloses(() => deleteBool.value, deleteButtonShowHide)

  function selectedFn({ id }: NoticeRecord) {
    // A shorter list means that the id was selected: with [3, 5], picking 5 gives [3], and picking
    // 7 gives [3, 5, 7].
    const others = deleteIitems.value.filter((one) => one !== id)
    deleteIitems.value = others.length < deleteIitems.value.length ? others : [...others, id]
  }

  /**
   * Where its answer got lost, the whole list tells whether the change was made: what new ones have pushed
   * down isn't gone.
   */
  const change = (post: () => Promise<unknown>, isOpen: (notice: NoticeRecord) => boolean) =>
    settled(post, async () => {
      await refresh()
      const all = await allPages((wanted) => store.dispatch('getMessageNoticeDatas', wanted))
      return !all.some(isOpen)
    })

  async function markRead(ids: Id[]) {
    await masked(store, () =>
      change(
        () => store.dispatch('deleteMessageNoticeItems', ids.join(',')),
        (notice) => ids.includes(notice.id) && isUnread(notice),
      ),
    )
    // The commit takes a place and not an id, so `notices` must stand in the same order as the
    // store's list.
    for (const [index, { id }] of notices.value.entries()) {
      if (ids.includes(id)) store.commit('MESSAGE_SET_NOTICE_DATAS_INDEX', { index, value: 1 })
    }
    // The function toggles: without the check it would open the selection again if it was closed
    // during the request.
    if (deleteBool.value) deleteButtonShowHide()
  }

  async function remove(ids: Id[]) {
    const { componentsDiscussTips2: message, componentsCancel: cancel } = texts.componentsStrings
    if ((await messageBox({ message, cancel })) !== 'confirm') return
    await change(
      () => store.dispatch('messageNoticeListDeleteAll', ids.join(',')),
      ({ id }) => ids.includes(id),
    )
    allNotSelect()
    takeOut(ids)
    // The next ones can be deleted meanwhile.
    void refresh()
  }

  /** What is gone leaves at once, also where the list can't be asked for anew. */
  function takeOut(ids: Id[]) {
    const datas = notices.value.filter(({ id }) => !ids.includes(id))
    // Tells the caller once for each row that left: if 20 rows become 18, `removed` runs twice.
    // Ids that aren't among the rows don't count.
    for (let gone = notices.value.length - datas.length; gone > 0; gone--) removed()
    store.commit('MESSAGE_SET_NOTICE_DATAS', { init: true, datas })
  }

  function deleteDatasFunc(kind: 'read' | 'delete') {
    const ids = [...deleteIitems.value]
    if (!ids.length) return
    void send(() => (kind === 'read' ? markRead(ids) : remove(ids)), texts.messageStrings.failed)
  }

  return {
    deleteBool,
    deleteIitems,
    deleteButtonShowHide,
    selectedFn,
    allSelect,
    allNotSelect,
    deleteDatasFunc,
  }
}
