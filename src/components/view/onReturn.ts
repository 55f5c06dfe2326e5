import { onActivated, onDeactivated } from 'vue'

/** Called when the member comes back to a screen that was kept alive, and not when it first opens. */
export function onReturn(returned: () => unknown): void {
  let wasLeft = false
  onDeactivated(() => (wasLeft = true))
  onActivated(() => {
    if (wasLeft) returned()
  })
}
