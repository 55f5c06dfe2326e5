import { messageApi } from '@/api/home'
import { http } from '@/commons/http'
import type { Context } from '../types'

export const message = {
  state: {},
  actions: {
    /** How much the member hasn't read yet, of all kinds of messages. */
    messageAllMessageNumber(_: Context): Promise<{ count?: number }> {
      return http.get(messageApi().homeAllMessageNumber)
    },
  },
}
