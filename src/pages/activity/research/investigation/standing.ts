import { pause } from '@/commons/keeping/pauses'
import { HttpFailure } from '@/commons/network/http'
import { refusalOf } from '@/store/activity/researchRefusal'
import { type ResearchUserRecord, isSubmitted } from '@/store/activity/researchTypes'
import { KNOWN } from '@/store/own/finished'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { type Place, type Sheet, recordsOf, sheetOf } from './sheet'

export interface Standing {
  /** Whose answers are asked for, and which of them the back end has. */
  sheets: Sheet[]
  /** The questionnaire can't be answered now. */
  refusal?: string | undefined
}

const standsAlone = ({ businessId }: Place): boolean => businessId === '0'

/** Asks the back end how far the member is, whichever way the screen was opened. */
export async function readStanding(place: Place, isTran: boolean): Promise<Standing> {
  if (isTran) {
    const { id, status } = await store.dispatch('getTranResearchAction', place.researchId)
    return { sheets: [await sheetOf(place, { id: id ?? null, status: status ? 1 : 0 })] }
  }
  if (!standsAlone(place)) return readBusiness(place)
  const record = await ownRecord(place.researchId)
  const refusal = isSubmitted(record) ? undefined : refusalOf(record)
  return { sheets: [await sheetOf(place, record)], refusal }
}

/** Only time tells a record that is late from one that will never be. */
async function ownRecord(researchId: Id): Promise<ResearchUserRecord> {
  const read = () => store.dispatch('getResearchRecordAction', researchId)
  const record = await read()
  if (!record.isAwaited) return record
  const later = await pause(KNOWN).then(read)
  return later.isAwaited ? { ...later, id: '' } : later
}

async function readBusiness(place: Place): Promise<Standing> {
  const { researchId: id, businessId } = place
  await store.dispatch('getBusinessResearchAction', { id, businessId })
  const { gettersResearchData: entered, gettersClassLectures: lecturers } = store.getters
  if (entered.researchId !== id || entered.businessId !== businessId) throw new HttpFailure(0)
  if (!entered.batch) return { sheets: [await sheetOf(place, entered.researchRecord)] }
  const records = recordsOf(lecturers, entered.researchRecords ?? [])
  // Without its own lecturers an opinion would be about nobody, or about others.
  if (!lecturers.length || !records) throw new HttpFailure(0)
  const sheets = lecturers.map((lecturer, index) => sheetOf(place, records[index], lecturer))
  return { sheets: await Promise.all(sheets) }
}
