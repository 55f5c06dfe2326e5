import { texts } from '@/i18n'
import { toast } from './feedback'
import { rootVm } from '../session/setVm'

const guarded = new Set<Element>()

/**
 * Without a network, the home, resource and profile pages let a member reach the downloads and
 * nothing else. `off` makes them react to clicks again.
 */
export function testCache(off: boolean): void {
  if (off) {
    for (const page of guarded) page.removeEventListener('click', onlyDownloads, true)
    guarded.clear()
    return
  }
  for (const name of pagesOf(String(rootVm.$router.currentRoute.value.name ?? ''))) {
    const page = document.querySelector(`.${name}`)
    page?.addEventListener('click', onlyDownloads, true)
    if (page) guarded.add(page)
  }
}

function pagesOf(route: string): string[] {
  if (route.includes('home-index')) return ['at-home', 'app-home-page']
  if (route.includes('resource')) return ['at-home', 'app-page-resource']
  return route === 'profile' ? ['at-home', 'app-profile-page'] : []
}

function onlyDownloads(event: Event): void {
  event.stopPropagation()
  event.preventDefault()
  if ((event.target as Element).closest('[class*="myDownLoad"]')) {
    void rootVm.$router.push('/profile/myDownload')
  } else {
    void toast(texts.homeStrings.noNet, 1000)
  }
}
