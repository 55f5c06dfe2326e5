/*
 * Loads one knowledge item for a screen and keeps its status. The item is published only after
 * `prepared` has finished, and a failure there counts as a failure to load.
 */
import { ref, shallowRef } from 'vue'
import { failureText, messageBox } from '@/commons/screen/feedback'
import { type HttpFailure, isMute } from '@/commons/network/http'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import type { KnowledgeItem } from '@/store/knowledge/types'
import { staying } from '@/store/staying'
import { store } from '@/store/store'

/** The item of a screen. `prepared` runs before it shows. */
export function useKnowledgeItem(
  id: () => string,
  prepared: (item: KnowledgeItem) => unknown = () => {},
) {
  const knowledgeInfo = shallowRef<KnowledgeItem>()
  // Success leaves this as it is: `knowledgeInfo` is what tells that the item has come.
  const status = ref<LoadStatus>('loadingDetail')

  async function load(): Promise<void> {
    const isHere = staying()
    status.value = 'loadingDetail'
    try {
      const item = await store.dispatch('getKnowledgeInfo', id())
      if (!isHere()) return
      await prepared(item)
      knowledgeInfo.value = item
    } catch (failure) {
      status.value = statusAfter(failure)
      // The status changes on every failure, but a message appears only if the failure isn't mute
      // and the member is still here.
      const isTold = !isMute(failure as HttpFailure) && isHere()
      const message = isTold && (await failureText(failure))
      if (message) void messageBox({ message })
    }
  }
  // Without an id nothing is asked for until `load` is called.
  if (id()) void load()

  return { knowledgeInfo, status, load }
}
