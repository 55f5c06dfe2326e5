import { indexApi } from '@/api/home'
import { type Fields, http } from '@/commons/network/http'
import { logged } from '../logged'
import { masked } from '../masked'
import type { HomeContext } from './types'

/** Hands in a scanned lottery code. */
export const homeGetLottery = (context: HomeContext, form: Fields): Promise<Fields> =>
  masked(context, () => logged('lottery', http.post<Fields>(indexApi().homeLottery, form)))
