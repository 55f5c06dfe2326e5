import { type Fields, http } from '@/commons/network/http'
import { answered } from './answered'
import { type Listed, counted, listOf } from './records'

/**
 * A list from the back end, by itself or in a page: a missing one is empty, and an empty row is none. How long
 * the whole one is goes along, for those who read it by pages.
 */
export async function askList<T>(url: string, params?: Fields): Promise<T[]> {
  const reply = await answered(http.get<Listed<T>>(url, params))
  return counted(listOf(reply), reply)
}
