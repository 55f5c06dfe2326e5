/** Less than any keyboard, more than the bars of a browser. */
const KEYBOARD = 120

/** What a keyboard that lies over the page leaves of its height; 0 without one. */
export function heightAboveKeyboard(): number {
  const view = window.visualViewport
  const room = view ? view.height * view.scale : 0
  return document.documentElement.clientHeight - room > KEYBOARD ? room : 0
}
