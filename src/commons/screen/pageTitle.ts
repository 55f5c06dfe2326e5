/*
 * Gives a title to the document, to DingTalk on iOS, and to storage.
 */
import { setDingTalkTitle } from '@/platform/dingtalk'
import { isDingTalk, isIOS } from '@/platform/env'
import { keep } from '@/platform/storage'

export function changeTiTle(title: string): void {
  document.title = title
  if (isDingTalk && isIOS) setDingTalkTitle(title)
  keep('wechat-page-title', title)
}
