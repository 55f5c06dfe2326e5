/*
 * Lists the home pages that a member can switch to and carries out the switch. Rows are computed
 * from the store's home state, so they follow each page of business homes that busineLoind
 * fetches. Choosing a business home only changes the route, while choosing an organisation changes
 * the store first and then opens or loads the home page.
 */
import { computed, ref } from 'vue'
import { useRouter } from 'vue-router'
import { chooseSetting } from '@/commons/storage/memberSettings'
import { memberOf } from '@/store/home/lists'
import type { HomeOwner } from '@/store/home/types'
import { sameId } from '@/store/records'
import { store } from '@/store/store'

/** One home page to choose. */
export interface OwnerRow {
  owner: HomeOwner
  name: string
  isBusiness: boolean
}

/**
 * An empty short name also falls back to the name, and without either the result is empty.
 */
const nameOf = ({ shortName, name = '' }: HomeOwner) => shortName || name

/** The organisations and business homes whose home pages the member may open. */
export function useOwners() {
  const router = useRouter()
  const groupDatasToggle = ref(false)
  const home = computed(() => store.state.home)
  const root = computed(() => memberOf(home.value)?.rootOrganization)

  const canSwitch = computed(
    () => home.value.homeOrganizationIdDatas.length > 0 || home.value.homebusinesslist.length > 0,
  )
  // The root organisation comes first, even without a name. The others are left out when they
  // repeat its id or have no name; business homes follow unfiltered.
  const rows = computed<OwnerRow[]>(() => [
    ...(root.value ? [row(root.value, root.value.name ?? '')] : []),
    ...home.value.homeOrganizationIdDatas
      .filter((owner) => !sameId(owner.id, root.value?.id) && nameOf(owner))
      .map((owner) => row(owner, nameOf(owner))),
    ...home.value.homebusinesslist.map((owner) => row(owner, nameOf(owner), true)),
  ])
  const hasMore = computed(
    () => home.value.jiabusinesslist.length > home.value.homebusinesslist.length,
  )

  // Declared after rows, which is fine as long as rows is first read later: a computed runs its
  // function only on reading.
  const row = (owner: HomeOwner, name: string, isBusiness = false) => ({ owner, name, isBusiness })

  async function choose({ owner, isBusiness }: OwnerRow) {
    groupDatasToggle.value = false
    // Choosing the home that already stands there just closes the list.
    if (sameId(owner.id, home.value.homeSelectCompony)) return
    if (isBusiness) {
      await router.push({ name: 'business-home', query: { id: owner.id } })
      return
    }
    store.commit('HOME_SET_SELECT_COMPONY', owner.id)
    store.commit('SYSTEM_SET_ORGANIZATION_ID_SELECT', owner)
    chooseSetting('S_HOME_PAGE', owner)
    store.commit('HOME_EMPTY_ALL_DATAS')
    // The home page loads by itself when it is opened.
    if (router.currentRoute.value.name !== 'home-index') await router.push({ name: 'home-index' })
    else await store.dispatch('getHomeId', { id: owner.id })
  }

  // Asks for the page after the store's businPage; the number isn't raised here.
  const busineLoind = () => store.dispatch('getHomebusinessApi', home.value.businPage + 1)

  return { groupDatasToggle, canSwitch, rows, hasMore, choose, busineLoind }
}
