import {
  type Found,
  type FoundKind,
  type HotTopic,
  type Resources,
  FOUND_KINDS,
} from './searchTypes'

type Lists = { [K in FoundKind as `search${K}List`]: Found[] }
export type Pages = { [K in Exclude<FoundKind, 'Match'> as `searchSearch${K}Page`]: number }
export type Ends = { [K in FoundKind as `searchSearchMore${K}Not`]: boolean }

/** One field for each kind. */
const fields = <T>(name: (kind: FoundKind) => string, value: () => T): never =>
  Object.fromEntries(FOUND_KINDS.map((kind) => [name(kind), value()])) as never

export const lists = (): Lists =>
  fields(
    (kind) => `search${kind}List`,
    () => [],
  )
export const ends = (): Ends =>
  fields(
    (kind) => `searchSearchMore${kind}Not`,
    () => false,
  )
export function pages(): Pages {
  // Competitions have no counter.
  const { searchSearchMatchPage: _, ...counted } = fields(
    (kind) => `searchSearch${kind}Page`,
    () => 1,
  ) as Record<string, number>
  return counted as Pages
}

/** What a search covers and has found. It is kept on the phone, so the start has it already. */
export const createSearch = () => ({
  ...lists(),
  ...pages(),
  ...ends(),
  searchHotTopicItem: {} as Partial<HotTopic>,
  searchTextVuex: '',
  /** What the last query covered: "all", or one kind. */
  searchScope: '',
  /** Shows the tags in place of the results. */
  searchHistoryShow: true,
  searchHotTopicDatas: [] as HotTopic[],
  /** Titles of the groups that are open. */
  searchItems: [] as string[],
  searchLoadEnd: true,
  /** Some kinds could not be loaded, as when the app was ended during the query. */
  searchIsPartial: false,
  /** Requests of the query that have ended. */
  searchNumber: 0,
  searchCourseListSelectIndex: '' as number | '',
  voiceSearchData: [] as Resources | never[],
  unitConfigData: {} as object,
  getAccessTokenData: '',
  botCategoryData: '' as unknown,
})
export type SearchState = ReturnType<typeof createSearch>
