/*
 * Loads the member's posts through useRecord and hands on the first of them, with a status and the
 * function that starts the loading.
 */
import { computed } from 'vue'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { useRecord } from '@/components/status/useRecord'
import { listOf } from '@/store/records'
import { store } from '@/store/store'

/** The post that the member holds; of several the first. */
export function useOwnPost() {
  const {
    record: posts,
    status,
    load: init,
  } = useRecord(async () => listOf(await store.dispatch('getJobsList')))
  // Once the list is there, statusLoad is 'notDatas' even if it holds a post, so detail has to be
  // looked at before it.
  return {
    detail: computed(() => posts.value?.[0]),
    statusLoad: computed((): LoadStatus => (posts.value ? 'notDatas' : status.value)),
    init,
  }
}
