/*
 * Sends an item to an app on the phone or to the community's editor. For an app, the plug-in is
 * looked up while the payloads are built, then the one meant for that app is handed over. The
 * outcome is told by a toast, and a successful share of a plain item is counted afterwards.
 */
import { useRouter } from 'vue-router'
import { isCancelled } from '@/commons/plugin/isCancelled'
import { toast } from '@/commons/screen/feedback'
import type { ShareItem, SharePayloads } from './shareInfo'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import { shareBy, socialApp } from './socialApp'

/** What is shared, or what the apps take when the host has already made that. */
export type ShareMessage = ShareItem | SharePayloads

/**
 * An item is an object and finished payloads are a tuple, so being an array is enough to tell them
 * apart.
 */
export const isMade = (message: ShareMessage): message is SharePayloads => Array.isArray(message)

export const linkOf = (message: ShareMessage | undefined): string => {
  if (!message) return ''
  return (isMade(message) ? message[1].url : message.media?.webpageUrl) ?? ''
}

async function payloadsOf(message: ShareMessage): Promise<SharePayloads> {
  if (isMade(message)) return message
  // Without templates the share goes on; Weibo's payload then merely has no description.
  const [{ packageShareInfo, sharedPicture }, templates] = await Promise.all([
    import('./shareInfo'),
    // The organisation's own words are no condition.
    store.dispatch('getShareTemplate').catch(() => ({})),
  ])
  // Must come before packaging, which takes any path for a picture shipped with the client. The
  // copy leaves the caller's message unchanged.
  const item = { ...message, thumb: sharedPicture(message.thumb) }
  return packageShareInfo(item, templates, undefined, undefined)
}

/** The app of each share type, what says that it is missing, and which payload it takes. */
const APPS = {
  1: { name: 'WECHAT', missing: 'componentsShareWeixinError', payload: 0 },
  2: { name: 'QQ', missing: 'componentsShareQQError', payload: 1 },
  3: { name: 'WEIBO', missing: 'componentsShareWeiBoError', payload: 2 },
  6: { name: 'SMS', missing: undefined, payload: 2 },
} as const

export function useSharing() {
  const router = useRouter()

  async function toApp(type: keyof typeof APPS, message: ShareMessage, flag?: 'timeline') {
    const strings = texts.componentsStrings
    const { failed } = texts.engagementStrings.share
    const { name, missing, payload } = APPS[type]
    const [plugin, payloads] = await Promise.all([socialApp(name), payloadsOf(message)])
    // Text messages have no notice of their own for a missing app, so they fall back to the
    // general failure text.
    if (!plugin) return toast(missing ? strings[missing] : failed)

    const isTimeline = flag === 'timeline' && 'authorise' in plugin
    const place = isTimeline ? { scene: plugin.scenes.timeline } : {}
    try {
      // `place` is spread last so that it replaces the friend scene: with friend 0 and timeline 1,
      // the plug-in gets 1.
      await shareBy(plugin, { ...payloads[payload], ...place })
    } catch (reason) {
      // Backing out in the app is no failure and stays silent. Either way neither the success
      // toast nor the count is reached.
      return isCancelled(reason) ? undefined : toast(failed)
    }
    void toast(strings.componentsShareSuccess)
    if (!isMade(message)) await count(message)
  }

  /** An uncounted share is a share all the same. */
  async function count({ id, businessType }: ShareItem): Promise<void> {
    try {
      // Types 1 and 2 are counted by one action, which wants the id in an object; type 6 has its
      // own, which takes the bare id. Other types are not counted.
      if (businessType === 1 || businessType === 2) {
        await store.dispatch('componentsShareCount', { courseId: id })
      } else if (businessType === 6) await store.dispatch('componentsResearchShareCount', id)
    } catch (failure) {
      console.warn('share count:', failure)
    }
  }

  /** The community's editor turns the object into a post. */
  async function toCommunity({ id, businessType, title, thumb }: ShareItem): Promise<void> {
    await router.push({
      name: 'share',
      params: { handleFlag: 'add', id, type: businessType },
      query: { title, img: thumb },
    })
  }

  return { toApp, toCommunity }
}
