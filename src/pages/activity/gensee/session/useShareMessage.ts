/*
 * Builds what is shared of a live session, and builds it again whenever the session's details
 * change. The join link has to be asked for first, so the message is undefined until that answer
 * comes.
 */
import { shallowRef, watch } from 'vue'
import { filterHTMLTag } from '@/commons/format/filters'
import type { ShareItem } from '@/components/share/shareInfo'
import type { LiveSessionDetail } from '@/store/activity/genseeTypes'
import { store } from '@/store/store'
import { wholeLink } from './wholeLink'

const LIVE = 4

/** Shares a session with members: whoever opens the link signs in first. */
export function useShareMessage(gensee: () => LiveSessionDetail) {
  const message = shallowRef<ShareItem>()

  async function make(): Promise<void> {
    const { id, subject, genseeDesc, coverPath, cover } = gensee()
    const { insiderUrl } = await store.dispatch('getGenseeJoinUrl', { genseeId: id })
    message.value = {
      id: String(id),
      title: subject,
      description: filterHTMLTag(genseeDesc ?? ''),
      thumb: coverPath || cover || '',
      businessType: LIVE,
      media: { webpageUrl: wholeLink(insiderUrl) },
    }
  }
  // A failed request is passed over: the message stays as it was, undefined if there was none yet.
  watch(gensee, () => make().catch(() => {}), { immediate: true })

  return message
}
