import { fetchAhead } from './fetchAhead'
import { startArrives } from './fetchStart'

interface Linked {
  files: string[]
  /** The places of large scripts. */
  large: number[]
  /** See `linkedScreens.ts`. `files`: indexes into the list above. */
  screens: [address: string, files: number[], asks: string[]][]
}

/**
 * A link names its screen at once: what that needs is on its way while the client starts. Returns what the
 * screen will ask.
 */
export function fetchLinked(): string[] {
  const content = document.querySelector<HTMLMetaElement>('meta[name="linked-files"]')?.content
  if (!content) return []
  const { files, large, screens } = JSON.parse(content) as Linked
  const path = window.location.hash.slice(1)
  const [address, places = [], asks = []] =
    screens.find(([beginning]) => path.startsWith(beginning)) ?? []
  const isEnglish = localStorage.getItem('LanguageSelection') === 'en'
  const names = places.map((place) => files[place]!)
  const wanted = names.filter((name) => !(isEnglish && /-zh-/.test(name)))
  const isStyle = (name: string) => name.endsWith('css')
  const isLarge = (name: string) => large.includes(files.indexOf(name))
  wanted.filter(isStyle).forEach(fetchAhead)
  // A small one waits for its trip, not for the line. What the start asks comes first.
  document.addEventListener('DOMContentLoaded', () =>
    wanted.filter((name) => !isStyle(name) && !isLarge(name)).forEach(fetchAhead),
  )
  // They would take half of the line from the start itself.
  void startArrives.then(() => wanted.filter(isLarge).forEach(fetchAhead))
  const id = address && /^[\w-]+/.exec(path.slice(address.length))?.[0]
  return id ? asks.map((question) => question.replace('*', id)) : []
}
