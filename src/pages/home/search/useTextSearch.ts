import { computed, ref, shallowRef, toRaw } from 'vue'
import { toast, toastLoadFailure } from '@/commons/screen/feedback'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { texts } from '@/i18n'
import { stillLatest } from '@/store/latest'
import type { HotTopic } from '@/store/home/searchTypes'
import { readPage } from '@/store/records'
import { store } from '@/store/store'
import { type Group, groups, groupsOf } from './groups'

const PAGE = 5
/** One slow kind keeps what the others have found back for so long, in ms. */
const PATIENCE = 2000

/** Of the query under way or asked last, which the screens of all scopes share. */
const status = ref<LoadStatus>('loading')
let wasAsked = false
/** Some kinds of the query under way have answered, and show. */
const hasSome = ref(false)
/** Groups that the member has closed; all others open with their first record. */
const closed = new Set<string>()

const search = () => store.state.search
const itemsOf = ({ kind }: Group) => search()[`search${kind}List`]
const isOver = ({ kind }: Group) => search()[`searchSearchMore${kind}Not`]

/** The store keeps no page for competitions, of which each scope has a list of its own. */
const matchPages = new WeakMap<object, number>()

/** The last one that was read. */
function pageOf(group: Group): number {
  if (group.kind !== 'Match') return search()[`searchSearch${group.kind}Page`]
  const matches = itemsOf(group)
  // After a reload their number has to tell.
  return matchPages.get(toRaw(matches)) ?? Math.ceil(matches.length / PAGE)
}

/** One page of a group: what the shown query finds, not what is in the box by now. */
async function askPage(group: Group, page: number): Promise<void> {
  const isCurrent = stillLatest('search')
  const { kind, action, text, more } = group
  const { searchTextVuex, searchHotTopicItem } = search()
  const wanted = { [text]: encodeURIComponent(searchTextVuex), id: searchHotTopicItem.id }
  const found = await store.dispatch(action, { page, pageSize: PAGE, ...more, ...wanted })
  if (!isCurrent()) return
  const { isLast } = readPage(found, { page, pageSize: PAGE })
  store.commit('SEARCH_SET_SEARCH_LOAD_MORE_NOT', {
    name: `searchSearchMore${kind}Not`,
    value: isLast,
  })
  if (kind === 'Match') return void matchPages.set(toRaw(itemsOf(group)), page)
  store.commit('SEARCH_SET_SEARCH_LOAD_MORE_NOT', { name: `searchSearch${kind}Page`, value: page })
}

export function useTextSearch(scope: () => string) {
  const covered = computed(() => groupsOf(scope()))
  const found = computed(() => covered.value.filter((group) => itemsOf(group).length > 0))
  const loadingMore = shallowRef<Group[]>([])

  function begin(text: string, topic: Partial<HotTopic>): void {
    store.commit('SEARCH_LEAVE_SCOPE', scope())
    void store.dispatch('searchNumberAdd', 0)
    store.commit('SEARCH_SET_SEARCH_DATAS_EMPRY')
    store.commit('SEARCH_INIT_SEARCH_DATAS')
    store.commit('SEARCH_SET_SEARCH_LOAD_MORE_NOT_ALL_INIT')
    store.commit('SEARCH_SET_SEARCH_TEXT_VUEX', text)
    store.commit('SEARCH_SET_HOT_TOPIC_ITEMS', topic)
    store.commit('SEARCH_SET_SCOPE', scope())
    store.commit('SEARCH_SET_SEARCH_LOAD_END', false)
    store.commit('SEARCH_SET_HISTORY_SHOW', false)
    store.commit('SEARCH_SET_PARTIAL', false)
    status.value = 'loading'
    hasSome.value = false
    wasAsked = true
    loadingMore.value = []
  }

  /** Searches for a text, or for the hot topic of that name. */
  async function ask(text: string, topic: Partial<HotTopic> = {}): Promise<void> {
    if (!covered.value.length) return toast(texts.homeStrings.homeSearchNotTypeContent)
    begin(text, topic)
    const isCurrent = stillLatest('search')
    let isLate = false
    const showSome = () => {
      if (!isLate || !isCurrent() || !found.value.length) return
      openFound()
      hasSome.value = true
    }
    const patience = setTimeout(() => {
      isLate = true
      showSome()
    }, PATIENCE)
    const asked = covered.value.map((group) => askPage(group, 1).finally(showSome))
    const answers = await Promise.allSettled(asked)
    clearTimeout(patience)
    if (!isCurrent()) return
    const isPartial = answers.some((answer) => answer.status === 'rejected')
    store.commit('SEARCH_SET_PARTIAL', isPartial)
    if (!found.value.length) status.value = isPartial ? 'loadError' : 'notSearchDatas'
    else showFound()
  }

  const titleOf = ({ title }: Group) => texts.homeStrings[title] as string

  function openFound(): void {
    // Folded in an earlier search, the groups would hide all that this one has found.
    const isHidden = !hasSome.value && found.value.every(({ kind }) => closed.has(kind))
    for (const group of found.value) {
      const title = titleOf(group)
      const isOpen = search().searchItems.includes(title)
      if (!isOpen && (isHidden || !closed.has(group.kind)))
        void store.dispatch('setSearchItems', title)
    }
  }

  function showFound(): void {
    openFound()
    store.commit('SEARCH_SET_SEARCH_LOAD_END', true)
  }

  /** The member opens or closes a group. */
  function returnSelect({ kind }: Group, title: string, isOpen: boolean): void {
    closed[isOpen ? 'delete' : 'add'](kind)
    void store.dispatch('setSearchItems', title)
  }

  const repeat = () => ask(search().searchTextVuex, search().searchHotTopicItem)

  async function askMore(group: Group): Promise<void> {
    if (loadingMore.value.includes(group)) return
    const isCurrent = stillLatest('search')
    loadingMore.value = [...loadingMore.value, group]
    try {
      await askPage(group, pageOf(group) + 1)
    } catch (failure) {
      if (isCurrent()) void toastLoadFailure(failure)
    } finally {
      if (isCurrent()) loadingMore.value = loadingMore.value.filter((one) => one !== group)
    }
  }

  const showsTags = computed(() => search().searchHistoryShow || search().searchScope !== scope())

  /** The app may have been ended while the query ran. */
  function resume(): void {
    const isBack = search().searchScope !== scope()
    store.commit('SEARCH_RETURN_TO_SCOPE', scope())
    if (isBack) loadingMore.value = []
    const { searchLoadEnd, searchIsPartial } = search()
    const isCutOff = (isBack || !wasAsked) && (!searchLoadEnd || searchIsPartial)
    if (showsTags.value) return
    if (isCutOff) return void repeat()
    // Open groups are known by their titles, which may be those of another language.
    const { searchItems } = search()
    const isOtherLanguage = !groups.some((group) => searchItems.includes(titleOf(group)))
    if (searchItems.length && isOtherLanguage) showFound()
  }

  return {
    status,
    returnSelect,
    showsTags,
    hasSome,
    found,
    loadingMore,
    itemsOf,
    isOver,
    ask,
    askMore,
    repeat,
    resume,
  }
}
