import { computed, watch } from 'vue'
import { useRouter } from 'vue-router'
import { toast } from '@/commons/screen/feedback'
import { useKeptForm } from '@/components/form/useKeptForm'
import { usePagedList } from '@/components/list/usePagedList'
import { texts } from '@/i18n'
import { type Topic, topicsOf } from '@/store/ask/records'
import { type Id, sameId } from '@/store/records'
import { sentOnce } from '@/store/sentOnce'
import { store } from '@/store/store'

const MOST = 5

type Tag = Pick<Topic, 'id' | 'name'>

const isSameChoice = (one: Tag[], other: Tag[]) =>
  one.length === other.length && one.every(({ id }) => other.some((tag) => sameId(tag.id, id)))

/**
 * The topics that an expert names. Chooser and search share them. They begin with what the server has, and
 * what is chosen stays on the device until it is submitted.
 */
export function useExpertTags() {
  const router = useRouter()
  const chosen = computed(() => store.state.ask.selectTags)

  async function read(kept: { topics?: Tag[] }): Promise<{ topics: Tag[] }> {
    const { expertTopics } = await store.dispatch('getProfileExpertDetail')
    const topics = topicsOf(expertTopics).map(({ id, name }) => ({ id, name }))
    // The server may send them in any order.
    return { topics: kept.topics && isSameChoice(kept.topics, topics) ? kept.topics : topics }
  }
  const { form, send, ...kept } = useKeptForm(
    'expert topics',
    () => ['own'],
    { topics: [] as Tag[] },
    // The choice stands on the screen, and is reviewed.
    { read, mineHolds: true },
  )
  watch(
    () => form.topics,
    (topics) => store.commit('SET_EXPERT_TAG', [...topics]),
    { immediate: true },
  )

  const isChosen = ({ id }: Tag) => chosen.value.some((one) => sameId(one.id, id))

  function addTag(tag: Topic): void {
    const isOn = isChosen(tag)
    if (!isOn && chosen.value.length >= MOST) {
      return void toast(texts.profileStrings.myExpertTages.maxTopic)
    }
    store.commit(isOn ? 'DEL_EXPERT_TAG' : 'ADD_EXPERT_TAG', tag)
    form.topics = chosen.value.map(({ id, name }) => ({ id, name }))
  }

  let sought: { typeId: Id; topicName: string }
  const found = usePagedList<Topic>({
    pageSize: Infinity,
    ask: () => store.dispatch('getProfileTagsList', sought),
  })
  function find({ typeId = '' as Id, topicName = '' }): void {
    sought = { typeId, topicName }
    found.restart()
  }

  const isUnderReview = async () =>
    Boolean((await store.dispatch('getProfileExpertDetail')).auditTopicCount)

  const request = (topics: Tag[], isWanted: () => boolean) =>
    sentOnce({
      about: ['expert topics'],
      content: topics.map(({ id }) => id).join(','),
      before: isUnderReview,
      // Only an expert without a request under review can send one: any there is now is this one.
      find: async (wasUnderReview) => (!wasUnderReview && (await isUnderReview())) || undefined,
      async post(requestId) {
        const topicIds = topics.map(({ id }) => id).join(',')
        await store.dispatch('setProfileTopic', { topicIds, requestId })
        return true
      },
      isWanted,
    })

  /** Leads back to the expert's page, `steps` before this screen; a screen that opened first has none. */
  async function submit(steps: number): Promise<void> {
    const { editSuccess, editFailed } = texts.profileStrings.myExpertTages
    const from = router.currentRoute.value.path
    if (!(await send(({ topics }, isWanted) => request(topics, isWanted), editFailed))) return
    void toast(editSuccess)
    // The member may have left meanwhile.
    if (router.currentRoute.value.path !== from) return
    if (steps) router.go(-steps)
    else void router.replace({ name: 'profile-expert' })
  }

  return {
    ...kept,
    chosen,
    isChosen,
    addTag,
    tagList: found.items,
    findStatus: found.status,
    find,
    submit,
  }
}
