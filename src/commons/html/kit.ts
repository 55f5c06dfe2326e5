/*
 * Helps screens with the page itself: it adds scripts and stylesheets, completes image sources in
 * HTML, extends a message box, reads the browser's name and fetches topics. Scripts and
 * stylesheets share addOnce, which leaves the loading to addAsset, and image sources run through
 * wholeSource. Nothing is remembered between calls: whether an asset is there already is read from
 * the document's head.
 */
import { sysAPI } from '@/api/sys'
import { addAsset } from '@/platform/assets'
import { getLocalBackendUrl, joinPath } from '../addresses/globalMethods'
import { http } from '../network/http'
import { bareImages } from './markup'

interface Asset {
  src: string
  id?: string
  /** Gets false when the page had the asset already. */
  onload?: (loaded: Event | false) => void
}

export interface Topic {
  id: string
  name: string
}

const loadScript = ({ src, ...asset }: Asset): void => addOnce('script', { src }, asset)

const loadLink = ({ src: href, ...asset }: Asset): void =>
  addOnce('link', { rel: 'stylesheet', href }, asset)

/**
 * Only an asset with an id can be recognised again; without one, each call adds another. The
 * answer false says that the element is present, not that it has finished loading. When loading
 * fails, the reason is logged and onload is not called.
 */
function addOnce(
  tag: 'script' | 'link',
  attributes: Record<string, string>,
  { id, onload }: Omit<Asset, 'src'>,
): void {
  if (id && document.head.querySelector(`#${CSS.escape(id)}`)) {
    onload?.(false)
    return
  }
  addAsset(tag, { ...(id && { id }), ...attributes }).then(onload, console.warn)
}

/**
 * Sources that leave out the scheme, such as "//x.cn/a.png", count as whole, too.
 */
const isWhole = (source: string) => /^(https?:)?\/\/|^data:image\//i.test(source)

/** The source of a picture in a text, completed with the back end's address. */
export const wholeSource = (source: string): string =>
  isWhole(source) ? source : joinPath(getLocalBackendUrl(), source)

/** Reduces the images of a text to their sources and completes those. */
const setFullImgUrl = (html: string): string => html && bareImages(html, wholeSource)

/** Adds the way to the exam records beneath the words of a message box. */
function appendIcon(parent: HTMLElement, onClick: (event: MouseEvent, source: 'eRec') => void) {
  const icon = Object.assign(document.createElement('i'), {
    id: 'eRec',
    className: 'icon icon-lishichengji van-icon van-icon-records-o',
  })
  const label = Object.assign(document.createElement('span'), {
    className: 'box-rec-v',
    textContent: '查看考试记录',
  })
  const box = Object.assign(document.createElement('div'), {
    id: 'eRecBox',
    className: 'van-dialog__message box-rec',
  })
  box.append(icon, label)
  parent.append(box)
  // The listener sits on the whole parent, so onClick also gets clicks beside the icon; the
  // event's target tells them apart.
  parent.addEventListener('click', (event) => onClick(event, 'eRec'))
}

/**
 * The first match wins, so the order counts: WeChat's agent can also name Chrome, and Chrome's
 * also names Safari.
 */
const explorers = [
  ['Firefox', 'firefox', /firefox\/([\d.]+)/],
  ['Wechat', 'micromessenger', /micromessenger\/([\d.]+)/],
  ['Chrome', 'chrome', /chrome\/([\d.]+)/],
  ['Safari', 'safari', /version\/([\d.]+)/],
] as const

function getExplorerInfo(): { type: string; version: string } {
  const agent = navigator.userAgent.toLowerCase()
  const found = explorers.find(([, mark]) => agent.includes(mark))
  return { type: found?.[0] ?? '', version: found?.[2].exec(agent)?.[1] ?? '' }
}

function getTopics(ids: string, callback: (failed: boolean, reply: unknown) => void): void {
  // Both handlers go into one then, so an error thrown by the callback does not call it a second
  // time.
  void http.get<Topic[]>(`${sysAPI().topicIds}?ids=${encodeURIComponent(ids)}`).then(
    (topics) => callback(false, topics),
    (failure: unknown) => callback(true, failure),
  )
}

const removeTrim = <T>(text: T): T | string => (typeof text === 'string' ? text.trim() : text)

const $ = (selector: string): Element | null => document.querySelector(selector)

export default {
  loadScript,
  loadLink,
  setFullImgUrl,
  appendIcon,
  $,
  getExplorerInfo,
  getTopics,
  removeTrim,
}
