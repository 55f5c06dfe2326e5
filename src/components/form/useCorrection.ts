import { onBeforeUnmount } from 'vue'

/**
 * The tap that leaves an amount field may be the one that submits the form: it meant the amount that was put
 * right by it, so nothing may be sent.
 */
export function useCorrection() {
  let isOfThisTap = false
  const begin = () => (isOfThisTap = false)
  for (const input of ['pointerdown', 'keydown']) window.addEventListener(input, begin, true)
  onBeforeUnmount(() => {
    for (const input of ['pointerdown', 'keydown']) window.removeEventListener(input, begin, true)
  })
  return { happened: () => void (isOfThisTap = true), isOfThisTap: () => isOfThisTap }
}
