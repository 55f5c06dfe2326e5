import type { ShareTemplate } from '@/store/comment/store'
import { getModuleCoverUrl } from '@/commons/format/covers'
import { isFullAddress, storedFileUrl } from '@/commons/format/filters'
import { pcDefaultCover } from '@/commons/addresses/globalMethods'
import { startPlugin } from '@/commons/plugin/plugins'
import { appConfig } from '@/commons/session/appConfig'
import { rootVm } from '@/commons/session/setVm'
import { withoutToken } from '@/commons/addresses/addresses'
import { isIOS } from '@/platform/env'

export interface ShareItem {
  /** A full address, a path on the back end or the id of a stored file. */
  thumb: string
  title: string
  id: string
  description?: string
  /** The page that the share leads to. */
  media?: { webpageUrl?: string; [field: string]: unknown }
  /** What is copied, where that is more than the page's address. */
  copyVal?: string
  businessType: number
}

export type ShareTemplates = Partial<Record<string, ShareTemplate>>

export interface WechatPayload {
  message: ShareItem
  /** A chat with a friend. */
  scene?: number | undefined
}

export interface QQPayload {
  client?: number
  /** The member's own zone. */
  scene?: number
  url: string
  title: string
  image: string
  description: string
}

export interface WeiboPayload {
  url: string
  title: string
  description?: string
  image: string
}

export type SharePayloads<First = unknown, Second = unknown> = [
  wechat: WechatPayload,
  qq: QQPayload,
  weibo: WeiboPayload,
  first: First,
  second: Second,
]

export interface Invitation {
  genseeId: string
  attendeeToken: string
  genseeInnerJoinUrl: string
  genseeOutterJoinUrl: string
  innerJoinTemplate: string
  outterJoinTemplate: string
  viewPerson: unknown
  viewPersonExternal: unknown
}

/** In Chinese whatever the language: the share is read by others. */
const prefixes: Partial<Record<number, string>> = {
  1: '【课程】',
  2: '【专题】',
  3: '【知识】',
  4: '【直播】',
  5: '【Orlune】',
  6: '【调研】',
  7: '【APP】',
  8: '【讨论】',
  9: '【內容】',
  10: '【內容】',
  11: '【分享】',
}

/**
 * Where others find a picture: a full address, a path on the back end or the id of a stored file. The organisation's logo
 * stands for what has none.
 */
export function sharedPicture(thumb: string): string {
  const { local, info } = appConfig.value
  const picture = thumb || info.logoPath
  if (!picture) return ''
  if (!thumb && local) return pcDefaultCover(picture)
  if (isFullAddress(picture)) return withoutToken(picture)
  return picture.includes('/') ? getModuleCoverUrl(picture, '') : storedFileUrl(picture)
}

/** What the social plug-ins take to share an item. The caller's two extras come back at the end. */
export function packageShareInfo<First, Second>(
  item: ShareItem,
  templates: ShareTemplates,
  extra1: First,
  extra2: Second,
): SharePayloads<First, Second> {
  const { thumb, id, description, businessType } = item
  // A path is that of a picture packaged with the client: `sharedPicture` knows the others.
  const image = !thumb || /^https?:\/\//i.test(thumb) ? thumb : pcDefaultCover(thumb)
  const title = (prefixes[businessType] ?? '') + item.title
  const url = withoutToken(item.media?.webpageUrl ?? '')
  const media = item.media && { ...item.media, webpageUrl: url }

  const wechat = startPlugin('getSocialShareItem', {
    androidParams: 'WECHAT',
    iosParams: 'WECHAT',
  })
  const qq = startPlugin('getSocialShareItem', { androidParams: 'QQ', iosParams: 'QQ' })
  const words = templates.weibo?.content
  return [
    {
      message: { title, thumb: image, id, description, media, businessType },
      scene: wechat?.scenes.friend,
    },
    {
      ...(qq && { client: qq.clients.qq, scene: qq.scenes.zone }),
      url,
      title,
      image,
      description: '',
    },
    {
      url,
      title,
      ...(words !== undefined && { description: isIOS ? `${words} ${title}` : title }),
      image,
    },
    extra1,
    extra2,
  ]
}

/** Invites to a live session. Without the organisation's templates or the join links nobody is invited. */
export async function packageJoinShareInfo(
  item: ShareItem,
  genseeId: string,
  liveTitle: string,
  viewPerson: unknown,
  viewPersonExternal: unknown,
  callback: (payloads: SharePayloads<Invitation, 4>) => void,
): Promise<void> {
  const { $store } = rootVm
  let invitation: Invitation
  let templates: ShareTemplates
  try {
    templates = await $store.dispatch('getShareTemplate')
    const links = await $store.dispatch('getGenseeJoinId', { genseeId })
    const { insiderUrl, outsideUrl, attendeeToken } = links
    invitation = {
      genseeId,
      attendeeToken,
      genseeInnerJoinUrl: insiderUrl,
      genseeOutterJoinUrl: outsideUrl,
      ...packageJoinShareTemplate(insiderUrl, outsideUrl, attendeeToken, liveTitle),
      viewPerson,
      viewPersonExternal,
    }
  } catch (error) {
    console.warn('invitation:', error)
    return
  }
  const inviting = {
    ...item,
    title: `邀请您参加直播"${item.title}"`,
    description: item.description || '一起来学习吧',
  }
  const payloads = packageShareInfo<Invitation, 4>(inviting, templates, invitation, 4)
  if (item.media?.webpageUrl === invitation.genseeOutterJoinUrl) {
    // Whoever gets the link from outside needs the key as well.
    const key = `密钥：${invitation.attendeeToken}`
    const [, qq, post] = payloads
    qq.description = key
    post.title = `${post.title} ${key}`
    if (post.description !== undefined) post.description = `${post.description} ${key}`
  }
  callback(payloads)
}

export function packageJoinShareTemplate(
  insiderUrl: string,
  outsideUrl: string,
  attendeeToken: string,
  liveTitle: string,
): { innerJoinTemplate: string; outterJoinTemplate: string } {
  const name = rootVm.global.currentUser?.fullName ?? ''
  const words = `${name} 邀请您参加直播 ${liveTitle}，链接：`
  return {
    innerJoinTemplate: words + insiderUrl,
    outterJoinTemplate: `${words}${outsideUrl}，密钥：${attendeeToken}`,
  }
}
