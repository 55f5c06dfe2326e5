import { type Ref, computed, nextTick, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import { onOutdated, onReturn } from '../view/onReturn'
import { readComments } from './readComments'
import { canScroll, useNearEnd } from './useNearEnd'

/** The store's comments of an object, read page by page while the member scrolls. */
export function useSharedComments(
  root: Readonly<Ref<HTMLElement | null>>,
  businessId: () => Id | undefined,
) {
  const comment = computed(() => store.state.comment)
  const isOwnList = () => sameId(comment.value.businessId, businessId())
  const commentList = computed(() => (isOwnList() ? comment.value.commentList : []))
  const hasLoaded = ref(false)

  const cStatus = computed(() => {
    if (comment.value.loading || !hasLoaded.value) return 'loadingOld'
    return comment.value.loadFailed ? 'loadError' : 'notDatas'
  })

  async function getCommentList(reload = false): Promise<void> {
    const id = businessId()
    if (!id) return
    await readComments({ businessId: id, reload })
    hasLoaded.value = true
    await nextTick()
    await fillScreen(id)
  }

  /**
   * On a large screen the first page may end above the fold, where no scrolling asks for the next. Two more
   * fill any screen: a list that still can't scroll is one whose frame grows with it.
   */
  async function fillScreen(id: Id, pages = 2): Promise<void> {
    const { loading, loadFailed, recordCount } = comment.value
    const known = commentList.value.length
    if (loading || loadFailed || known === 0 || known >= recordCount) return
    if (!root.value?.offsetHeight || canScroll(root.value)) return
    await readComments({ businessId: id })
    await nextTick()
    if (pages > 1 && commentList.value.length > known) await fillScreen(id, pages - 1)
  }

  /** A page that failed is asked for again by its button only. */
  useNearEnd(root, 50, () => {
    if (!comment.value.loading && !comment.value.loadFailed) void getCommentList()
  })

  /** Back from a comment the list is as it was left. */
  const isReturn = Boolean(useRouter().options.history.state.forward) && isOwnList()
  if (isReturn) hasLoaded.value = true
  else void getCommentList(true)
  watch(businessId, () => getCommentList(true))
  onOutdated(() => isOwnList() && store.dispatch('renewComments').catch(() => {}))
  onReturn(() => {
    if (!isOwnList()) void getCommentList(true)
  })

  return { comment, commentList, cStatus, getCommentList }
}
