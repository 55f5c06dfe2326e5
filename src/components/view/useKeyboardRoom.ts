import type { Editor } from '@tiptap/core'
import { nextTick, onBeforeUnmount, ref } from 'vue'
import { heightAboveKeyboard } from '@/commons/screen/aboveKeyboard'

/**
 * Phones slide the page up under their keyboard, and what stands at its edges with it. This is the
 * height that the keyboard leaves, for the screen to fit into; empty without one.
 */
export function useKeyboardRoom() {
  const height = ref('')
  const viewport = window.visualViewport

  async function fit(): Promise<void> {
    const room = heightAboveKeyboard()
    height.value = room ? `${room}px` : ''
    if (!room) return
    await nextTick()
    window.scrollTo(0, 0)
    const field = document.activeElement as (HTMLElement & { editor?: Editor }) | null
    // An editor knows its caret, and the bar beneath it.
    if (field?.editor) field.editor.commands.scrollIntoView()
    else field?.scrollIntoView({ block: 'nearest' })
  }

  viewport?.addEventListener('resize', fit)
  onBeforeUnmount(() => viewport?.removeEventListener('resize', fit))
  return height
}
