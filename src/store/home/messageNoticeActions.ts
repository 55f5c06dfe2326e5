/*
 * Reads the member's notices and marks them read or deletes them. Two ways of handling the loader
 * meet here: some actions run under masked, while others only lower a loader that the screen has
 * raised before. Ids for a change of several notices come as one string and are sent in parts.
 */
import { indexApi, messageApi } from '@/api/home'
import { addressOf } from '../addressOf'
import { toast } from '@/commons/screen/feedback'
import { leaveScreen } from '@/commons/screen/stepBack'
import { http } from '@/commons/network/http'
import { loadTexts, texts } from '@/i18n'
import { answered } from '../answered'
import { existing } from '../existing'
import { inParts } from '../inParts'
import { logged } from '../logged'
import { masked } from '../masked'
import type { Id, Page } from '../records'
import { staying } from '../staying'
import type { Context } from '../types'
import type { MessageState } from './message'
import type { NoticeRecord } from './messageTypes'

type MessageContext = Context<MessageState>

/** The screen raises the app-wide loader where it wants it. */
async function lowering<T>({ commit }: MessageContext, request: Promise<T>): Promise<T> {
  // The request has already begun when it is handed in. Lowering in finally makes sure that a
  // failed one doesn't leave the loader up.
  try {
    return await logged('notices', request)
  } finally {
    commit('UNMASK')
  }
}

/** The number of unread notices, in digits. */
export async function messageNoticeMessageNumber(_: MessageContext): Promise<string> {
  const reply = await http.get(`${messageApi().homeNoticeMessageNumber}?readStatus=0`)
  // The reply may be an object with a count or the bare number: { count: 3 } gives "3", and 5
  // gives "5". Object() lets the property be read in either case.
  return String((Object(reply) as { count?: number }).count ?? reply)
}

export const messageAtMyMessageNumber = (_: MessageContext): Promise<{ count?: number }> =>
  http.get(indexApi().my.count)

export const getMessageNoticeDatas = (
  context: MessageContext,
  { page, pageSize, readStatus }: { page: number; pageSize: number; readStatus?: number },
): Promise<Page<NoticeRecord>> => {
  // A readStatus of 0 adds no field to the query, just like a missing one.
  const wanted = { page, pageSize, ...(readStatus && { readStatus }) }
  return lowering(context, answered(http.get(messageApi().homeMessageNotice_URL, wanted)))
}

/** One that can't be had is left again, unless the member has gone on by then. */
export async function getMessageDetails(context: MessageContext, id: Id): Promise<NoticeRecord> {
  // Taken before the first wait, as it has to remember the screen on which the notice was asked
  // for.
  const isHere = staying()
  const address = addressOf(messageApi().homeMessageDetails_URL, id)
  try {
    const ask = () => logged('notice', answered(http.get<NoticeRecord>(address)))
    // Inside the try on purpose: an empty answer makes existing throw, and is then left like any
    // other failure.
    return existing(await masked(context, ask))
  } catch (failure) {
    if (isHere()) {
      // Texts that don't load must not keep the member on a screen without a notice, so that
      // failure is dropped and the step back still follows.
      await loadTexts().catch(() => {})
      void toast(texts.messageStrings.noticeFailed)
      leaveScreen()
    }
    // The caller still learns of the failure, also where the member has gone on and nothing was
    // shown.
    throw failure
  }
}

/**
 * The ids go into the address as they are given, commas included. That is why the action for a
 * single notice encodes its id first.
 */
const markRead = (context: MessageContext, ids: string): Promise<unknown> => {
  const url = messageApi().homeMessageDeleteSomeOne_URL
  return lowering(
    context,
    inParts(ids, (part) => http.put(`${url}?ids=${part}`)),
  )
}

/** Marks a notice read. */
export const deleteMessageNoticeSomeOne = (context: MessageContext, id: Id): Promise<unknown> =>
  markRead(context, encodeURIComponent(id))

/** Marks notices read; their ids are joined by commas. */
export const deleteMessageNoticeItems = markRead

export const messageNoticeListDeleteAll = (
  context: MessageContext,
  ids: string,
): Promise<unknown> =>
  masked(context, () => {
    // Runs under masked, so unlike markRead it doesn't count on the screen to have raised the
    // loader.
    const url = messageApi().homeDeleteMessage
    return logged(
      'notices',
      inParts(ids, (part) => http.put(`${url}?ids=${part}`)),
    )
  })
