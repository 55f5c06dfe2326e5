import { type Ref, watch } from 'vue'
import { moveFocus } from '@/commons/screen/moveFocus'

/** Whoever can't see goes on at the question that was turned to: the focus goes there from the button. */
export function useShownQuestion(active: Ref<number>, room: Ref<HTMLElement | null>): void {
  const read = () => {
    const slide = room.value?.querySelector('section[data-id]:not([inert])')
    const question = slide?.querySelector('article')
    if (question && !slide!.contains(document.activeElement)) moveFocus(question)
  }
  watch(active, read, { flush: 'post' })
}
