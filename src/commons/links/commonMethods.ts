import { screenCanAskAgain } from './screenCanAskAgain'
import { openObject } from './objectKinds'
import { rootVm } from '../session/setVm'
import { throughSignIn } from './vouched'
import { decoded, segment } from '../addresses/addresses'

export interface RouterLink {
  type?: string
  url?: string
  businessId?: string
  businessType?: string
}

/**
 * Opens what an address of the client names, with the home screen beneath it; `fallback` opens all
 * other addresses.
 */
export function filterRouterPath(link: RouterLink, fallback: () => void): void {
  const { type = 'url', url = '' } = link
  const path = pathOf(url)
  const id = segment(type === 'url' ? idOf(path) : (link.businessId ?? ''))

  const { $router, $store } = rootVm
  const arrival = $router.push('/home').catch(() => {})
  setTimeout(async () => {
    await arrival
    // Whose session has ended goes there by the sign-in, which keeps the whole address.
    if (url.startsWith('/') && !$store.state.login.isLogin) return fallback()
    // Whoever tapped on something else meanwhile stays there.
    if (!$router.currentRoute.value.path.startsWith('/home')) return
    const open = id && entries.find(([part]) => path.search(part) >= 0)?.[1]
    if (!open) return fallback()
    // The actions tell the member themselves what went wrong.
    await throughSignIn(url.split('#').pop()!, () =>
      open(id, url).catch((failure) => screenCanAskAgain(failure, LINK) && fallback()),
    )
  }, 1000)
}

const LINK = { isByLink: true }

const entries: [part: string | RegExp, open: (id: string, url: string) => Promise<unknown>][] = [
  ['study/course/detail', (id, url) => openObject('course', id, { ...marksOf(url), ...LINK })],
  ['study/subject/detail', (id) => openObject('subject', id)],
  [
    'classdetails',
    (id, url) => {
      const isByCode = getQueryStringByUrl('from', url) === 'code'
      return rootVm.$store.dispatch('before_goto_class', { key: { id, isByCode, ...LINK } })
    },
  ],
  ['activity/basic/exam', (id) => openObject('exam', id, { from: 'qrcode', ...LINK })],
  // Answers that were given, and what belongs to a class or a course, open as they are.
  [/activity\/research\/(?!answer|tran).*\/0$/, (id) => openObject('questionnaire', id, LINK)],
  ['lottery/0', (id) => rootVm.$router.push(`/lottery/0/${id}`)],
  // Lists and the form for a new session stand under the same address.
  [
    /activity\/gensee(QN|-share|\/transfer|\/detail)?(\/(?!transfer$|detail$)[^/]*)?$/,
    (id) => openObject('live', id, LINK),
  ],
]

/** The route within an address, without the queries around it. Messengers begin theirs with "&", too. */
const pathOf = (url: string) => url.split('#').pop()!.split(/[?&]/)[0]!

/** What the address of a course says behind the id: its type, and whether it is compulsory. */
function marksOf(url: string): { type?: number; isRequired?: number } {
  const [, type, isRequired] = /detail\/[^/]*\/(\d+)(?:\/(\d+))?/.exec(pathOf(url)) ?? []
  return {
    ...(Number(type) && { type: Number(type) }),
    ...(isRequired && { isRequired: Number(isRequired) }),
  }
}

/** Addresses of questionnaires carry one more segment after the id, and those of courses up to two. */
function idOf(path: string): string {
  const course = /study\/course\/detail\/([^/]*)/.exec(path)
  if (course) return course[1]!
  const segments = path.split('/')
  return segments[segments.length - (path.includes('activity/research') ? 2 : 1)] ?? ''
}

/** The query parameter `name` of the page's own address. */
export function getQueryString(
  name: string,
  match: ArrayLike<string | undefined> | null = parameter(name, location.search.slice(1)),
): string | null {
  const value = match?.[2]
  return value === undefined ? null : decoded(value).replace('/', '')
}

export function getQueryStringByUrl(name: string, url: string): string | null {
  const value = parameter(name, url.split('?')[1] ?? '')?.[2]
  return value === undefined ? null : decoded(value)
}

function parameter(name: string, query: string): RegExpExecArray | null {
  const exact = name.replace(/[^\w-]/g, '\\$&')
  return new RegExp(`(^|&)${exact}=([^&#]*)`).exec(query)
}
