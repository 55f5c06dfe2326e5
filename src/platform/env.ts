export const inBrowser = typeof window !== 'undefined'
export const UA = inBrowser && navigator.userAgent.toLowerCase()

const agent = UA || ''
const platform = inBrowser ? navigator.platform : ''
/** Newer iPads call themselves Macs, none of which can be touched. */
const isPad = platform === 'MacIntel' && navigator.maxTouchPoints > 1

export const isIE = /msie|trident/.test(agent)
export const isIE9 = agent.includes('msie 9.0')
export const isEdge = agent.includes('edge/')
export const isAndroid = agent.includes('android')
export const isIOS = /iphone|ipad|ipod|ios/.test(agent) || isPad
export const isChrome = /chrome\/\d+/.test(agent) && !isEdge
export const isWechat = agent.includes('micromessenger')
export const isDingTalk = agent.includes('dingtalk')
export const isWXWork = agent.includes('wxwork')

/** A desktop browser: the device bridge does nothing there. Android phones call themselves Linux too. */
export const isBrowser =
  !isPad &&
  !/iPhone|iPad/.test(platform) &&
  (!platform.includes('Linux') || !agent.includes('android'))

export const isHttpsUrl = (url?: string): boolean => /^https:\/\//i.test(url ?? '')
export const isHttpUrl = (url?: string): boolean => /^http:\/\//i.test(url ?? '')
