/*
 * Lists four activities on other sites, timed around the given moment so that two are running, one
 * lies ahead and one is over. partnerSite makes the second one's address from the server's own
 * origin, and an origin without `//localhost` passes through it unchanged.
 */
import { externals } from '../company/catalogue'
import type { Ask } from '../kernel/kernel'
import { cover } from '../company/pictures'

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** Another name of this server, which the client is told to trust. */
export const partnerSite = (origin: string) => origin.replace('//localhost', '//partner.localhost')

/** Activities on other sites. `type` 1: the page wants to know who comes. */
export function externalsAt({ origin, now }: Pick<Ask, 'origin' | 'now'>) {
  const today = new Date(now).setHours(10, 0, 0, 0)
  // Only the first catalogue entry is used. Its type and times are written after the spread, so
  // they win over fields of the same name.
  const [festival] = externals
  return [
    {
      ...festival!,
      type: 0,
      beginTime: today - 2 * DAY,
      endTime: today + 12 * DAY,
    },
    {
      id: 'external-2',
      name: '线上健步走挑战',
      url: `${partnerSite(origin)}/demo/lesson?token={token}`,
      coverPath: cover('mountain'),
      type: 1,
      beginTime: today - DAY,
      endTime: today + 20 * DAY,
    },
    {
      id: 'external-3',
      name: '行业峰会直通车',
      url: 'javascript:alert(1)//http://summit.example.com',
      coverPath: cover('trophy'),
      type: 0,
      beginTime: today + 3 * DAY,
      endTime: today + 4 * DAY,
    },
    {
      id: 'external-4',
      name: '公益植树日报名',
      url: 'https://trees.example.com/2025',
      coverPath: cover('plant'),
      type: 0,
      beginTime: today - 40 * DAY,
      endTime: today - 39 * DAY,
    },
  ]
}
