import { isIOS } from '@/platform/env'

/**
 * A phone that lies on its side. An open keyboard leaves a strip as wide and low on tablets, foldables and
 * small phones: only the device's own size tells them apart, which iPhones give as if they stood upright.
 */
const SIZES = isIOS ? ['height', 'width'] : ['height']
const ON_ITS_SIDE = SIZES.map(
  (size) => `(min-aspect-ratio: 13/9) and (max-height: 500px) and (max-device-${size}: 500px)`,
)

export const side = window.matchMedia(ON_ITS_SIDE.join())

/** For styles: `.on-its-side` stands around the whole page. */
const mark = () => document.documentElement.classList.toggle('on-its-side', side.matches)
mark()
// Whoever measures a turned page does so at once, and the query tells only then.
window.addEventListener('resize', mark)
// Older web views know the list's own listener only.
side.addListener(mark)
