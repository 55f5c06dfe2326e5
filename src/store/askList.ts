import { type Fields, http } from '@/commons/network/http'
import { answered } from './answered'
import { type Listed, listOf } from './records'

/** A list from the back end, by itself or in a page: a missing one is empty, and an empty row is none. */
export async function askList<T>(url: string, params?: Fields): Promise<T[]> {
  return listOf(await answered(http.get<Listed<T>>(url, params)))
}
