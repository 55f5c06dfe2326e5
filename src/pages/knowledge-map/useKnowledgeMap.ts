/*
 * Keeps the state of the map screen: the graph, the node being read about, the way that led to it
 * and the paging of its list. `open` loads the roots and draws them, `expand` asks the store for
 * what belongs to a node and grows the graph by the answer, and `loadMore` reads on in its list.
 * `follow` and `goBack` both end in `expand`. Since answers may come after the member has moved
 * on, `latest` and the `expansion` counter decide which of them may still change the state.
 */
import { computed, ref, shallowRef } from 'vue'
import { memberKnown } from '@/commons/session/memberKnown'
import { isOffline } from '@/commons/network/isOffline'
import { rootVm } from '@/commons/session/setVm'
import { latest } from '@/store/latest'
import { type MapNode, NodeKind, type PageParams } from '@/store/knowledgeMap/types'
import { store } from '@/store/store'
import { MapGraph, keyOf } from './graph'
import { legendsData } from './palette'

const FIRST: PageParams = { page: 1, pageSize: 10 }

type Answer = Promise<unknown[] | false | void>

/** What a tap on each kind of node asks for. */
const expansions: Record<number, (data: MapNode) => Answer> = {
  [NodeKind.lectuer]: (data) => store.dispatch('lecturerRelated', { data, pageParams: FIRST }),
  [NodeKind.content]: (data) => store.dispatch('getMyCourseList', { data, pageParams: FIRST }),
  [NodeKind.tags]: (data) => store.dispatch('tagsEmit', { data }),
  [NodeKind.subordinate]: (data) => store.dispatch('subordinateList', { data, pageParams: FIRST }),
  [NodeKind.person]: (data) => store.dispatch('subStudySituation', { data }),
  [NodeKind.course]: (data) => store.dispatch('courseRelated', { data, pageParams: FIRST }),
  [NodeKind.subject]: (data) => store.dispatch('courseRelated', { data, pageParams: FIRST }),
  [NodeKind.interested]: (data) => store.dispatch('interestedContent', { data }),
  [NodeKind.post]: (data) => store.dispatch('postRelated', { data }),
  [NodeKind.position]: (data) => store.dispatch('positionRelated', { data }),
  [NodeKind.group]: (data) => store.dispatch('groupRelated', { data }),
}

type Pager = (data: MapNode, pageParams: PageParams) => Promise<object | false>

const relatedPage: Pager = (data, pageParams) =>
  store.dispatch('relatedTopicPage', { data, pageParams })

/** Lists that have further pages. */
const pagers: Partial<Record<number, Pager>> = {
  [NodeKind.content]: (_, pageParams) => store.dispatch('myCourseListPage', { pageParams }),
  [NodeKind.lectuer]: (data, pageParams) =>
    store.dispatch('getLecturerCoursePage', { data, pageParams }),
  [NodeKind.course]: relatedPage,
  [NodeKind.subject]: relatedPage,
  [NodeKind.subordinate]: (_, pageParams) =>
    store.dispatch('subordinateListPage', { pageParams: { ...pageParams, isRequired: 1 } }),
}

/** The lists that name groups and subordinates. */
const LISTS: Partial<Record<number, number>> = {
  [NodeKind.group]: NodeKind.tags,
  [NodeKind.person]: NodeKind.subordinate,
}

/** The member, around whom the map grows. */
const centre = () => ({
  key: 'member',
  x: 0,
  y: 0,
  node: {
    name: 'member',
    showName: rootVm.global.currentUser?.fullName ?? '',
    category: -1,
    disType: -1,
  },
})

/** The map, the node that the member reads about, and the pages of its list. */
export function useKnowledgeMap() {
  const graph = shallowRef<MapGraph>()
  // `graph` is a shallow ref, so nodes added inside it trigger nothing. This counter is raised
  // after each `grow` to tell watchers.
  const version = ref(0)
  const turns = ref(0)
  const showActiveContent = shallowRef<MapNode>()
  /** The nodes whose lists have led to this one, from each to the next. */
  const way = shallowRef<MapNode[]>([])
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const loading = ref(false)
  const loadMoreNot = ref(true)
  // The last page that was read, not the one being asked for.
  let page = 1
  /** How far each list was read that the store still has. */
  const ends = new Map<number, { page: number; isLast: boolean }>()
  // Rises with each full or restored expansion, so `loadMore` can tell whether its list is still
  // the open one.
  let expansion = 0
  let refreshed: Promise<unknown> = Promise.resolve()

  const map = computed(() => store.state.knowledgeMap)

  /** Brings roots that are new. While the member reads about a node, the map stays as it is. */
  function drawRoots(): void {
    const roots = map.value.initDataList
    const known = graph.value?.nodes
    if (showActiveContent.value) return
    // Roots that are all known leave the graph untouched, with everything that has grown on it.
    // One unknown root is enough to build a new graph from the centre and the roots alone.
    if (known && roots.every((root) => known.has(keyOf(root)))) return
    graph.value = new MapGraph(centre(), roots)
    turns.value++
  }

  /** False where some of its roots got lost. */
  async function open(): Promise<boolean> {
    // The member is awaited as well, because `centre` reads the name of the current user when the
    // roots are drawn.
    const [isWhole] = await Promise.all([
      store.dispatch('mapTemplateInit', { legendsData }),
      memberKnown(),
    ])
    drawRoots()
    return isWhole
  }

  /** The member may have learned something meanwhile. Long lists stay as they are. */
  async function refresh(): Promise<void> {
    if (await isOffline()) return
    await open()
    const node = showActiveContent.value
    // A list read beyond its first page is left out, as are one still being expanded and one whose
    // next page is on its way.
    if (node && state.value === 'ready' && page === 1 && !loading.value) {
      store.commit('SET_ASKED_AGAIN', true)
      // The promise is kept for `loadMore` to wait for. Its failure is swallowed, so a refresh
      // without success neither shows an error nor breaks the reading of the next page.
      refreshed = expansions[node.disType]!(node).catch(() => {})
      await refreshed
    }
  }

  /** Back to the whole map. */
  function close(): void {
    // Makes an expansion under way outdated, so that its answer can't set the state of a node that
    // is closed.
    latest(graph)
    way.value = []
    showActiveContent.value = undefined
    // Must come after the active node is cleared, since `drawRoots` does nothing while there is
    // one.
    drawRoots()
    turns.value++
  }

  // Goes by the flag that the store holds now, so it must run right after the answer for this
  // node.
  function noteEnd({ disType }: MapNode): void {
    loadMoreNot.value = !map.value.hasNextPage
    ends.set(disType, { page, isLast: loadMoreNot.value })
  }

  // `from` is the way to the node. Asking again for the node that is already open keeps the
  // present way.
  async function expand(node: MapNode, from: MapNode[] = []): Promise<void> {
    const isWanted = latest(graph)
    const left = showActiveContent.value
    if (node !== left) way.value = from
    // Set only on the way from a group or person back to the list of its kind. If the subordinates
    // were read to page 3, coming back from a person restores page 3 and its end without a
    // request.
    const end = left && LISTS[left.disType] === node.disType && ends.get(node.disType)
    expansion++
    showActiveContent.value = node
    loading.value = false
    if (end) {
      state.value = 'ready'
      page = end.page
      loadMoreNot.value = end.isLast
      turns.value++
      return
    }
    // From here on the list starts afresh, so its old end must not be restored, even if the
    // request fails.
    ends.delete(node.disType)
    state.value = 'loading'
    loadMoreNot.value = true
    // Reset before the request: an action that never sets the flag then counts as having no
    // further page.
    store.commit('SET_HAS_NEXT_PAGE', false)
    store.commit('SET_ASKED_AGAIN', false)
    turns.value++
    // Failure becomes `false`, which an answer without a list, `undefined`, is not: that one still
    // ends as ready.
    const found = await expansions[node.disType]!(node).catch(() => false as const)
    // The nodes join the graph even if the member has moved on. Only the reading state below is
    // reserved for the latest expansion.
    if (found) {
      graph.value!.grow(node, found as MapNode[])
      version.value++
    }
    if (!isWanted()) return
    page = 1
    state.value = found === false ? 'failed' : 'ready'
    turns.value++
    if (found) noteEnd(node)
  }

  /** Opens what a list names, which the map may not show yet. */
  function follow(node: MapNode): Promise<void> {
    // The node is hung onto the present one first, then looked up by its key, so that `expand`
    // gets the object the graph holds.
    const from = showActiveContent.value!
    graph.value!.grow(from, [node])
    version.value++
    return expand(graph.value!.nodes.get(keyOf(node))!.node, [...way.value, from])
  }

  // With the way A, B this opens B and leaves A as the way. It needs a way that isn't empty.
  const goBack = () => expand(way.value.at(-1)!, way.value.slice(0, -1))

  async function loadMore(): Promise<void> {
    const node = showActiveContent.value!
    loading.value = true
    // Counted on from the last page that arrived, so after a reply of `false` the same page is
    // asked for again.
    const next = { ...FIRST, page: page + 1 }
    const own = expansion
    // A refresh reads the first page anew. Waiting for it keeps the two answers in order.
    await refreshed
    // Another expansion has already reset `loading`, so there is nothing to tidy up here or after
    // the reply.
    if (own !== expansion) return
    const reply = await pagers[node.disType]!(node, next)
    if (own !== expansion) return
    loading.value = false
    if (!reply) return
    page = next.page
    noteEnd(node)
  }

  return {
    graph,
    version,
    turns,
    showActiveContent,
    way,
    state,
    loading,
    loadMoreNot,
    open,
    expand,
    follow,
    goBack,
    loadMore,
    turn: () => void turns.value++,
    refresh,
    close,
  }
}
