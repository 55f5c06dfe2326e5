import type { Work } from '@/commons/keeping/work'
import type { Screen } from './attempt'
import type { ServerTimes } from './examBackEnd'
import type { About } from './keptParts'

/** Whoever has the paper on another screen hands it in by then. */
const AFTER_END = 120_000
/** An extension may be told twice: in the answer to a save, and up to so much later by the socket. In ms. */
const ECHO = 30_000

/** What a paper has to know of them once it is left. Not all phones ask at the same moment. */
export function timesOf({ currentTime, endTime }: ServerTimes) {
  const ahead = currentTime - Date.now()
  return { endTime, ahead, wakeAt: endTime - ahead + AFTER_END + 30_000 * Math.random() }
}

export type Ending = ReturnType<typeof createEnding>

/** What the server tells the end by when it is asked: some tell of another one by the answer to a save alone. */
export type Way = 'times' | 'save'

/** The one place that knows when an attempt ends. */
export function createEnding(
  work: Pick<Work<{ about: About }>, 'parts' | 'put' | 'refresh'>,
  shown: () => Pick<Screen, 'now' | 'onMoved'> | undefined,
) {
  const { parts } = work
  /** Extensions that the server has told of, and the socket hasn't yet. */
  let grown = { by: 0, at: 0 }
  const untold = () => (performance.now() - grown.at < ECHO ? grown.by : 0)
  /** When the socket told of one last, on the server's clock. */
  let extendedAt = 0

  /** When it was last asked in each way, and answered. On the clock that nobody sets. */
  const asked = { times: -1, save: -1 }

  /** On the server's clock, as far as this device knows it. */
  const now = () => shown()?.now() ?? Date.now() + (parts.about?.ahead ?? 0)

  const plannedEnd = () => parts.about!.planned ?? parts.about!.endTime

  /** Some servers go on naming the planned end after an extension. */
  const endBy = (named = plannedEnd()) => (named === plannedEnd() ? parts.about!.endTime : named)

  async function move(currentTime: number, endTime: number): Promise<void> {
    const times = timesOf({ currentTime, endTime })
    await work.put('about', { ...parts.about!, planned: plannedEnd(), ...times })
    shown()?.onMoved(currentTime)
  }

  return {
    now,
    endBy,
    /** On no screen here, and maybe over. */
    isLeft(): boolean {
      const { wakeAt = 0 } = parts.about ?? {}
      return !shown() && wakeAt > 0 && wakeAt <= Date.now()
    },
    /** Whoever asks what tells of the end does it here. */
    async listen<T extends object>(way: Way, ask: () => Promise<T>): Promise<T> {
      const at = performance.now()
      const told = await ask()
      if (!(told as { failure?: unknown }).failure) asked[way] = at
      return told
    },
    wasAsked: (way: Way, since: number): boolean => asked[way] >= since,
    /** Takes over what the server says. */
    async hear({ currentTime = now(), endTime }: Partial<ServerTimes>): Promise<void> {
      if (!parts.about) return
      const by = endBy(endTime) - parts.about.endTime
      if (by > 0) grown = { by: untold() + by, at: performance.now() }
      // An answer that set out before the last extension knows nothing of it.
      const isOld = by < 0 && currentTime < extendedAt
      await move(currentTime, parts.about.endTime + (isOld ? 0 : by))
    },
    /** The socket tells that an administrator gives more time. That counts once, whoever told of it first. */
    async extend(by: number): Promise<void> {
      if (!parts.about) return
      extendedAt = now()
      if (untold() > by - 1000) grown.by -= by
      else await move(now(), parts.about.endTime + by)
    },
    /** The paper is opened, perhaps not for the first time. */
    opened(about: About): About {
      if (!parts.about) return about
      const endTime = endBy(about.endTime)
      const wakeAt = about.wakeAt && about.wakeAt + endTime - about.endTime
      return { ...about, endTime, wakeAt, planned: plannedEnd() }
    },
    async wakeAt(time: number): Promise<void> {
      // Another tab may have heard of another end.
      await work.refresh()
      if (parts.about) await work.put('about', { ...parts.about, wakeAt: time })
    },
  }
}
