import { computed } from 'vue'
import { useRouter } from 'vue-router'
import { pageOf } from '@/commons/addresses/addresses'
import { texts } from '@/i18n'
import type { BottomNavItem } from '@/store/home/types'
import { sameId } from '@/store/records'
import { store } from '@/store/store'

export interface HomeTab {
  id: string
  name: string
  /** Class of the icon; the selected one's ends in "1". */
  img: string
  /** Address of the screen that the tab opens. */
  to: string
}

/** Until the organisation's tabs have arrived there is a way home and a way to sign in and out. */
const firstTabs = (): HomeTab[] => [
  { id: 'home', name: texts.homeStrings.homeTypeIndexText, img: 'home', to: '/home' },
  {
    id: 'profile',
    name: texts.homeStrings.homeTypeProfileText,
    img: 'profile',
    to: '/home/profile',
  },
]

/** The bottom tabs that the organisation has configured. */
export function useTabs() {
  const router = useRouter()
  // The home page brings them along; the client may have started on another tab.
  store.dispatch('loadFrame').catch(() => {})

  return computed<HomeTab[]>(() => {
    const { homeBottomNavConfig, homeHasNav } = store.state.home
    if (!homeHasNav) return firstTabs()
    return homeBottomNavConfig
      .filter(({ show, url }) => show === 1 && url)
      .map((tab) => ({ id: tab.id, name: tab.name, img: tab.img ?? '', to: addressOf(tab) }))
  })

  function addressOf(tab: BottomNavItem): string {
    const { homeSelectCompony, homeNewId, jiabusinesslist } = store.state.home
    const { url, businessId, bool } = tab
    const isBusiness = jiabusinesslist.some(({ id }) => sameId(id, homeSelectCompony))
    // Until the tabs of a business home arrive, those of the page before lead to it.
    if (url === '/business-home' || (url === '/home' && isBusiness))
      return `/business-home?id=${encodeURIComponent(homeSelectCompony)}`
    // Its screen lists the news of whoever the address names.
    if (url === '/home/new') {
      return `${url}/${encodeURIComponent(businessId || homeNewId || 0)}${bool ? `?bool=${bool}` : ''}`
    }
    // Whoever configures it may copy an address of this client.
    const [page, path] = url.split('#')
    if (path && (!page || pageOf(page) === pageOf(window.location.href))) return path
    if (!/^https?:/i.test(url)) return url
    const params = { address: encodeURI(url) }
    return router.resolve({ name: 'home-jump-out', params }).fullPath
  }
}
