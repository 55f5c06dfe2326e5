import { HeldBack } from '@/commons/screen/feedback'
import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { type Verdict, type Work, openWork } from '@/commons/keeping/work'
import { type HttpFailure, isUnanswered, isUnclear, SentLate } from '@/commons/network/http'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { screenInFront, wayHere } from '@/commons/screen/visits'
import { cleanCopy } from '@/commons/session/withoutSession'
import { texts } from '@/i18n'
import { createPatience } from '@/store/patience'
import type { Id } from '@/store/records'
import { settled } from '@/store/settled'
import { useSending } from './useSending'

interface Source<T> {
  /**
   * For what can be sent again to replace what the server has: reads that. It is asked when the form opens
   * and before each sending. `kept` is what waits here, to tell a text that the server only cleaned.
   */
  read?: (kept: Partial<T>) => Promise<T>
  /** What is written here replaces what another device changed meanwhile, unasked. */
  mineHolds?: boolean
}

/** Forms that were last left without a word that their text is an earlier one, by screen and object. */
const unnoted = new Set<string>()

const copy = <V>(value: V): V => (value === undefined ? value : cleanCopy(JSON.stringify(value)))
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

interface Sending<T> {
  written: T
  /** What the server had before. */
  before: T
  read: Source<T>['read']
  /** The member still waits for just that. */
  isWanted: () => boolean
}

/** Posts what was written, and once more while the back end is busy. An edit is looked for where its answer got lost. */
async function postKept<T extends object>(
  post: (written: T, isWanted: () => boolean) => Promise<unknown>,
  { written, before, read, isWanted }: Sending<T>,
): Promise<void> {
  const isWorthWaiting = createPatience(isWanted)
  const once = () => post(written, isWanted)

  /** The server has it as a whole or not at all, maybe cleaned. */
  async function isHeld(why: HttpFailure): Promise<boolean> {
    if (!isUnclear(why)) return false
    const names = Object.keys({ ...before, ...written }) as (keyof T)[]
    const changed = names.filter((name) => !isSame(written[name], before[name]))
    // Whether the same text was sent once more can't be seen.
    if (!changed.length) throw why
    const found = await read!(written)
    return changed.some((name) => !isSame(found[name], before[name]))
  }

  for (;;) {
    try {
      await (read ? settled(once, isHeld) : once())
      return
    } catch (failure) {
      if (!(await isWorthWaiting(failure as HttpFailure))) throw failure
    }
  }
}

/**
 * A form whose fields stay on the device, each by itself, until the server has them: through a killed app,
 * an ended session, a lost reply and another tab. `object` names what the form is about; when that changes,
 * the form of the next object opens.
 */
export function useKeptForm<T extends object>(
  kind: string,
  object: () => Id[],
  empty: T,
  { read, mineHolds }: Source<T> = {},
) {
  const names = Object.keys(empty) as (keyof T & string)[]
  const form = reactive(copy(empty)) as T
  const work = shallowRef<Work<T>>()
  const status = ref<LoadStatus | ''>('loadingDetail')
  const isResumed = ref(false)
  const { isSending, send: sendAlone } = useSending()
  /** What an untouched form shows. */
  let start = copy(empty)
  let isShowing = false
  let isGone = false
  const screen = screenInFront()
  let noteKey = ''
  onScopeDispose(() => {
    isGone = true
    unnoted[status.value || isResumed.value ? 'delete' : 'add'](noteKey)
  })
  /** Changes that came before the form had opened, each with what it is about. */
  const early: [about: string, news: (now: T) => Partial<T>][] = []

  function show(name: keyof T & string, value: unknown): void {
    if (isSame(form[name], value)) return
    isShowing = true
    form[name] = copy(value) as T[typeof name]
    isShowing = false
  }

  function showKept(only = names): void {
    const parts = work.value?.parts
    if (!parts) return
    for (const name of only) show(name, name in parts ? (parts[name] ?? undefined) : start[name])
  }

  async function learn(from: Work<T>): Promise<T> {
    const waiting = from.waiting.map((name) => [name, from.parts[name]])
    const found = await read!(Object.fromEntries(waiting) as Partial<T>)
    const changed = await from.learn(found)
    if (mineHolds) for (const name of changed) await from.choose(name, true)
    return found
  }

  async function load(): Promise<void> {
    const asked = object().join('/')
    noteKey = `${screen} ${kind} ${asked}`
    // A step back finds what was written as it was.
    const isAsLeft = wayHere(Infinity) === 'back' && unnoted.has(noteKey)
    work.value = undefined
    status.value = 'loadingDetail'
    isResumed.value = false
    start = copy(empty)
    for (const name of names) show(name, start[name])
    const opened = await openWork<T>(kind, ...object())
    const isWanted = () => asked === object().join('/')
    if (!isWanted()) return
    // An older version of the client let the session into texts.
    for (const name of opened.waiting) {
      const clean = copy(opened.parts[name])
      if (!isSame(clean, opened.parts[name])) await opened.put(name, clean as T[typeof name])
    }
    // Without the back end what was written can be read and gone on with; only its sending waits.
    let failure: unknown
    const found = read ? await learn(opened).catch((why) => void (failure = why)) : start
    if (!isWanted()) return
    if (!found && !opened.waiting.length) return void (status.value = statusAfter(failure))
    start = found ?? start

    // What was typed before this was known is the newest.
    const typed = names.filter((name) => !isSame(form[name], empty[name]))
    const values = copy(form)
    work.value = opened
    for (const name of typed) void opened.put(name, values[name])
    showKept()
    isResumed.value =
      !isAsLeft && !typed.length && names.some((name) => !isSame(form[name], start[name]))
    for (const [about, news] of early.splice(0)) if (about === asked) change(news)
    status.value = ''
  }
  watch(() => object().join('/'), load, { immediate: true })
  // Another tab, or a sending, has changed them.
  watch(
    () => names.map((name) => work.value?.parts[name]),
    (now, before) => {
      // All tabs share the draft of something new. Whoever writes in one goes on with what stands there.
      if (!read && !status.value && work.value?.isFromElsewhere())
        void Promise.resolve().then(() => keepOwn((name) => !(name in work.value!.parts)))
      else showKept(names.filter((_, at) => now[at] !== before[at]))
    },
    { flush: 'sync' },
  )

  /** What was written here, where another tab has sent its own text or put it in the place of this one. */
  function keepOwn(isLost: (name: keyof T & string) => boolean): void {
    for (const name of names)
      if (isLost(name) && !isSame(form[name], start[name]))
        void work.value?.put(name, copy(form[name]))
  }

  const isUntouched = () => names.every((name) => isSame(form[name], start[name]))

  function keep(name: keyof T & string): void {
    const own = work.value
    if (!own || isShowing) return
    void own.put(name, copy(form[name])).then(() => {
      if (!read && own === work.value && isUntouched()) return own.forget(copy(form))
    })
    if (!read) keepOwn((other) => !isSame(form[other], own.parts[other]))
  }
  for (const name of names) {
    watch(
      () => form[name],
      () => keep(name),
      { deep: true, flush: 'sync' },
    )
  }

  /** Changes fields by what comes late, such as a picture: also when the form's screen was left meanwhile. */
  function change(news: (now: T) => Partial<T>): void {
    // It joins what is kept, so that must be there.
    if (!work.value) return void early.push([object().join('/'), news])
    if (isGone) showKept()
    const changed = news(form)
    Object.assign(form, changed)
    if (isGone) for (const name of names) if (name in changed) keep(name)
  }

  /** What an untouched form shows, where that is known later: nothing of it counts as written here. */
  function suggest(known: Partial<T>): void {
    Object.assign(start, copy(known))
    showKept()
  }

  /** Back to what the server has, or to an empty form. */
  function discard(): void {
    isResumed.value = false
    Object.assign(form, copy(start))
  }

  /**
   * Sends the form as it is now, and resolves with whether the server has it. `post` gets what was written,
   * and whether the member still waits for just that; it rejects when it fails: the member is told why, or
   * `otherwise`, and everything stays. A busy back end is asked again for a while.
   */
  function send(
    post: (written: T, isWanted: () => boolean) => Promise<unknown>,
    otherwise: string,
  ): Promise<boolean> {
    const own = work.value
    if (!own) return Promise.resolve(false)
    return sendAlone(async () => {
      if (read) start = await learn(own)
      const written = copy(form)
      const { changed, busy } = texts.sharedStrings.kept
      if (Object.keys(own.rivals).length) throw new HeldBack(changed)

      let failure: unknown
      const isWanted = () => !isGone && own === work.value && isSame(form, written)
      const judged = (): Promise<Verdict> =>
        postKept(post, { written, before: start, read, isWanted }).then(
          () => 'taken',
          (error: unknown) => {
            failure = error
            if (error instanceof SentLate) return 'taken'
            return isUnanswered(error as HttpFailure) ? 'unclear' : 'refused'
          },
        )
      // The member may send once more what was refused, or is there already.
      let verdict = await own.send(judged, undefined, names)
      if (verdict === 'nothing') verdict = await judged()
      if (verdict === 'busy') throw new HeldBack(busy)
      if (!read && verdict === 'taken') {
        await own.forget(written)
        for (const name of names) if (isSame(form[name], written[name])) show(name, start[name])
      }
      if (failure) throw failure
      isResumed.value = false
    }, otherwise)
  }

  return {
    form,
    /** Nothing once the form can be written in. */
    status,
    load,
    /** The form shows what was written here earlier and not sent. */
    isResumed,
    change,
    suggest,
    discard,
    isSending,
    send,
    /** Fields that were changed both here and on another device, as they are there. */
    rivals: computed((): Partial<T> => work.value?.rivals ?? {}),
    /** The member's choice between the two. */
    async choose(isMine: boolean): Promise<void> {
      const own = work.value!
      const changed = Object.keys(own.rivals) as (keyof T & string)[]
      for (const name of changed) await own.choose(name, isMine)
    },
  }
}
