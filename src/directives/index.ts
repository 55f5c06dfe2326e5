import type { ObjectDirective } from 'vue'
import { incrementByAnimate } from './counting'
import { leftByAnimate, widthByAnimate } from './easing'
import { scrollToView } from './scrollToView'
import { hourMin, simpleText } from './texts'

/** A mark that some live screens carry. */
const overscroll: ObjectDirective<HTMLElement> = {}

/** The root registers each under its name. */
export default {
  incrementByAnimate,
  widthByAnimate,
  leftByAnimate,
  hourMin,
  simpleText,
  scrollToView,
  overscroll,
}
