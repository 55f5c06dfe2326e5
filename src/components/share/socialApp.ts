import { startPlugin } from '@/commons/plugin/plugins'
import type { SocialPlugins } from '@/commons/plugin/generalPlugin'

type App = keyof SocialPlugins

/** An app beside the client; nothing where the shell has none, or the phone doesn't have it. */
export async function socialApp<A extends App>(name: A): Promise<SocialPlugins[A] | undefined> {
  const plugin = startPlugin('getSocialShareItem', { androidParams: name, iosParams: name })
  if (!plugin) return undefined
  const isInstalled = await new Promise<boolean>((resolve) => {
    plugin.isInstalled(resolve, () => resolve(false))
  })
  return isInstalled ? plugin : undefined
}

export const shareBy = (plugin: SocialPlugins[App], content: object): Promise<unknown> =>
  new Promise((resolve, reject) => plugin.share(content, resolve, reject))
