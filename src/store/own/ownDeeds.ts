import { signedInMember } from '@/commons/session/signedInMember'
import { keep, kept } from '@/platform/storage'
import { type Id, sameId } from '../records'

/*
 * Some servers answer from a copy of their database, which learns seconds later what was written. What the member has
 * just done is laid over such an answer: nobody does it again, pays twice or goes on with an older text.
 */

type Fields = Record<string, unknown>

interface Deed {
  kind: string
  by: Id | undefined
  about: Id
  fields: Fields
  /** What an old answer says of them; missing where none was ever heard. */
  former?: Fields[]
  at: number
  /** In ms. */
  lasts: number
}

const KEY = 'own-deeds'
/** No copy is further behind, in ms. */
const BEHIND = 30_000
/** For what nobody takes back. */
export const FOR_GOOD = 600_000

/** With a full storage they live as long as the page. */
let unkept: Deed[] = []
function recent(): Deed[] {
  const now = Date.now()
  const isRecent = ({ at, lasts }: Deed) => at <= now && now < at + lasts
  return [...(kept<Deed[]>(KEY) ?? []), ...unkept].filter(isRecent)
}
function write(deeds: Deed[]): void {
  const isKept = deeds.length > 0 && keep(KEY, JSON.stringify(deeds))
  if (!isKept) localStorage.removeItem(KEY)
  unkept = isKept ? [] : deeds
}
// They may name people and places: a shared phone forgets them.
if (kept(KEY)) write(recent())

/** Figures may come as texts, what is empty may be missing, and paragraphs may stand on lines of their own. */
const plain = (value: unknown) =>
  JSON.stringify(value || '')
    .replace(/>(?:\\[nr]|\s)+(?=[<"])/g, '>')
    .replace(/^"0?"$|"/g, '')
const says = (answer: Fields, state: Fields, name: string) =>
  plain(answer[name]) === plain(state[name])

type Told<R> = { [K in keyof R]?: R[K] | null | undefined } | null | undefined

/**
 * Deeds of one kind, each about one record of which answers have the fields `R`. An answer is old if it says what was
 * there before the deed. Any other is news and ends it: the server, other members and devices have the last word.
 */
export function createOwnDeeds<R extends object>(kind: string, lasts = BEHIND) {
  /** The latest answers, by member and record. */
  const heard = new Map<string, Fields>()
  const nameOf = (about: Id) => `${signedInMember()?.id} ${about}`
  const isIt = (deed: Deed, about: Id) =>
    deed.kind === kind && sameId(deed.about, about) && sameId(deed.by, signedInMember()?.id)
  const find = (about: Id) => recent().find((deed) => isIt(deed, about))
  const replace = (about: Id, ...news: Deed[]) =>
    write([...recent().filter((deed) => !isIt(deed, about)), ...news])

  /**
   * To be called once the server has taken it. `between` is what the record was meanwhile, whether an answer has told
   * so or not.
   */
  function note(about: Id, changed: Partial<R>, ...between: Partial<R>[]): void {
    const earlier = find(about)
    const answer = heard.get(nameOf(about))
    const fields: Fields = { ...earlier?.fields, ...changed }
    const before = { ...answer, ...earlier?.fields }
    const names = Object.keys(fields)
    const former = [...(earlier?.former ?? []), {}, ...between]
      .map((state) => ({ ...before, ...state }) as Fields)
      .filter((state) => !names.every((name) => says(state, fields, name)))
      // Nothing else is kept of the answers.
      .map((state) => Object.fromEntries(names.map((name) => [name, state[name] ?? null])))
    const by = signedInMember()?.id
    const deed = { kind, by, about, fields, at: Date.now(), lasts }
    replace(about, answer || earlier?.former ? { ...deed, former } : deed)
  }

  /** An answer about the record, with what was done since. */
  function laid<T extends Told<R>>(about: Id, answer: T): T {
    const told: Fields = { ...answer }
    const deed = find(about)
    if (deed) {
      const { fields, former, at } = deed
      const names = Object.keys(fields)
      const isOurs = (name: string) => says(told, fields, name)
      const isKnown = former
        ? names.some((name) => isOurs(name) && !former.some((state) => says(fields, state, name)))
        : names.every(isOurs)
      const isOld =
        !former || former.some((state) => names.every((name) => says(told, state, name)))
      if (isOld && !isKnown) return { ...answer, ...fields }
      // Another copy may still deny it.
      const rest = Math.min(deed.lasts, Date.now() - at + BEHIND)
      replace(about, ...(isKnown ? [{ ...deed, lasts: rest }] : []))
    }
    heard.set(nameOf(about), told)
    return answer
  }

  /** What was done to the record lately. */
  const of = (about: Id) => find(about)?.fields as Partial<R> | undefined

  return { note, laid, of }
}
