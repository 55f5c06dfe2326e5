import { useRouter } from 'vue-router'
import { onReturn } from '@/components/view/onReturn'

/** Called when a kept screen is opened once more, and not when the member steps back to it. */
export function onReopen(reopened: () => unknown): void {
  const { history } = useRouter().options
  onReturn(() => {
    if (!history.state.forward) reopened()
  })
}
