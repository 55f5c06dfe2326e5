import { onActivated, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { HttpFailure } from '@/commons/network/http'
import { useAside } from '@/components/status/useAside'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import type { BusinessModule, HotTopicItem } from '@/store/home/types'
import { listOf, sameId } from '@/store/records'
import { store } from '@/store/store'
import { onSessionChange } from '@/components/view/onSessionChange'
import { hasHotTopics } from './components'

/** Loads the business home that the route names, when it is opened and when another one is. */
export function useBusinessHome() {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  const loading = ref(false)
  const businessList = ref<BusinessModule[]>([])

  const idOfRoute = () => String(route.value.query.id ?? '')

  /** Another home page may have taken this one's place. */
  const isHere = (id: string) =>
    currentRoute.value.name === 'business-home' &&
    idOfRoute() === id &&
    sameId(store.state.home.homeSelectCompony, id)

  /** No home page has told the frame yet who the member is, which offers them the way there. */
  const isFirst = () => store.state.login.isLogin && store.state.home.homeUserFirstDatas === 1
  async function knowMember(): Promise<void> {
    const session = await store.dispatch('getHomeFirst')
    if (session.currentUser) store.commit('HOME_SET_USER_FIRST_DATAS', session)
  }
  useAside(knowMember, { of: () => isFirst() || undefined })

  /** Leads home from one that isn't the member's, which needs no second try. */
  async function listHomes(): Promise<void> {
    await store.dispatch('getHomebusinessApi', 1).catch((failure: unknown) => {
      if (failure instanceof HttpFailure) throw failure
    })
  }
  useAside(listHomes, { of: () => (store.state.login.isLogin ? idOfRoute() : undefined) })

  const topicsOf = ({ arrList }: BusinessModule) => listOf(arrList as unknown as HotTopicItem[])

  /** They stand in the store, where a follow changes them from any screen. */
  function showTopics(module: BusinessModule, index: number): void {
    const { home, login } = store.state
    if (!hasHotTopics(module) || (login.isLogin && home.homeHotDatas[index])) return
    const datas = topicsOf(module).map((topic) => ({ ...topic, followId: null }))
    store.commit('HOME_SET_HOT_DATAS', { index, datas })
  }
  async function readFollows(): Promise<void> {
    const id = idOfRoute()
    const isWanted = () => isHere(id)
    const read = (module: BusinessModule, index: number) =>
      hasHotTopics(module) &&
      store.dispatch('getHotTopics', { index, topics: topicsOf(module), isWanted })
    await Promise.all(businessList.value.map(read))
  }
  const mayFollow = () => store.state.login.isLogin && businessList.value.some(hasHotTopics)
  useAside(readFollows, { of: () => (mayFollow() ? businessList.value : undefined) })

  async function load(): Promise<void> {
    const id = idOfRoute()
    loading.value = true
    store.commit('HOME_LOAD_STATUE', 'loadingDetail')
    try {
      const [list] = await Promise.all([
        store.dispatch('getBusinessModules', id),
        // Brings the tabs and the colours, and tells the store itself when it fails.
        store.dispatch('getHomeId', { id, businessType: 1 }),
      ])
      if (!isHere(id) || store.state.home.homeStatusLoad === 'loadError') return
      list.forEach(showTopics)
      businessList.value = list
      store.commit('HOME_LOAD_END', true)
    } catch {
      if (!isHere(id)) return
      store.commit('HOME_LOAD_END', false)
      store.commit('HOME_LOAD_STATUE', 'loadError')
    } finally {
      loading.value = false
    }
  }

  function open() {
    const id = idOfRoute()
    if (isHere(id) && store.state.home.homeLoadEnd && businessList.value.length) return
    store.commit('HOME_EMPTY_ALL_DATAS')
    store.commit('HOME_SET_SELECT_COMPONY', id)
    businessList.value = []
    void load()
  }
  onActivated(open)
  watch(idOfRoute, open)
  onSessionChange(open)

  return { businessList, loading, load }
}
