import { firstHomeApi } from '@/api/firstHome'
import { rootVm } from '@/commons/session/setVm'
import { askList } from '../askList'
import type { HomeContext, HomeOwner } from './types'

/**
 * The business homes: page 1 asks for all of them, later pages show more of those. On a business home
 * that isn't the member's it leads back to the home page and rejects.
 */
export async function getHomebusinessApi({ commit }: HomeContext, page: number): Promise<number> {
  if (page > 1) {
    commit('HOME_SET_BUSINESS_DATAS', { page })
    return 1
  }
  const list = await askList<HomeOwner>(firstHomeApi().homebusinessUrl, {
    pageSize: 10_000,
    page: 1,
  })
  commit('HOME_SET_BUSINESS_DATAS', { page: 1, list })

  const { name, query } = rootVm.$router.currentRoute.value
  if (name !== 'business-home') return 1
  const shown = list.find(({ id }) => String(id) === query.id)
  if (shown) {
    commit('HOME_SET_SELECT_COMPONY', shown.id)
    return 1
  }
  commit('SYSTEM_SET_ORGANIZATION_ID_SELECT')
  commit('HOME_EMPTY_ALL_DATAS')
  await rootVm.$router.replace({ name: 'home-index' })
  throw new Error('not a business home of this member')
}
