import type { App, ObjectDirective } from 'vue'
import { incrementByAnimate } from './counting'
import { leftByAnimate, widthByAnimate } from './easing'
import { scrollToView } from './scrollToView'
import { hourMin, simpleText } from './texts'

/** A mark that some live screens carry. */
const overscroll: ObjectDirective<HTMLElement> = {}

const directives = {
  incrementByAnimate,
  widthByAnimate,
  leftByAnimate,
  hourMin,
  simpleText,
  scrollToView,
  overscroll,
}

/** Lets every template use each under its name. */
export function register(app: App): void {
  for (const [name, directive] of Object.entries(directives)) app.directive(name, directive)
}
