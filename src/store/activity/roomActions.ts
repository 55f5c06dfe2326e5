/*
 * Three store actions for live rooms, each passing its input to one request and returning that
 * promise without touching the store.
 */
import api from '@/api/activity'
import { askList } from '../askList'
import { type Fields, http } from '@/commons/network/http'
import type { Id } from '../records'
import type { Context } from '../types'

/**
 * The id goes out twice: 5 ends the path as join_5 and stays in the form.
 */
export const joinGensee = (_: Context, form: Fields & { id: Id }): Promise<unknown> =>
  http.post(`${api.joinGensee}join_${form.id}`, form)

export const getRoomUserList = (_: Context, query: Fields): Promise<{ id: Id; name: string }[]> =>
  askList(api.getRoomUserList, query)

/** Outlives a page that closes. */
export const quitLive = (_: Context, { id, ...form }: Fields & { id: Id }): Promise<unknown> =>
  http.post(api.quitLive + id, form, { keepalive: true })
