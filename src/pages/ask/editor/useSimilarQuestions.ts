import { computed, onBeforeUnmount, ref, watch } from 'vue'
import { wayHere } from '@/commons/screen/visits'
import { latest } from '@/store/latest'
import { store } from '@/store/store'

/** A pause in writing. */
const PAUSE = 700
const SHORTEST = 4
/** More would cover the text that is being written. */
const MOST = 5

/** Questions with a title like the one that is being written. Whoever has seen them goes on writing. */
export function useSimilarQuestions(title: () => string, isAsking: () => boolean) {
  /** Until the title has the focus: a text that is gone on with must not hide behind them. */
  const isDismissed = ref(true)
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(title, (text) => {
    clearTimeout(timer)
    const isWanted = latest('relateQuestions')
    if (!isAsking() || isDismissed.value) return
    if (text.trim().length < SHORTEST) return store.commit('CLEAR_RELATE_QUESTIONS')
    timer = setTimeout(async () => {
      const found = await store.dispatch('relateQuestionQuery', text.trim()).catch(() => [])
      if (!found.length || !isWanted()) store.commit('CLEAR_RELATE_QUESTIONS')
    }, PAUSE)
  })

  function cancelRelateQuery(): void {
    if (!store.state.ask.relateQuestions.length) return
    isDismissed.value = true
    store.commit('CLEAR_RELATE_QUESTIONS')
  }
  // Whoever has read one of several comes back for the others; after the only one, for the text.
  const isStepBack = isAsking() && wayHere(Infinity) === 'back'
  if (!isStepBack || store.state.ask.relateQuestions.length < 2)
    store.commit('CLEAR_RELATE_QUESTIONS')
  onBeforeUnmount(() => {
    clearTimeout(timer)
    latest('relateQuestions')
  })

  return {
    relateQuestions: computed(() => store.state.ask.relateQuestions.slice(0, MOST)),
    cancelRelateQuery,
    /** The title is written on: what is alike may have changed. */
    titleElFocus: () => (isDismissed.value = false),
    /** A late answer would take the text away from under the member's hands. */
    titleElBlur(): void {
      clearTimeout(timer)
      latest('relateQuestions')
    },
  }
}
