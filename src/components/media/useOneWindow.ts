import { onBeforeUnmount } from 'vue'

/** Missing in older web views, which have one window. */
const windows = 'BroadcastChannel' in window ? new BroadcastChannel('media') : undefined

/**
 * Of a browser's windows, the one where the member has just begun to play goes on alone: the same
 * minutes can't be studied twice. Returns what tells the others.
 */
export function useOneWindow(pause: () => void): () => void {
  windows?.addEventListener('message', pause)
  onBeforeUnmount(() => windows?.removeEventListener('message', pause))
  // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a channel has no target
  return () => windows?.postMessage('')
}
