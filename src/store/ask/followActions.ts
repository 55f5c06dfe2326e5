/*
 * Follows and unfollows from the topic square and tells the member how it went. Both actions hand
 * a request that is already running to `told`, which shows a toast and passes the reply or the
 * failure on.
 */
import { topicSquare } from '@/api/ask'
import { toast } from '@/commons/screen/feedback'
import { loadTexts, texts } from '@/i18n'
import type { Id } from '../records'
import type { Context } from '../types'
import { followed, unmarked } from './marks'
import type { Mark } from './records'

/** What a member follows, by the kind of object. */
export interface Follow {
  businessId: string
  businessType: number
}

async function told<T>(
  request: Promise<T>,
  done: 'askFollowSuccess' | 'askCancelfollowSuccess',
): Promise<T> {
  try {
    const reply = await request
    await loadTexts()
    void toast(texts.askStrings[done])
    return reply
  } catch (failure) {
    void toast('操作失败')
    // Thrown on after the toast: otherwise a failed follow would resolve with undefined and look
    // like success to the caller.
    throw failure
  }
}

export const topicSquareAttention = (_: Context, follow: Follow): Promise<Mark> =>
  told(followed(topicSquare().topicSquareAttentionUrl, follow), 'askFollowSuccess')

/** Takes the id of the follow record. */
export const topicSquareCancelAttention = (_: Context, id: Id): Promise<unknown> =>
  told(unmarked(topicSquare().topicSquareCancelAttentionUrl, id), 'askCancelfollowSuccess')
