/*
 * Loads an open dashboard into the store and turns its widgets into boxes to draw. The store is
 * cleared before loading and again on leaving. What was last drawn is remembered for each widget,
 * so a box keeps its figures where a new reading brings none. `status` speaks for the whole
 * screen, `isOld` for a single box.
 */
import { computed, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { type HttpFailure, isOthersWord } from '@/commons/network/http'
import { useAside } from '@/components/status/useAside'
import { onOutdated } from '@/components/view/onReturn'
import { texts } from '@/i18n'
import { kinds } from '@/store/dashboard/kinds'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { drawnBy } from '../widgets/widgets'

/** An open dashboard. Its figures go with the screen: another one's must never stand in their place. */
export function useBoard(id: Id) {
  const board = computed(() => store.state.dashboard)
  const isLoading = ref(false)
  const failure = shallowRef<unknown>()

  async function loadTop(): Promise<void> {
    isLoading.value = true
    failure.value = undefined
    try {
      await store.dispatch('dashTemplate', id)
    } catch (error) {
      failure.value = error
      const otherwise = texts.componentsStrings.componentsStatusComponentsLoadError
      // With a dashboard on screen a toast is enough; without one, `status` shows the failure.
      if (board.value.dashInfo) void toastFailure(error, otherwise)
    } finally {
      isLoading.value = false
    }
  }

  store.commit('CLEAR_BOARD_DATAS')
  void loadTop()
  onOutdated(loadTop)
  onBeforeUnmount(() => store.commit('CLEAR_BOARD_DATAS'))
  useAside(() => store.dispatch('dashLostFigures', id), {
    // Gives undefined, not false, when no widget has failed.
    of: () => board.value.dashTemplate?.some(({ hasFailed }) => hasFailed) || undefined,
  })

  // A loaded template comes first, so a failed reload doesn't hide it. A 403 counts as gone unless
  // `isOthersWord` holds for the failure.
  const status = computed((): LoadStatus | '' => {
    if (board.value.dashTemplate) return board.value.dashTemplate.length ? '' : 'notDatas'
    if (!failure.value) return ''
    const { status } = failure.value as HttpFailure
    return status === 403 && !isOthersWord(failure.value) ? 'gone' : statusAfter(failure.value)
  })
  /** While the figures are read anew the former ones stay, and say so where that fails. */
  const lastDrawn = shallowRef(new Map<Id, ReturnType<typeof drawnBy>>())
  // Widgets with nothing to draw are left out, so they can't overwrite what was drawn before.
  const drawnNow = computed(() =>
    (board.value.dashTemplate ?? []).flatMap((widget) => {
      const key = kinds[widget.name]?.key
      const drawn = drawnBy(widget, key && board.value[key])
      return drawn ? [[widget.newID, drawn] as const] : []
    }),
  )
  // Newer drawings win by id: with a and b remembered and only b drawn now, a stays and b is
  // replaced. It takes a new Map, as a shallow ref doesn't notice changes within the old one.
  watch(drawnNow, (now) => (lastDrawn.value = new Map([...lastDrawn.value, ...now])), {
    immediate: true,
  })
  // Goes by the present template, so remembered drawings of other widgets don't appear. A failed
  // widget counts as old only if it has figures to show.
  const boxes = computed(() =>
    (board.value.dashTemplate ?? []).map((widget) => {
      const drawn = lastDrawn.value.get(widget.newID)
      return { id: widget.newID, drawn, isOld: Boolean(widget.hasFailed && drawn?.hasFigures) }
    }),
  )
  return { dashInfo: computed(() => board.value.dashInfo), boxes, status, isLoading, loadTop }
}
