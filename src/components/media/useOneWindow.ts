import { onBeforeUnmount } from 'vue'

const windows = openChannel()

/** Missing in older web views, which have one window. Browsers may forbid it with the cookies. */
function openChannel(): BroadcastChannel | undefined {
  try {
    return new BroadcastChannel('media')
  } catch {
    return undefined
  }
}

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
