import { clear, createStore, entries } from 'idb-keyval'
import { type Row, inRows } from './rows'
import { prefixOf } from './work'

/*
 * What members typed used to be kept as a whole for each object: short things in the page's storage, long
 * ones in a database of their own. They never replace anything newer.
 */

const KEY = 'draft/'
/** Of a long one, written while the page closed. */
const RESCUED = '/rescued'

type Fields = Record<string, unknown>

function partsOf(kind: string, value: unknown): Fields {
  const fields = value as Fields
  const named = (word: string, all: unknown) =>
    Object.fromEntries(Object.entries(all as Fields).map(([id, one]) => [`${word} ${id}`, one]))
  if (/^(comment|reply|live-chat|webcast-chat|webcast-question)$/.test(kind))
    return { draft: value }
  if (kind === 'research') {
    const { answers, active, isSent } = fields
    return { ...named('answer', answers), active, isSent }
  }
  if (kind === 'practice') {
    const { attempts, active, seconds, isSent, recordId } = fields
    return { ...named('question', attempts), active, seconds, sent: isSent ? recordId : '' }
  }
  return fields
}

async function move(key: string, text: string): Promise<void> {
  const [, owner = '', kind = '', ...object] = key.split('/')
  const prefix = prefixOf(owner, kind, object)
  const parts = partsOf(kind, JSON.parse(text))
  await inRows(prefix, (rows) => {
    for (const [part, mine] of Object.entries(parts)) {
      const at = prefix + encodeURIComponent(part)
      const row: Row = { mine, version: 1, there: [null], at: Date.now() }
      if (!rows.has(at)) rows.set(at, row)
    }
  })
}

export async function moveOldDrafts(): Promise<void> {
  for (const key of Object.keys(localStorage).filter((one) => one.startsWith(KEY))) {
    const text = localStorage.getItem(key)!
    await move(key.replace(RESCUED, ''), text)
    localStorage.removeItem(key)
  }
  const store = createStore('drafts', 'drafts')
  for (const [key, text] of await entries<string, string>(store)) await move(key, text)
  await clear(store)
}
