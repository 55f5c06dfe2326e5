import { texts } from '@/i18n'
import { type ResearchUserRecord, isSubmitted, researchStatus } from './researchTypes'

/** Places of the words among the texts. */
const WORDS: Record<number, number> = {
  [researchStatus.unpublished]: 0,
  [researchStatus.notStarted]: 1,
  [researchStatus.over]: 2,
  [researchStatus.revoked]: 3,
}

/** Why a questionnaire that stands by itself can't be entered; nothing where it can. */
export function refusalOf(record: ResearchUserRecord): string | undefined {
  const { act, res } = texts.activityStrings
  if (!record.id) return act.noAuth
  const status = record.researchQuestionary.status
  if (status === researchStatus.running) return undefined
  if (status === researchStatus.over && isSubmitted(record)) return undefined
  return res.msg.replace('{0}', res.status[WORDS[status] ?? -1] ?? '')
}

export interface Gates {
  /** Kind of the business; of those of the kind 1 the start counts, of others the state of the class. */
  type?: number | undefined
  status?: number | undefined
  start?: number | undefined
}

const CLASS_CLOSED = 7

/** Why a questionnaire of a class can't be entered. */
export function businessRefusalOf({ type, status, start = 0 }: Gates): string | undefined {
  const { popTips } = texts.activityStrings.res
  if (type === 1) return Date.now() < start ? popTips[0] : undefined
  return status === CLASS_CLOSED ? popTips[2] : undefined
}
