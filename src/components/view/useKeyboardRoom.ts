import type { Editor } from '@tiptap/core'
import { nextTick, onBeforeUnmount, ref } from 'vue'

/** Less than any keyboard, more than the bars of a browser. */
const KEYBOARD = 120

/**
 * Phones slide the page up under their keyboard, and what stands at its edges with it. This is the
 * height that the keyboard leaves, for the screen to fit into; empty without one.
 */
export function useKeyboardRoom() {
  const height = ref('')
  const viewport = window.visualViewport

  async function fit(): Promise<void> {
    const room = viewport!.height * viewport!.scale
    const isOpen = document.documentElement.clientHeight - room > KEYBOARD
    height.value = isOpen ? `${room}px` : ''
    if (!isOpen) return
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
