/* What the home page's modules ask before they show. Each must be written exactly as its loader writes it. */

interface HomeModule {
  id: string
  moduleCode: string
  regionCode?: string
  appStyle?: string
  type?: string | number
  companyType?: number
  dataSource?: number
  dataRange?: number
}

interface Entry {
  id: string
  dataId: string
  dataType: number
}

/** Whose contents are shown. `root` is the signed-in member's own organisation. */
interface Owner {
  organization: string
  root?: string | undefined
}

/**
 * The whole address is part of the key under which an answer waits, so the order of the fields and
 * their encoding count: ids "a,b" become `ids=a%2Cb`.
 */
function question(path: string, fields: Record<string, unknown>): string {
  // Drops null and undefined only: 0 stays, as in `orderBy=0`.
  const known = Object.entries(fields).filter(([, value]) => value != null)
  return `${path}?${new URLSearchParams(known.map(([name, value]) => [name, String(value)]))}`
}

const RANKINGS: Partial<Record<string, [path: string, size: number]>> = {
  'rank-knowledge': ['course-study/knowledge/rank-browse-count', 3],
  'rank-topic': ['system/topic/rank-watch', 10],
  'rank-question': ['ask-bar/question/home-hot', 5],
}

/** The list behind a module. */
export function listAddress(module: HomeModule, { organization, root }: Owner): string | undefined {
  const { id: moduleHomeConfigId, moduleCode, type, dataRange, regionCode } = module
  const clientType = 2
  switch (moduleCode) {
    case 'big-banner':
    case 'small-banner':
      return question('system/home-advertisement', { moduleHomeConfigId, clientType })
    case 'layout': {
      // With layout-2 it is 5, with any other style 4, and 6 where the style is missing or empty.
      const size = module.appStyle ? (module.appStyle === 'layout-2' ? 5 : 4) : 6
      return question('system/home-content', { moduleHomeConfigId, size, clientType })
    }
    case 'lecturer':
      return question('training/home-lecturer', { moduleHomeConfigId, size: 100 })
    case 'news':
      return question('system/home-news', { organizationId: organization, size: 7 })
    case 'rank': {
      // An unknown region leaves `path` undefined, and the module then asks nothing.
      const [path, size] = RANKINGS[regionCode ?? ''] ?? []
      // With root o1 and organisation o2, source 0 gives o1 and source 1 gives o2. Without a known
      // root it is o2 either way.
      const organizationId = (module.dataSource === 0 && root) || organization
      return path && question(path, { size, type: dataRange ?? 0, organizationId })
    }
    case 'newest':
    case 'hottest': {
      const isHottest = moduleCode === 'hottest'
      // The newest come as 7 with `orderBy=0`, the hottest as 4 with `orderBy=1`. A `dataRange` on
      // a newest module is left out, even if it is set.
      return question('course-study/rank-study/cached', {
        organizationId: (module.companyType === 1 && root) || organization,
        page: 1,
        pageSize: isHottest ? 4 : 7,
        orderBy: Number(isHottest),
        type,
        dataRange: isHottest ? dataRange : undefined,
      })
    }
    // The caller stops at undefined, so a module of an unknown kind costs no request.
    default:
      return undefined
  }
}

/** Detail records by the kind of content, in the order in which they are asked for. */
const DETAILS: [dataType: number, path: string][] = [
  [1, 'training/student/class-info/front/find-by-ids'],
  [2, 'course-study/gensee/front/find-by-ids'],
  [3, 'exam/exam/front/find-by-ids'],
  [4, 'exam/research-activity/front/find-by-ids'],
  [9, 'course-study/course-info/front/find-by-ids'],
  [10, 'course-study/course-info/front/find-by-ids'],
  [6, 'course-study/external-activity/list'],
]

/**
 * Must agree with `detailsOf`: these are the modules for which it can return something. `askAhead`
 * sends their lists first; one missing here would still be asked, but after the others.
 */
export const leadsOn = ({ moduleCode, regionCode }: HomeModule): boolean =>
  ['layout', 'newest', 'hottest'].includes(moduleCode) || regionCode === 'rank-topic'

/** Files of the banner that shows first, and of the next. */
export const bannersOf = (
  { moduleCode }: HomeModule,
  list: { appImagePath?: string }[],
): string[] =>
  moduleCode === 'big-banner'
    ? list.slice(0, 2).flatMap(({ appImagePath }) => appImagePath || [])
    : []

/** What a module asks about the entries of its list. */
export function detailsOf({ moduleCode, regionCode }: HomeModule, list: Entry[]): string[] {
  const all = list.map(({ id }) => id).join(',')
  // Otherwise an empty list would be asked about with an empty `ids`.
  if (!list.length) return []
  if (moduleCode === 'newest' || moduleCode === 'hottest') {
    return [question('course-study/course-info/front/find-by-ids', { ids: all })]
  }
  if (regionCode === 'rank-topic') {
    return [question('ask-bar/attention/is-attention-by-topics', { hotTopics: all })]
  }
  if (moduleCode !== 'layout') return []
  // One request for each kind that occurs, in the order of the table and not of the list. Kinds 9
  // and 10 share a path but stay two requests; an entry whose kind isn't in the table is passed
  // over.
  return DETAILS.flatMap(([kind, path]) => {
    // The comparison is strict, so a kind that came as the string "9" would match nothing.
    const ids = list.flatMap(({ dataId, dataType }) => (dataType === kind ? dataId : []))
    return ids.length ? question(path, { ids: ids.join(',') }) : []
  })
}
