/*
 * Turns the text of a scanned code into an outcome for the caller to act on. Text that parses to a
 * JSON object goes to `readRecord`, everything else to `readQuery`.
 */
import { parsedJson } from '@/platform/json'
import { type Id, sameId } from '@/store/records'

export type Scanned =
  | { kind: 'sign'; signId: string; classId: string; timeStamp: string | undefined }
  | { kind: 'report'; classId: string }
  | { kind: 'unreadable' | 'nothing' }

/** What a code of a class asks for: a query with or without an address before it, or a JSON record. */
export function readCode(text: string, openClass: Id): Scanned {
  const record = parsedJson(text)
  return record && typeof record === 'object' ? readRecord(record, openClass) : readQuery(text)
}

function readQuery(text: string): Scanned {
  const fields = new Map<string, string | undefined>()
  // Without a `?`, `lastIndexOf` gives -1, so the slice starts at 0 and takes the whole text.
  for (const pair of text.slice(text.lastIndexOf('?') + 1).split('&')) {
    const [name = '', value] = pair.split('=')
    fields.set(name, value)
  }
  const read = (name: string) => fields.get(name) ?? ''
  const [classId, signId] = [read('businessId'), read('signId')]
  const type = Number.parseInt(read('businessType'))
  if (type === 8) return { kind: 'sign', signId, classId, timeStamp: fields.get('timeStamp') }
  return type === 9 ? { kind: 'report', classId } : { kind: 'nothing' }
}

function readRecord(record: object, openClass: Id): Scanned {
  const { activityType, businessType, businessId, timeStamp } = record as Record<string, unknown>
  if (Number(activityType) !== 2) return { kind: 'unreadable' }
  if (Number(businessType) !== 6) return { kind: 'nothing' }
  const id = String(businessId ?? '')
  // A record has one id for both cases: the open class's own id means reporting in, another one
  // names a sign-in of that class. With `OPEN` open, `5` becomes sign-in `5` of class `OPEN`.
  if (sameId(id, openClass)) return { kind: 'report', classId: id }
  const stamp = timeStamp === undefined ? undefined : String(timeStamp)
  return { kind: 'sign', signId: id, classId: String(openClass), timeStamp: stamp }
}
