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
    written()?.scrollIntoView({ block: 'nearest' })
  }

  viewport?.addEventListener('resize', fit)
  onBeforeUnmount(() => viewport?.removeEventListener('resize', fit))
  return height
}

/** The field with the focus; of a long text the line with the caret. */
function written(): Element | null | undefined {
  const field = document.activeElement as HTMLElement | null
  return field?.isContentEditable ? getSelection()?.focusNode?.parentElement : field
}
