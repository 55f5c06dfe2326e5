import { clientPage } from '@/commons/addresses/globalMethods'
import type { ShareItem } from '@/components/share/shareInfo'
import { indexApi } from '@/api/ask'
import { type FeedItem, kinds } from '@/store/ask/records'

/** The types by which links name them: the client opens such a link on the post. */
const linkTypes: Record<number, number> = {
  [kinds.question]: 9,
  [kinds.article]: 10,
  [kinds.share]: 11,
  [kinds.discussion]: 8,
}

export function sharedPost({ id, businessType, question }: FeedItem): ShareItem {
  const type = linkTypes[businessType] ?? 9
  const page = `${indexApi().shareOutSideUrl}/${encodeURIComponent(id)}/${type}`
  return {
    id: String(id),
    title: question?.title ?? '',
    description: question?.contentTxt ?? '',
    thumb: question?.img ?? '',
    businessType: type,
    media: { webpageUrl: clientPage(page) },
  }
}
