import { watch } from 'vue'
import { isWechat } from '@/platform/env'
import { useInFront } from '../view/useInFront'
import { type ShareItem, sharedPicture } from './shareInfo'

/** WeChat shares by a menu of its own: this tells it what the screen is about. */
export function useWechatCard(
  item: () => Pick<ShareItem, 'title' | 'description' | 'thumb'> | undefined,
): void {
  if (!isWechat) return
  const isInFront = useInFront()

  async function tell(): Promise<void> {
    const { describeScreen } = await import('@/commons/links/jweixinConfig')
    const shared = item()
    if (!isInFront.value || !shared?.title) return
    const { title, description = '', thumb } = shared
    const imgUrl = sharedPicture(thumb)
    describeScreen({ title, desc: description, ...(imgUrl && { imgUrl }) })
  }
  watch([item, isInFront], tell, { immediate: true })
}
