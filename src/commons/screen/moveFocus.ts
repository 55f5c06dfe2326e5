/** Puts the focus where a reader or a keyboard is to go on, also on what takes none by itself. */
export function moveFocus(element: HTMLElement): void {
  if (element.tabIndex < 0) element.tabIndex = -1
  element.focus({ preventScroll: true })
}
