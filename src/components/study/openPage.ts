import { jumpToUrl } from '@/commons/links/links'
import { masked } from '@/store/masked'
import type { Id } from '@/store/records'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import { showCounted } from '@/store/study/sendStudy'

interface PageItem {
  id: Id
  name: string
  url?: string | undefined
}

/** Opens the web page of a subject's item, which counts as studied by that. */
export async function openPage({ id, name, url }: PageItem, subjectId: Id): Promise<void> {
  const isHere = staying()
  const opened = { courseId: subjectId, sectionId: id }
  await masked(store, () => store.dispatch('commitSubjectUrl', opened)).catch((error) =>
    console.warn('page:', error),
  )
  if (!isHere()) return
  const visit = jumpToUrl(url, name, String(subjectId))
  // The shell shows it over this screen, which hears of no return.
  void visit.then((isBack) => (isBack ? showCounted(subjectId, id) : undefined))
}
