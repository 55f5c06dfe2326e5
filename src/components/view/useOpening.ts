import { type Ref, onActivated, onDeactivated, ref } from 'vue'

const position = () => Number(window.history.state?.position)

/**
 * For a screen that is kept alive: the number of its opening, or 0 once the member has gone back from it
 * for good. Key the content by it, or a player and its lines would live on behind other screens.
 */
export function useOpening(): Ref<number> {
  const opening = ref(1)
  let latest = 1
  let own = position()
  onActivated(() => {
    own = position()
    if (!opening.value) opening.value = ++latest
  })
  onDeactivated(() => {
    // A step back, or another screen in its place.
    if (!(position() > own)) opening.value = 0
  })
  return opening
}
