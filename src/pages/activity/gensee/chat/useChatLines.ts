import { onScopeDispose, shallowReactive } from 'vue'

/** A long session leaves its oldest lines behind. */
const MOST = 500
/** In ms. Whatever comes sooner waits for it: when a whole company writes, each line by itself would stop the page. */
const PAUSE = 300

/** What viewers have read in their rooms: they step aside and come back. */
const kept = new Map<string, object[]>()
let count = 0

/** The lines of a chat, each with a key of its own. `room`: whose lines they are, where nobody tells them again. */
export function useChatLines<Entry extends object>(room = '') {
  const lines = shallowReactive(kept.get(room) ?? []) as (Entry & { key: number })[]
  if (room) kept.set(room, lines)
  let arrived: typeof lines = []
  let pause: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => {
    show()
    clearTimeout(pause)
  })

  function show(): void {
    clearTimeout(pause)
    pause = arrived.length ? setTimeout(show, PAUSE) : undefined
    const surplus = lines.length + arrived.length - MOST
    // One more than come: where the height stays the same, nothing holds what is read.
    if (surplus > 0) lines.splice(0, arrived.length + 1)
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
