/*
 * Pages through the recommended topics and keeps the member's choice beside them. The offered
 * topics live in the store, where each reply changes them, while the choice is held here and so
 * outlasts a change of page. The first page is asked for as soon as the composable is called.
 */
import { computed, ref } from 'vue'
import { failureText, toast } from '@/commons/screen/feedback'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { texts } from '@/i18n'
import { readPage } from '@/store/records'
import { store } from '@/store/store'

const PAGE = 12
const MOST = 5

export interface Topic {
  id: string
  name: string
}

export async function tellTopicFailure(failure: unknown): Promise<void> {
  const reason = (await failureText(failure)) || texts.componentsStrings.componentsSaveError
  await toast(`${texts.homeStrings.personMessageError}: ${reason}`)
}

/** The recommended topics, a page at a time, and those that the member has chosen from any page. */
export function useTopicChoice() {
  const chosen = ref<Topic[]>([])
  const statusLoad = ref<LoadStatus>('loadingOld')
  const offered = computed<Topic[]>(() => {
    const list = store.state.home.homeGetTopicList
    return 'items' in list ? list.items : []
  })
  let page = 0

  /** The next topics; after the last ones the first again. */
  async function replaceTopic(): Promise<void> {
    try {
      const asked = { page: page + 1, pageSize: PAGE }
      const { isLast } = readPage(await store.dispatch('getTopicListSync', asked), asked)
      // Moved only after a reply, so a failed page is asked for again. After the last page 0 makes
      // the next request ask for page 1.
      page = isLast ? 0 : asked.page
      statusLoad.value = 'notDatas'
    } catch (failure) {
      statusLoad.value = 'loadError'
      // With topics still on offer a toast tells of the failure; without them statusLoad alone
      // shows it.
      if (offered.value.length) await tellTopicFailure(failure)
    }
  }

  const deleteTopic = (name: string): void => {
    chosen.value = chosen.value.filter((topic) => topic.name !== name)
  }

  function getItems(topic: Topic): void {
    // A topic counts as chosen by its name, not its id. Tapping it again takes it out, even when
    // the choice is full; a sixth is refused with a toast.
    if (chosen.value.some(({ name }) => name === topic.name)) deleteTopic(topic.name)
    else if (chosen.value.length < MOST) chosen.value.push(topic)
    else void toast(texts.homeStrings.personMessageTextTypeOne)
  }

  void replaceTopic()
  return { chosen, offered, statusLoad, replaceTopic, getItems, deleteTopic }
}
