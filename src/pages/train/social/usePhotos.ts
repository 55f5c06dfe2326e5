/*
 * Fetches every page of a class's photos into the store and reads them back from there. Calling
 * usePhotos makes the class the open one, and both the reading and the storing check that it still
 * is, so photos of one class don't appear under another.
 */
import { computed, ref } from 'vue'
import { getModuleCoverUrl } from '@/commons/format/covers'
import { toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { latest } from '@/store/latest'
import { allPages } from '@/store/allPages'
import { type Id, listOf, sameId } from '@/store/records'
import { store } from '@/store/store'

/** The photos of a class, which its album and its viewer share. */
export function usePhotos(classId: Id) {
  store.commit('SET_OPEN_CLASS', classId)
  const status = ref<LoadStatus>('loading')
  const isLoading = ref(false)
  const own = computed(() => store.state.class_store)
  const photoData = computed(() =>
    sameId(own.value.openClass, classId) ? own.value.photoData : [],
  )

  async function load(): Promise<void> {
    const isLatest = latest('class photos')
    isLoading.value = true
    status.value = 'loading'
    try {
      const found = await allPages(async (wanted) => {
        const page = await store.dispatch('getClassPhotoData', { classId, ...wanted })
        // A photo without an id goes by its src, taken here before that is turned into a cover
        // address.
        return listOf(page).map((one) => ({ ...one, id: one.id ?? one.src }))
      })
      // A reply that a newer load has overtaken, or whose class is no longer open, is dropped
      // before it reaches the store.
      if (!isLatest() || !sameId(own.value.openClass, classId)) return
      const photos = found.map((one) => ({
        ...one,
        src: getModuleCoverUrl(one.src, 'class'),
      }))
      store.commit('SET_PHOTO_DATA', photos)
      status.value = 'notDatas'
    } catch (failure) {
      status.value = statusAfter(failure)
      // With photos already on display a toast tells of the failure; otherwise status alone
      // carries it.
      if (photoData.value.length) void toastFailure(failure)
    } finally {
      isLoading.value = false
    }
  }

  return { photoData, status, isLoading, load }
}
