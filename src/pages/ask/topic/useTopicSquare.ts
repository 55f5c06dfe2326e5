/*
 * Pages through the topics of one type, either all topics or those the member follows. The chosen
 * index decides the type id, which each request reads anew. The first page loads at once, and
 * `select` starts over with another type.
 */
import { computed, reactive, ref } from 'vue'
import { useTopicTypes } from '@/components/ask/useTopicTypes'
import { usePages } from '@/components/list/usePages'
import { type Topic, isFollowed } from '@/store/ask/records'
import { store } from '@/store/store'

const SIZE = 10

/** The topics of the chosen type. All topics open on the type that was chosen last. */
export function useTopicSquare(isMine: boolean) {
  const ask = store.state.ask
  const types = useTopicTypes()
  const own = ref(0)
  const selected = computed(() => (isMine ? own.value : ask.selTopicType.index))
  // Index 0 stands for no particular type, so the types are shifted by one: 3 means
  // `types.value[2]`, and 0 finds nothing and gives an empty id.
  const typeId = () => types.value[selected.value - 1]?.id ?? ''

  const items = reactive<Topic[]>([])
  const pages = usePages<Topic>({
    pageSize: SIZE,
    countsByStart: !isMine,
    hasLeft: (topic) => isMine && !isFollowed(topic),
    ask: ({ page, pageSize }, start) =>
      isMine
        ? store.dispatch('getMyAttentionTopic', { id: typeId(), page, pageSize, timeOrder: 'desc' })
        : store.dispatch('getTopicSquareList', { id: typeId(), start, pageSize }),
    rows: () => items,
    // The first page replaces all rows, a later one goes to the end. The array itself stays the
    // same.
    fill: (rows, isFirst) =>
      items.splice(isFirst ? 0 : items.length, isFirst ? items.length : 0, ...rows),
  })

  void pages.loadTop()

  function select(index: number): void {
    const id = index ? (types.value[index - 1]?.id ?? '') : ''
    if (isMine) own.value = index
    else store.commit('SET_TOPIC_TYPE', { index, id })
    // Comes after the new choice is stored, because the request takes its type id from there.
    pages.restart()
  }

  return { types, selected, select, items, ...pages }
}
