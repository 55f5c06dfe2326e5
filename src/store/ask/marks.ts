import { questionDetails, topicSquare } from '@/api/ask'
import { type Fields, http, isUnclear } from '@/commons/network/http'
import { addressOf } from '../addressOf'
import { answered } from '../answered'
import type { Id } from '../records'
import { settled } from '../settled'
import { type Mark, kinds } from './records'
import { sentAgain } from './sentAgain'

/** Some answers don't name the new mark, and one may get lost. Without its id nobody can take it away again. */
async function marked(url: string, form: Fields, look: () => Promise<Mark | null>): Promise<Mark> {
  let mark: Mark | null | undefined
  await settled(
    async () => (mark = await answered(http.post<Mark>(url, form))),
    async (failure) => isUnclear(failure) && Boolean((mark = await look())?.id),
  )
  return mark?.id ? mark : ((await look().catch(() => null)) ?? {})
}

export const followed = (url: string, form: { businessId: Id; businessType: number }) =>
  marked(url, form, () =>
    http.get(topicSquare().topicSquareIsAttentionUrl, { businessId: form.businessId }),
  )

export const praised = (url: string, form: { objectId: Id; objectType: number }) => {
  const { getReplyDatasUrl, questionDetailsUrl } = questionDetails()
  const record = form.objectType === kinds.discussion ? getReplyDatasUrl : questionDetailsUrl
  return marked(
    url,
    form,
    async () =>
      (await http.get<{ praise?: Mark }>(addressOf(record, form.objectId))).praise ?? null,
  )
}

/** Nobody else can have taken a member's own mark away. */
export const unmarked = (url: string, id: Id): Promise<Mark> =>
  sentAgain(() => http.delete(addressOf(url, id)))
