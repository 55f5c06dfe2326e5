import { parsedJson } from '@/platform/json'
import { segment } from '../addresses/addresses'

let scanned = ''

/**
 * The screen of the class whose attendance code was scanned, which acts on it; empty for any other text.
 * The code goes beside the address: a link could come from anyone.
 */
export function attendanceScreen(text: string): string {
  const id = segment(classOf(text))
  if (id) scanned = text
  return id && `/class/sign/${id}`
}

/** What was scanned, once. */
export function scannedAttendance(): string {
  const text = scanned
  scanned = ''
  return text
}

/** 8 signs in and 9 reports in; a record of the class activities with 6 reports in. */
function classOf(text: string): string {
  const record = parsedJson(text)
  if (record && typeof record === 'object') {
    const { activityType, businessType, businessId } = record as Record<string, unknown>
    return Number(activityType) === 2 && Number(businessType) === 6 ? String(businessId ?? '') : ''
  }
  const query = new URLSearchParams(text.slice(text.lastIndexOf('?') + 1))
  const type = Number.parseInt(query.get('businessType') ?? '')
  return type === 8 || type === 9 ? (query.get('businessId') ?? '') : ''
}
