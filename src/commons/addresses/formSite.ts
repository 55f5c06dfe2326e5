import { shallowRef } from 'vue'
import { type Fields, http } from '../network/http'

/**
 * The site of the company that is typed in a form before the sign-in. It serves that form alone: whoever is signed in
 * stays with their own until a sign-in there has succeeded.
 */
export const formSite = shallowRef<string>()

const options = (limit?: { timeout: number }) => ({ ...limit, site: formSite.value })

/** Requests of such forms. */
export const atFormSite = {
  get: <T>(url: string, params?: Fields): Promise<T> => http.get(url, params, options()),
  post: <T>(url: string, fields?: Fields, limit?: { timeout: number }): Promise<T> =>
    http.post(url, fields, options(limit)),
}
