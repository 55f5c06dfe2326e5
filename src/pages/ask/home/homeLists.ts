/*
 * Keeps the four lists of the home: recommended and followed entries, experts and topics. Each one
 * pairs rows in the store with a pager that asks the back end for more, from a start position.
 * `homeLists` creates the set once for each store state and hands out the same one afterwards.
 */
import { toRaw } from 'vue'
import { type Counting, createPages } from '@/components/list/usePages'
import { type Row, keepList } from '@/store/ask/lists'
import { type Expert, type FeedItem, type Topic, isFollowed } from '@/store/ask/records'
import type { AskState } from '@/store/ask/state'
import { store } from '@/store/store'

const SIZE = 20

/** Without `fill` the action itself puts the rows into the store. */
function storeList<T>(
  list: Counting<T> & {
    rows: () => readonly T[]
    fill?: (rows: T[], isFirst: boolean) => void
  },
) {
  return createPages<T>({
    pageSize: SIZE,
    countsByStart: true,
    // Stands before the spread, so that a list's own `fill` replaces it.
    fill() {},
    ...list,
  })
}

function feed(
  state: AskState,
  name: 'askMessageDatasAll' | 'askMessageDatasMe',
  action: 'allDynamic' | 'relateToMe',
) {
  const pages = storeList<FeedItem>({
    rows: () => state[name] as FeedItem[],
    ask: ({ pageSize }, start) => store.dispatch(action, { start, size: pageSize }),
    // Unfollowing takes an entry out of the followed list only; in the recommended one it stays.
    hasLeft: (item) => name === 'askMessageDatasMe' && !isFollowed(item),
  })
  // Lets the store take out a row of this list. The pager must hear of it: with 20 rows loaded and
  // one removed, only 19 are left to count from.
  keepList({
    rows: () => state[name],
    remove(row: Row) {
      state[name].splice(state[name].indexOf(row as FeedItem), 1)
      pages.removed()
    },
  })
  return pages
}

function createLists(state: AskState) {
  // An unknown name, or types that haven't arrived, give an empty id.
  const typeOf = (name: string) =>
    state.topicSquareTypes.find((type) => type.name === name)?.id ?? ''
  return {
    recommended: feed(state, 'askMessageDatasAll', 'allDynamic'),
    followed: feed(state, 'askMessageDatasMe', 'relateToMe'),
    experts: storeList<Expert>({
      rows: () => state.expertList,
      ask: ({ pageSize }, start) =>
        store.dispatch('getExpertList', {
          topicType: typeOf(state.expertMenuSelected),
          start,
          pageSize,
        }),
      // The first page replaces the experts, later ones are added behind them.
      fill: (more, isFirst) =>
        store.commit('ASK_SET_EXPERT_LIST', isFirst ? more : [...state.expertList, ...more]),
    }),
    topics: storeList<Topic>({
      rows: () => state.topicList,
      ask: ({ pageSize }, start) =>
        store.dispatch('getTopicSquareListDatas', {
          id: typeOf(state.topicMenuSelected),
          start,
          pageSize,
        }),
    }),
  }
}

type Lists = ReturnType<typeof createLists>
/**
 * Held weakly, so the lists of a state that is gone can go with it.
 */
const lists = new WeakMap<object, Lists>()

/**
 * The home stands in two places, alone and as a tab: both show the same lists, and go on loading where the
 * other one stopped. Another session has another state, and begins anew.
 */
export function homeLists(): Lists {
  const state = store.state.ask
  // A reactive proxy and its raw object are different keys, so reading and writing both use the
  // raw one.
  const known = lists.get(toRaw(state))
  if (known) return known
  const created = createLists(state)
  lists.set(toRaw(state), created)
  return created
}
