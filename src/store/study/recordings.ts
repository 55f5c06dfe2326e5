import { rootVm } from '@/commons/session/setVm'
import type { Id } from '../records'
import { type Recording, SectionType } from './types'

const TYPES: number[] = [SectionType.audio, SectionType.video, SectionType.microClass]

export const isRecording = ({ sectionType }: { sectionType: number }): boolean =>
  TYPES.includes(sectionType)

const ask = (id: Id) => rootVm.$store.dispatch('getMp4FileInfo', id)
const ASKED_FOR = 60_000
let ahead: { id: string; at: number; reply: Promise<Recording>; isTaken?: boolean } | undefined

/** Asks for the files of what will probably be played, before the member has tapped it. */
export function askForFiles(section: { sectionType: number; resourceId: Id } | undefined): void {
  if (!section || !isRecording(section)) return
  const id = String(section.resourceId)
  if (ahead?.id === id && Date.now() - ahead.at < ASKED_FOR) return
  ahead = { id, at: Date.now(), reply: ask(id) }
  ahead.reply.catch(() => {})
}

/** The renditions of a recording that is played now. */
export function filesOf(id: string): Promise<Recording> {
  if (ahead?.id !== id || ahead.isTaken || Date.now() - ahead.at > ASKED_FOR) return ask(id)
  // Whoever names it once more shall not ask for what plays already.
  ahead.isTaken = true
  return ahead.reply.catch(() => ask(id))
}
