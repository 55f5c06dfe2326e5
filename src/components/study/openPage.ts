import { jumpToUrl } from '@/commons/links/links'
import type { Id } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'

interface PageItem {
  id: Id
  name: string
  url?: string | undefined
}

/**
 * Opens the web page of a subject's item. Nothing waits for its end: a link may lead to a screen of the
 * client, which never reports one.
 */
export async function openPage({ id, name, url }: PageItem, subjectId: Id): Promise<void> {
  const isHere = staying()
  const visit = { courseId: subjectId, sectionId: id }
  await store.dispatch('commitSubjectUrl', visit).catch((error) => console.warn('page:', error))
  if (isHere()) void jumpToUrl(url, name, String(subjectId))
}
