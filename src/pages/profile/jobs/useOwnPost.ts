import { ref, shallowRef } from 'vue'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import type { Post } from '@/store/profile/jobActions'
import { listOf } from '@/store/records'
import { store } from '@/store/store'

/** The post that the member holds; of several the first. */
export function useOwnPost() {
  const detail = shallowRef<Post>()
  const statusLoad = ref<LoadStatus>('loadingDetail')

  async function init(): Promise<void> {
    if (!detail.value) statusLoad.value = 'loadingDetail'
    try {
      detail.value = listOf(await store.dispatch('getJobsList'))[0]
      statusLoad.value = 'notDatas'
    } catch {
      statusLoad.value = 'loadError'
    }
  }
  void init()
  return { detail, statusLoad, init }
}
