import { latest } from '@/store/latest'
import { masked } from '@/store/masked'
import type { Id } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { SubjectCard } from '@/store/study/types'

const SUBJECT = 2

/** Opens a subject as its page, as a level map, or in the other system that it belongs to. */
export function openSubject({ id, ...card }: Pick<SubjectCard, 'id' | 'subjectType' | 'url'>) {
  const { subjectType, url } = card
  const link = { type: SUBJECT, id: String(id), ...(subjectType && { subjectType }) }
  // The actions tell the member themselves what went wrong.
  return store.dispatch('gotoLinkBybusinessType', { ...link, ...(url && { url }) }).catch(() => {})
}

/** For records that don't tell of which kind the subject is. */
export async function openSubjectById(id: Id): Promise<void> {
  const isLatest = latest('subject by id')
  const isHere = staying()
  const ask = () => store.dispatch('getSubjectType', id)
  const known = await masked(store, ask).catch(() => ({}))
  if (isLatest() && isHere()) await openSubject({ id, ...known })
}
