import { onScopeDispose, shallowReactive } from 'vue'

/** A long session leaves its oldest lines behind. */
const MOST = 500
/** In ms. Whatever comes sooner waits for it: when a whole company writes, each line by itself would stop the page. */
const PAUSE = 300

/** The lines of a chat, each with a key of its own. */
export function useChatLines<Entry extends object>() {
  const lines = shallowReactive<(Entry & { key: number })[]>([])
  let arrived: typeof lines = []
  let count = 0
  let pause: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(pause))

  function show(): void {
    clearTimeout(pause)
    pause = arrived.length ? setTimeout(show, PAUSE) : undefined
    const surplus = lines.length + arrived.length - MOST
    if (surplus > 0) lines.splice(0, surplus)
    lines.push(...arrived.slice(-MOST))
    arrived = []
  }

  /** One's own line shows at once. */
  function add(entry: Entry, isOwn = false): void {
    arrived.push({ ...entry, key: ++count })
    if (isOwn || !pause) show()
  }

  return { lines, add }
}
