import type { LocationQuery, Router } from 'vue-router'

const first = (value: LocationQuery[string] | undefined) => String([value].flat()[0] ?? '')

/**
 * The screen that a shared link or a free sign-in asks for. Anyone may write such a link: what is no
 * screen of the client leads home. With two queries in the link the route stands in the second one,
 * or, where it wasn't encoded, in the first.
 */
export function linkTarget(query: LocationQuery, router: Pick<Router, 'resolve'>): string {
  const { autoPath, path1, path2 } = query
  const written = [autoPath, path2, path1].map((value) => first(value).replace(/^routerPath=/, ''))
  const found = written.find((one) => /^\/(?!\/)/.test(one)) ?? '/home'
  // Messengers put "&" behind an id, also where no query has begun.
  const path = found.replace(/^([^?&]*)&/, '$1?')
  const [screen] = router.resolve(path).matched.slice(-1)
  return screen && screen.name !== 'qrScan' ? path : '/home'
}
