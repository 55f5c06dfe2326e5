import { requiredObject } from './shell'

/** The WeChat app beside the client, as promises. A missing plug-in counts as a missing app. */
export const wechatShell = {
  async isInstalled(): Promise<boolean> {
    let plugin
    try {
      plugin = requiredObject('WechatPlugin')
    } catch {
      return false
    }
    return new Promise((resolve, reject) => plugin.isInstalled(resolve, reject))
  },
  authorise: (scope: string, state: string): Promise<string> =>
    new Promise((resolve, reject) =>
      requiredObject('WechatPlugin').authorise(scope, state, ({ code }) => resolve(code), reject),
    ),
}
