import { onBeforeUnmount, onMounted } from 'vue'

/** Enter sends the form of the screen also while no field has the focus. */
export function useEnterKey(send: () => unknown): void {
  const pressed = ({ key, repeat, target }: KeyboardEvent) => {
    if (key === 'Enter' && !repeat && target === document.body) send()
  }
  onMounted(() => document.addEventListener('keydown', pressed))
  onBeforeUnmount(() => document.removeEventListener('keydown', pressed))
}
