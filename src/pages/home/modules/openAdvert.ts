import { rootVm } from '@/commons/session/setVm'
import type { Advert } from '@/store/home/types'

/** A banner leads to the address that it carries, or to its own article. */
export async function openAdvert({ id, title = '', url }: Advert): Promise<void> {
  if (url) {
    const { jumpToUrl } = await import('@/commons/links/links')
    void jumpToUrl(url, title)
    return
  }
  await rootVm.$router.push({ name: 'articleTemplate', params: { id }, query: { title } })
}
