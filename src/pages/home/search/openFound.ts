import { type ObjectKind, openObject } from '@/commons/links/objectKinds'
import { openSubject, openSubjectById } from '@/components/study/openSubject'
import type { Found } from '@/store/home/searchTypes'
import { store } from '@/store/store'

/** Opens what a search has found. The actions behind it tell the member what went wrong. */
export function openFound(kind: ObjectKind, found: Found): void {
  const { subjectType, url } = found
  const id = (kind === 'expert' ? found.member?.id : undefined) ?? found.id
  if (kind !== 'subject' || !store.state.login.isLogin) {
    openObject(kind, String(id)).catch(() => {})
  } else if (subjectType === undefined) void openSubjectById(id)
  else void openSubject({ id, subjectType, ...(url && { url }) })
}
