/*
 * Finds the signed-in member's fetched files, asks for consent and has them removed while a view
 * shows the progress. The view comes through a function, so it is looked up when the removal
 * starts and not at setup, when it isn't mounted yet.
 */
import { toast, messageBox } from '@/commons/screen/feedback'
import { hasFiles } from '@/commons/download/files'
import { findFetched, removeFetched } from '@/commons/download/fetched'
import { rootVm } from '@/commons/session/setVm'
import type CacheView from '@/components/status/CacheView.vue'
import { texts } from '@/i18n'

/** Clears the files that can be fetched again. What the member did or downloaded is none of them. */
export function useClearing(view: () => InstanceType<typeof CacheView> | null) {
  async function clearCache(): Promise<void> {
    const {
      clearCacheMsg: message,
      clearFailed,
      noCache,
      tips: title,
    } = texts.profileStrings.setting
    const userId = rootVm.global.currentUser?.id
    // Without file storage or a member nothing is searched, and the empty list ends at the
    // `noCache` toast below.
    const { paths, bytes } =
      hasFiles() && userId ? await findFetched(userId) : { paths: [], bytes: 0 }
    if (!userId || !paths.length) return toast(noCache)
    const cancel = texts.componentsStrings.componentsCancel
    if ((await messageBox({ title, message, cancel })) !== 'confirm') return undefined
    try {
      // The size goes over in units of 1024 bytes, so 2048 bytes become 2.
      await view()?.open(bytes / 1024, (report) => removeFetched(userId, paths, report))
    } catch {
      await toast(clearFailed)
    }
    return undefined
  }

  return { clearCache }
}
