import { type Fields, type HttpFailure, type Reply, http, send } from '../http'

interface Wrapped {
  method?: 'get' | 'post' | 'put' | 'delete'
  /** The query of a get, the fields of any other method. */
  params?: Fields
  timeout?: number
}

/** Resolves with the whole reply; most account actions go this way. */
export async function request<T>(
  address: string,
  { method = 'get', params = {}, timeout }: Wrapped = {},
  onOk?: (reply: Reply<T>) => void,
  onFail?: (failure: HttpFailure) => void,
): Promise<Reply<T>> {
  const fields = method === 'get' ? { params } : { body: params }
  try {
    const reply = await send<T>({
      method: method.toUpperCase() as Uppercase<typeof method>,
      url: address,
      timeout,
      ...fields,
    })
    onOk?.(reply)
    return reply
  } catch (failure) {
    onFail?.(failure as HttpFailure)
    throw failure
  }
}

/** The same request, resolving with the parsed body. */
export const requestJson = <T>(address: string, { method = 'get', params }: Wrapped = {}) =>
  http[method]<T>(address, params)
