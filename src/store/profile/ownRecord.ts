import { createOwnChange } from '../ownChange'
import type { MyselfRecord } from './state'

const changes = createOwnChange<Partial<MyselfRecord>>('record')
const RECORD = 'own'

const joined = <T extends Partial<MyselfRecord>>(record: T, own: Partial<MyselfRecord>): T => ({
  ...record,
  ...own,
  memberDetail: { ...record.memberDetail, ...own.memberDetail },
})

/** The member has changed that of their own record. */
export const noteOwnRecord = (changed: Partial<MyselfRecord>): void =>
  changes.note(RECORD, joined(changes.of(RECORD) ?? {}, changed))

/** The record as it came, with what was changed seconds ago. */
export function newestRecord<T extends Partial<MyselfRecord>>(record: T): T {
  const own = changes.of(RECORD)
  if (!own) return record
  // How an address is shown belongs to that address.
  const isOther = own.email && own.email !== record.email
  return { ...joined(record, own), ...(isOther && { tempField: null }) }
}
