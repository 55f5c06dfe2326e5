import loginAPI from '@/api/login'
import { addressOf } from '../addressOf'
import { type Fields, http } from '@/commons/network/http'
import { logged } from '../logged'
import { masked } from '../masked'
import type { HomeContext } from './types'

/** The record of an attached file. */
export const getLookWorkFile = (context: HomeContext, id: string): Promise<Fields> =>
  masked(context, () => logged('file', http.get<Fields>(addressOf(loginAPI.fileUrl, id))))
