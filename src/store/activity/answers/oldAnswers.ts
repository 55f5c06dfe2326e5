import { kept } from '@/platform/storage'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import type { Id } from '../../records'
import type { Answers, Attempt } from './attempt'

interface Owned {
  examId: string
  memberId: string
}
type Waiting = Owned & { answers: Answers; checks: string[] }
/** By question the confirmed answer, then those whose confirmation never came. */
type Server = Owned & { answers: Record<string, string[]> }
/** Of all attempts on this device, whoever made them. */
type Delta = Record<string, { answer?: string; sid?: Id }>

const WAITING = 'increment_answers'
const SERVER = 'answer_records'

/**
 * Answers used to stand in the page's storage. They never replace a newer one, and go once the database has
 * them. `recordId`: the open attempt, which may take what doesn't say whose it is.
 */
export async function moveOldAnswers(
  open: (recordId: Id) => Promise<Attempt>,
  recordId?: Id,
): Promise<void> {
  const memberId = String(rootVm.global.currentUser?.id)
  for (const key of Object.keys(localStorage)) {
    const [name, id] = key.split(/\.(.*)/s)
    if (!id || (name !== WAITING && name !== SERVER)) continue
    const waiting = kept<Waiting>(`${WAITING}.${id}`)
    const server = kept<Server>(`${SERVER}.${id}`)
    const owner = waiting ?? server
    if (owner?.memberId === memberId) {
      await take(await open(id), owner.examId, waiting, server)
      for (const one of [WAITING, SERVER]) localStorage.removeItem(`${one}.${id}`)
    }
  }
  if (recordId !== undefined) await takeDelta(await open(recordId), String(recordId))
}

async function take(attempt: Attempt, examId: string, waiting?: Waiting, server?: Server) {
  const known = new Set(Object.keys(attempt.parts))
  const isNew = ([id]: [string, unknown]) => !known.has(id)
  const versions = Object.entries(server?.answers ?? {}).filter(isNew)
  const answers = Object.entries(waiting?.answers ?? {}).filter(isNew)
  if (!attempt.about) {
    const ids = [...versions, ...answers].map(([id]) => id)
    const name = texts.activityStrings.act.examListPageTitle
    const openedAt = Date.now()
    await attempt.begin({ examId, name, endTime: 0, questions: [], texts: ids, openedAt }, false)
  }
  await attempt.recall(versions)
  await Promise.all([
    ...answers.map(([id, answer]) => attempt.give(id, answer)),
    ...(waiting?.checks ?? []).map((id) => attempt.check(id, true)),
  ])
}

async function takeDelta(attempt: Attempt, recordId: string): Promise<void> {
  const delta = kept<Delta>(WAITING)
  if (!delta) return
  const own = Object.entries(delta).filter(([, { sid }]) => String(sid) === recordId)
  if (!own.length) return
  for (const [id, { answer }] of own)
    if (!(id in attempt.parts)) await attempt.give(id, String(answer ?? ''))
  localStorage.removeItem(WAITING)
}
