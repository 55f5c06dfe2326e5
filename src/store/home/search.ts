/*
 * Holds the mutations and actions of the search, from its text and page counters to the rows of
 * each kind. An action built by `finds` loads the request module, asks for one page, commits the
 * rows to the list of its kind and then counts itself as ended. `searchNumberAdd` with 0 starts a
 * new query, after which answers to the earlier one are neither added nor counted. When the scope
 * changes, a copy of the state waits in `left`, outside the store, until that scope is returned to
 * or the store is replaced.
 */
import { HttpFailure } from '@/commons/network/http'
import { latest, stillLatest } from '../latest'
import { lazily } from '../lazily'
import { type Page, newRows } from '../records'
import { sets } from '../sets'
import type { Context } from '../types'
import type { SearchSource } from './searchRequests'
import { type Ends, type Pages, type SearchState, ends, lists, pages } from './searchState'
import type { Found, FoundKind, TextSearch } from './searchTypes'

type State = SearchState

/** What a search within another scope has covered, until that one is left. */
const left = new Map<string, State>()

const set = sets<State>()

const adds =
  (kind: FoundKind) =>
  (search: State, items: Found[]): void => {
    // The kind is part of the field name, so 'Exam' fills `searchExamList`. This is the array in
    // the state itself, and a further page lengthens it.
    const known = search[`search${kind}List`]
    known.push(...newRows(known, items))
  }

const additions = {
  SEARCH_SEARCH_SET_COURSE_LIST: adds('Course'),
  SEARCH_SEARCH_SET_SPECIAL_LIST: adds('Special'),
  SEARCH_SEARCH_SET_EXAM_LIST: adds('Exam'),
  SEARCH_SEARCH_SET_ACTIVITY_LIST: adds('Activity'),
  SEARCH_SEARCH_SET_GENSEE_LIST: adds('Gensee'),
  SEARCH_SEARCH_SET_CLASS_LIST: adds('Class'),
  SEARCH_SEARCH_SET_MATCH_LIST: adds('Match'),
  SEARCH_SEARCH_SET_QUESTION_LIST: adds('Question'),
  SEARCH_SEARCH_SET_EXPERT_LIST: adds('Expert'),
  SEARCH_SEARCH_SET_TOPIC_LIST: adds('Topic'),
  SEARCH_SEARCH_SET_KNOWLEDGE_LIST: adds('Knowledge'),
}
type Addition = keyof typeof additions

/** A search by text or hot topic; what it finds is added by `addition`. */
const finds =
  (source: SearchSource, addition: Addition | ((asked: TextSearch) => Addition)) =>
  async ({ commit, dispatch }: Context<State>, asked: TextSearch): Promise<Page<Found>> => {
    // Taken before the first await. Taken after the import, it would let a request pass as current
    // although a new query began while the module was loading.
    const isCurrent = stillLatest('search')
    try {
      // Callers get an `HttpFailure` here too, instead of the raw error of a failed import.
      const requests = await import('./searchRequests').catch(() => {
        throw new HttpFailure(0)
      })
      const found = await requests.ask(source, asked)
      const name = typeof addition === 'string' ? addition : addition(asked)
      if (isCurrent()) commit(name, found.items)
      return found
    } finally {
      // Runs after the rows are in, and for a failed request as well, so the count reaches the
      // number of requests asked even when some kinds fail.
      if (isCurrent()) void dispatch('searchNumberAdd')
      // Not tied to `isCurrent`: an outdated request lowers the mask too.
      commit('UNMASK')
    }
  }

/**
 * Courses and specials share this choice: type 0 goes to the courses, anything else, also a type
 * left out, to the specials.
 */
const byType = ({ type }: TextSearch): Addition =>
  type === 0 ? 'SEARCH_SEARCH_SET_COURSE_LIST' : 'SEARCH_SEARCH_SET_SPECIAL_LIST'

export const search = {
  mutations: {
    ...additions,
    SEARCH_SET_HISTORY_SHOW: set('searchHistoryShow'),
    SEARCH_SET_SEARCH_LOAD_END: set('searchLoadEnd'),
    SEARCH_SET_HOT_TOPIC_ITEMS: set('searchHotTopicItem'),
    SEARCH_SET_HOT_TOPIC_DATAS: set('searchHotTopicDatas'),
    SEARCH_SET_SEARCH_TEXT_VUEX: set('searchTextVuex'),
    SEARCH_SET_PARTIAL: set('searchIsPartial'),
    SEARCH_SET_SCOPE: set('searchScope'),
    SEARCH_SET_CLICK_COURSE_INDEX: set('searchCourseListSelectIndex'),
    SEARCH_SET_NUMBER: set('searchNumber'),
    SEARCH_VOICE_REQUEST: set('voiceSearchData'),
    SEARCH_UNIT_CONFIG: set('unitConfigData'),
    SEARCH_ACCESS_TOKEN: set('getAccessTokenData'),
    SEARCH_BOT_CATEGORy: set('botCategoryData'),

    SEARCH_LEAVE_SCOPE(search: State, scope: string) {
      const { searchScope } = search
      // `scope` is the one about to be entered; nothing is kept when it stays the same or none was
      // set. The copy is shallow and shares its arrays with the state, so the lists must be
      // emptied by putting new arrays in place, as `lists()` does, not by cutting the old ones.
      if (searchScope && searchScope !== scope) left.set(searchScope, { ...search })
    },
    /** Brings the results back that the scope had. */
    SEARCH_RETURN_TO_SCOPE(search: State, scope: string) {
      const before = search.searchScope === scope ? undefined : left.get(scope)
      if (!before) return
      // Requests still running belong to the scope being left; without this their rows would be
      // pushed into the lists brought back.
      latest('search')
      if (search.searchScope) left.set(search.searchScope, { ...search })
      // The copy carries its own `searchScope`, so the state names the right scope again without a
      // separate step.
      Object.assign(search, before)
      // `left` holds only scopes that are not shown. With 'all' shown and 'Exam' kept, a return to
      // 'Exam' leaves just 'all' in it.
      left.delete(scope)
    },
    SEARCH_SET_SEARCH_ITEMS_EMPTY(search: State) {
      search.searchItems = []
    },
    /** Opens a group, or closes it. */
    SEARCH_SET_SEARCH_ITEMS(search: State, title: string) {
      const others = search.searchItems.filter((one) => one !== title)
      // A shorter list means the title was there. From ['a', 'b'], 'a' gives ['b'], and 'a' once
      // more gives ['b', 'a'].
      const wasOpen = others.length < search.searchItems.length
      search.searchItems = wasOpen ? others : [...others, title]
    },
    SEARCH_SET_SEARCH_LOAD_MORE_NOT(
      search: State,
      { name, value }: { name: keyof Pages | keyof Ends; value: number | boolean },
    ) {
      Object.assign(search, { [name]: value })
    },
    SEARCH_SET_SEARCH_LOAD_MORE_NOT_ALL_INIT(search: State) {
      Object.assign(search, ends())
    },
    /** Competitions keep their flag. */
    SEARCH_INIT_SEARCH_DATAS(search: State) {
      const { searchSearchMoreMatchNot } = search
      // The order matters: `ends()` sets every flag to false, and the saved one for competitions
      // must come after it to survive.
      Object.assign(search, pages(), ends(), { searchSearchMoreMatchNot })
    },
    /** With 1, the text goes as well. */
    SEARCH_SET_SEARCH_DATAS_EMPRY(search: State, flag?: number) {
      // Only the rows go; page counters and end flags stay until `SEARCH_INIT_SEARCH_DATAS` resets
      // them.
      Object.assign(search, lists())
      if (Number(flag) === 1) search.searchTextVuex = ''
    },

    /** A reset of the whole store doesn't reach what is left here. */
    REPLACE_STATE() {
      left.clear()
    },
  },

  actions: {
    courseSearch: finds('Course', byType),
    subjectSearch: finds('Subject', byType),
    examSearch: finds('Exam', 'SEARCH_SEARCH_SET_EXAM_LIST'),
    activitySearch: finds('Activity', 'SEARCH_SEARCH_SET_ACTIVITY_LIST'),
    genseeSearch: finds('Gensee', 'SEARCH_SEARCH_SET_GENSEE_LIST'),
    classSearch: finds('Class', 'SEARCH_SEARCH_SET_CLASS_LIST'),
    questionSearch: finds('Question', 'SEARCH_SEARCH_SET_QUESTION_LIST'),
    articleExpert: finds('Expert', 'SEARCH_SEARCH_SET_EXPERT_LIST'),
    topicExpert: finds('Topic', 'SEARCH_SEARCH_SET_TOPIC_LIST'),
    knowledgeExpert: finds('Knowledge', 'SEARCH_SEARCH_SET_KNOWLEDGE_LIST'),
    matchSearch: finds('Match', 'SEARCH_SEARCH_SET_MATCH_LIST'),

    async setSearchItems({ commit }: Context<State>, title: string): Promise<void> {
      commit('SEARCH_SET_SEARCH_ITEMS', title)
    },
    async setSearchTextVuex({ commit }: Context<State>, text: string): Promise<void> {
      commit('SEARCH_SET_SEARCH_TEXT_VUEX', text)
    },
    async searchSetHistoryShow({ commit }: Context<State>, isShown: boolean): Promise<void> {
      commit('SEARCH_SET_HISTORY_SHOW', isShown)
    },
    async searchSetItemsEmpty({ commit }: Context<State>): Promise<void> {
      commit('SEARCH_SET_SEARCH_ITEMS_EMPTY')
    },
    async emptySearchDatas({ commit }: Context<State>, flag?: number): Promise<void> {
      commit('SEARCH_SET_SEARCH_DATAS_EMPRY', flag)
    },
    /** One more request has ended. With 0, a new query begins. */
    async searchNumberAdd(
      { state: { searchNumber }, commit }: Context<State>,
      count?: number,
    ): Promise<void> {
      if (count === 0) latest('search')
      // `??` lets a count of 0 be set as it is, while a missing one adds 1, as from 3 to 4.
      // Nothing is awaited between reading and writing, so two requests that end close together
      // both count.
      commit('SEARCH_SET_NUMBER', count ?? searchNumber + 1)
    },

    ...lazily(() => import('./searchTopics'), {
      getHotTopicDatas: 0,
      getHotTopicCourseDatas: 0,
      getHotTopicSubjectDatas: 0,
      getHotTopicKnowledgeDatas: 0,
      getHotTopicTrueDatas: 0,
      getPopularTopics: 0,
    }),
    ...lazily(() => import('./searchAssistant'), {
      voicerequset: 0,
      unitService: 0,
      unitConfig: 0,
      getAccessToken: 0,
      getBotCategory: 0,
      assistantActionQuest: 0,
    }),
  },
}
