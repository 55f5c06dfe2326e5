import { type Ref, onMounted } from 'vue'

/** Lets a mouse drag what a finger would. Phones don't fetch what it takes. */
export function useMouseDrag(area: Readonly<Ref<HTMLElement | null>>): void {
  onMounted(() => {
    const element = area.value
    if (!element || !matchMedia('(any-pointer: fine)').matches) return
    void import('./mouseDrag').then(({ letDrag }) => letDrag(element)).catch(() => {})
  })
}
