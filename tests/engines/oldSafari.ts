import { chromium } from '@playwright/test'
import { chromiumPath } from '../../scripts/chromium'
import { PHONE, engineOf } from './chromium'
import type { Engine } from './engine'

const SAFARI =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 14_8 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/14.1.2 Mobile/15E148 Safari/604.1'

/** What it doesn't know, by the object that has it today. */
const MISSING = {
  self: 'BroadcastChannel HTMLDialogElement MediaRecorder OffscreenCanvas SubmitEvent cancelIdleCallback createImageBitmap requestIdleCallback structuredClone',
  'Navigator.prototype': 'connection locks permissions storage userAgentData vibrate wakeLock',
  'Screen.prototype': 'orientation',
  'Document.prototype': 'exitFullscreen fullscreenElement fullscreenEnabled',
  'Element.prototype': 'checkVisibility requestFullscreen webkitRequestFullscreen',
  'HTMLElement.prototype': 'inert popover',
  'HTMLFormElement.prototype': 'requestSubmit',
  'HTMLImageElement.prototype': 'fetchPriority loading',
  'InputEvent.prototype': 'isComposing',
  'ResizeObserverEntry.prototype': 'borderBoxSize contentBoxSize',
  'ReadableStream.prototype': 'values',
  'AbortSignal.prototype': 'reason throwIfAborted',
  'Crypto.prototype': 'randomUUID',
  'Array.prototype': 'at findLast findLastIndex toReversed toSorted toSpliced with',
  'String.prototype': 'at',
  Object: 'groupBy hasOwn',
  Promise: 'try withResolvers',
}

/** Runs in the page, before its own scripts. */
function forget(missing: Record<string, string>): void {
  for (const [path, names] of Object.entries(missing)) {
    const owner = path.split('.').reduce((one, part) => Reflect.get(one, part), self as object)
    for (const name of names.split(' ')) Reflect.deleteProperty(owner, name)
  }
  // The name is there, and nothing behind it.
  Object.assign(self, { openDatabase: undefined })
  // What takes the focus is scrolled to, whoever asks for it to stay.
  const { focus } = HTMLElement.prototype
  HTMLElement.prototype.focus = function () {
    focus.call(this)
  }
}

/** No such iPhone is at hand: today's Chromium without what its Safari lacks, as far as a page can tell. */
export async function openOldSafari(): Promise<Engine> {
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    args: ['--disable-gpu', '--disable-smooth-scrolling'],
  })
  const context = await browser.newContext({ ...PHONE, userAgent: SAFARI })
  await context.addInitScript(forget, MISSING)
  await context.route('**/*.css', async (route) => {
    const response = await route.fetch().catch(() => undefined)
    if (!response) return route.abort()
    const body = (await response.text()).replaceAll('overflow:clip', 'overflow:unknown')
    await route.fulfill({ response, body })
  })
  return engineOf(context, () => browser.close())
}
