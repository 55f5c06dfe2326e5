import { failureOf } from '@/commons/keeping/faults'
import { openWork } from '@/commons/keeping/work'
import {
  HttpFailure,
  isNotNow,
  isOthersWord,
  isUnanswered,
  isUnclear,
  LateAnswer,
  mayHaveArrived,
  SentLate,
  UnknownOutcome,
} from '@/commons/network/http'
import { isOffline } from '@/commons/network/isOffline'
import { HeldBack, KnownReason, messageBox } from '@/commons/screen/feedback'
import { ownToken } from '@/commons/session/ownToken'
import { loadTexts, texts } from '@/i18n'
import { looking } from './looking'
import { newNumber } from './newNumber'
import { createPatience } from './patience'
import type { Id } from './records'

export interface Once {
  /** Whether the member still waits: their screen is open and the content the same. */
  isWanted?: () => boolean
}

interface Sending<C, B, R> extends Once {
  /** The kind of thing and what it is about. Of these one at a time can be in doubt. */
  about: Id[]
  /** What the member wants: the same once more is the same wish as long as nobody knows what became of it. */
  content: C
  /** What the back end has before the first try, as JSON: by it a look tells this change from one like it. */
  before?: () => B | Promise<B>
  /**
   * Looks for this very change. Resolves with nothing where it isn't there, and rejects where nobody can tell.
   * Left out where no list shows it: then its number alone keeps it from being there twice.
   */
  find?: (before: B, content: C) => Promise<R | undefined>
  /** Resolves with nothing where the answer doesn't say what the change has brought. */
  post: (requestId: string) => Promise<R | undefined>
  /** What waits for a review stands in no list: only the member can say whether to risk a second one. */
  mayHide?: boolean
}

/** What was sent is the row like it that its list didn't have before. */
export const newIn = <T extends { id: Id }, C>(
  list: () => Promise<T[]>,
  isLike: (row: T, sent: C) => boolean,
) => ({
  before: async () => (await list()).map(({ id }) => String(id)),
  find: async (known: string[], sent: C) =>
    (await list()).find((row) => !known.includes(String(row.id)) && isLike(row, sent)),
})

type Look<C, B, R> = Required<Pick<Sending<C, B, R>, 'about' | 'find'>>

interface Doubt<C, B> {
  requestId: string
  content: C
  before: B
  at: number
}

/** Whoever comes back later means another one. */
const DOUBT_LASTS = 24 * 3_600_000

const isFresh = ({ at }: { at: number }) => Math.abs(Date.now() - at) < DOUBT_LASTS
const openDoubt = <C, B>(about: Id[]) => openWork<{ doubt: Doubt<C, B> }>('once', ...about)

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

async function isWantedAgain(): Promise<boolean> {
  await loadTexts()
  const { message, confirm, cancel } = texts.sharedStrings.maybeSent
  return (await messageBox({ message, confirm, cancel })) === 'confirm'
}

/** By session, what it is about and its content: the same from another screen meanwhile is the same wish. */
const underWay = new Map<string, Promise<unknown>>()

/**
 * The one way to send what must happen once: an order, a vote, a post. Resolves with what it has brought, also
 * when its answer got lost. Rejects with the refusal, or with `UnknownOutcome`: then the next call, even after
 * a new start of the app, looks first and sends the same number again.
 */
export function sentOnce<C, B, R>(sending: Sending<C, B, R>): Promise<R | undefined> {
  const key = JSON.stringify([ownToken(), sending.about, sending.content])
  const sent = underWay.get(key) ?? send(sending).finally(() => underWay.delete(key))
  underWay.set(key, sent)
  return sent as Promise<R | undefined>
}

async function send<C, B, R>(sending: Sending<C, B, R>): Promise<R | undefined> {
  const { about, content, before, find, post, mayHide, isWanted } = sending
  const kept = await openDoubt<C, B>(about)

  const { look, lookTwice } = looking(async (doubt: Doubt<C, B>) => {
    const found = await find?.(doubt.before, doubt.content)
    return found === undefined ? undefined : { found }
  })

  const earlier = kept.parts.doubt
  let isInDoubt = Boolean(earlier && isFresh(earlier))
  if (isInDoubt) {
    const there = await look(earlier!)
    if (there) await kept.forget({ doubt: earlier! })
    const isAgain = isSame(earlier!.content, content)
    if (there && !isAgain) throw new HeldBack(texts.sharedStrings.earlierArrived)
    if (there) return there.found
    if (isAgain && mayHide && !(await isWantedAgain())) throw new KnownReason()
    isInDoubt = isAgain
  }
  const doubt: Doubt<C, B> = isInDoubt
    ? earlier!
    : { requestId: newNumber(), content, before: (await before?.()) as B, at: Date.now() }

  /** Another screen may have sent something else meanwhile, which stays in doubt. */
  const forget = () => kept.forget({ doubt })

  async function foundAfter(failure: HttpFailure) {
    if (!find) return undefined
    // A second try may be refused because the first has arrived, or is still being worked on.
    if (isUnanswered(failure) || isInDoubt) return lookTwice(doubt)
    return mayHaveArrived(failure) || isOthersWord(failure) ? look(doubt) : undefined
  }

  const isWorthWaiting = createPatience(isWanted)
  for (;;) {
    if (await isOffline()) throw new HttpFailure(0)
    await kept.put('doubt', doubt)
    try {
      const reply = await post(doubt.requestId)
      await forget()
      if (reply !== undefined || !find) return reply
      return (await lookTwice(doubt).catch(() => undefined))?.found
    } catch (error) {
      const failure = failureOf(error)
      // What an earlier session has sent is done, and its answer is nobody's here.
      if (failure instanceof LateAnswer) {
        await forget()
        throw new SentLate()
      }
      // A session that has ended is a refusal, but doubt about an earlier try stays.
      if (failure.status === 401) {
        if (!isInDoubt) await forget()
        throw failure
      }

      if (isNotNow(failure)) {
        // Behind a 503 somebody may have worked on.
        isInDoubt ||= failure.status === 503
        const goesOn = await isWorthWaiting(failure)
        const there = isInDoubt && (await look(doubt))
        if (there) {
          await forget()
          return there.found
        }
        if (goesOn) continue
        if (!isInDoubt) await forget()
        throw failure
      }

      const isUnheard = isUnanswered(failure)
      const there = await foundAfter(failure).catch((unseen) => {
        // A first refusal is told as it says why. The next try looks first.
        throw isUnheard || isInDoubt ? unseen : failure
      })
      // A firewall may have kept back the reply alone: the next try looks first, under the same number.
      if (there || !isUnclear(failure)) await forget()
      if (there) return there.found
      throw isUnheard ? new UnknownOutcome() : failure
    }
  }
}

/** Whether the next sending looks for an earlier one first: the points for that may be gone already. */
export async function hasDoubt(...about: Id[]): Promise<boolean> {
  const { doubt } = (await openDoubt(about)).parts
  return doubt !== undefined && isFresh(doubt)
}

/**
 * What was sent earlier without an answer and has arrived all the same, also if the app was closed since. `isPast`
 * where that is so long ago that the member now means another one.
 */
export async function arrivedUnheard<C, B, R>({
  about,
  find,
}: Look<C, B, R>): Promise<{ found: R; isPast: boolean } | undefined> {
  const kept = await openDoubt<C, B>(about)
  const { doubt } = kept.parts
  if (!doubt) return undefined
  const found = await find(doubt.before, doubt.content)
  const isPast = !isFresh(doubt)
  if (found !== undefined || isPast) await kept.forget({ doubt })
  return found === undefined ? undefined : { found, isPast }
}
