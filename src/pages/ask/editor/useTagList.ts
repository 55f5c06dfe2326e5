import { computed, ref } from 'vue'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { latest } from '@/store/latest'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

/** The tags of a type or with a name. Chooser and search share the store's list, which has those asked for last. */
export function useTagList() {
  const status = ref<LoadStatus>('loading')
  store.commit('SET_ARTICLE_TAG_LIST', [])

  async function load(wanted: { typeId?: Id; topicName?: string }): Promise<void> {
    const isWanted = latest('articleTagList')
    store.commit('SET_ARTICLE_TAG_LIST', [])
    status.value = 'loading'
    try {
      const found = await store.dispatch('getTotalTags', wanted)
      if (!isWanted()) return
      store.commit('SET_ARTICLE_TAG_LIST', found)
      status.value = 'notDatas'
    } catch (failure) {
      if (isWanted()) status.value = statusAfter(failure)
    }
  }
  return { tags: computed(() => store.state.ask.articleTagList), status, load }
}
