import { computed, ref } from 'vue'
import { useRouter } from 'vue-router'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import type { Topic } from '@/store/ask/records'
import { latest } from '@/store/latest'
import { type Id, listOf, sameId } from '@/store/records'
import { store } from '@/store/store'

const MOST = 5

type Tag = Pick<Topic, 'id' | 'name'>

/**
 * The topics that an expert names. Chooser and search share them, and begin with what the server has: to
 * send an empty choice after a reload would take all of them away.
 */
export function useExpertTags() {
  const router = useRouter()
  const chosen = computed(() => store.state.ask.selectTags)
  const isReady = computed(() => store.state.profile.expert.isTagsRead)
  const readStatus = ref<LoadStatus>('loading')

  async function read(): Promise<void> {
    if (isReady.value) return
    readStatus.value = 'loading'
    try {
      const { expertTopics } = await store.dispatch('getProfileExpertDetail')
      const topics = listOf(expertTopics).map(({ topic }) => topic as Topic)
      store.commit('SET_EXPERT_TAG', topics)
      store.commit('SET_TAGS_READ', true)
    } catch (failure) {
      readStatus.value = statusAfter(failure)
    }
  }
  void read()

  const isChosen = ({ id }: Tag) => chosen.value.some((one) => sameId(one.id, id))

  function addTag(tag: Topic): void {
    if (isChosen(tag)) store.commit('DEL_EXPERT_TAG', tag)
    else if (chosen.value.length >= MOST) void toast(texts.profileStrings.myExpertTages.maxTopic)
    else store.commit('ADD_EXPERT_TAG', tag)
  }

  const tagList = ref<Topic[]>([])
  const status = ref<LoadStatus>('loading')
  const own = {}
  async function find(wanted: { typeId?: Id; topicName?: string }): Promise<void> {
    const isWanted = latest(own)
    tagList.value = []
    status.value = 'loading'
    try {
      const found = await store.dispatch('getProfileTagsList', wanted)
      if (!isWanted()) return
      tagList.value = listOf(found)
      status.value = 'notDatas'
    } catch (failure) {
      if (isWanted()) status.value = statusAfter(failure)
    }
  }

  const { isSending, send } = useSending()
  /** Leads back to the expert's page, `steps` before this screen; a screen that opened first has none. */
  async function submit(steps: number): Promise<void> {
    const { editSuccess, editFailed } = texts.profileStrings.myExpertTages
    const from = router.currentRoute.value
    const topicIds = chosen.value.map(({ id }) => id).join(',')
    if (!(await send(() => store.dispatch('setProfileTopic', { topicIds }), editFailed))) return
    store.commit('SET_TAGS_READ', false)
    void toast(editSuccess)
    // The member may have left meanwhile.
    if (router.currentRoute.value !== from) return
    if (steps) router.go(-steps)
    else void router.replace({ name: 'profile-expert' })
  }

  return {
    chosen,
    isReady,
    readStatus,
    read,
    isChosen,
    addTag,
    tagList,
    status,
    find,
    isSending,
    submit,
  }
}
